// What a window's handlers answer to.
#include <QTimer>

#include "platform/doors/doors.h"
#include "platform/forms/rowsbox.h"
#include "platform/forms/window.h"

// Runs a handler and turns a std::exception into a message, since Qt doesn't support exceptions
// that leave a slot. The result says whether the work came to its end; what it did before the
// failure stays done.
bool Window::attempt(const Handler& work) {
    const QString where = objectName();
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        showFailure(where, error);
        return false;
    }
}

void Window::on(Button& button, Handler handler) { on(button, &Button::clicked, handler); }
// Not stateChanged(): that misses the next click on a box which its handler has set back.
void Window::on(CheckBox& box, Handler handler) { on(box, &CheckBox::toggled, handler); }
// textChanged also comes when the program sets the text, not only when the user types.
void Window::on(QLineEdit& box, Handler handler) { on(box, &QLineEdit::textChanged, handler); }
void Window::on(MemoBox& box, Handler handler) { on(box, &MemoBox::textChanged, handler); }
void Window::on(ListBox& list, Handler handler) { on(list, &ListBox::currentRowChanged, handler); }
void Window::on(RowsBox& list, Handler handler) { on(list, &RowsBox::rowChanged, handler); }
void Window::on(Label& label, Handler handler) { on(label, &Label::clicked, handler); }
void Window::on(QAction& item, Handler handler) { on(item, &QAction::triggered, handler); }

void Window::on(OptionButton& option, Handler handler) {
    on(option, &OptionButton::toggled, [handler](bool chosen) {
        // A change of choice toggles two buttons, one off and one on; only the one switched on
        // calls its handler.
        if (chosen) handler();
    });
}

void Window::on(ComboBox& list, Handler handler) {
    // Typing changes the text without having to change the index, so an editable list is followed
    // by its text.
    if (list.isEditable()) return on(list, &ComboBox::currentTextChanged, handler);
    on(list, &ComboBox::currentIndexChanged, handler);
}

void Window::on(QTimer& timer, Handler handler) {
    connect(&timer, &QTimer::timeout, this, [this, handler] { attempt(handler); });
}

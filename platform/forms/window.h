#pragma once
#include <QAction>
#include <QHash>
#include <QPointer>
#include <QWidget>
#include <climits>
#include <functional>

#include "platform/forms/array.h"
#include "platform/forms/controls.h"
#include "platform/forms/table.h"

class QTabWidget;
class QTimer;
class QTreeWidget;
class RowsBox;

enum class CloseReason { User = 0, Code = 1, SessionEnd = 2, Killed = 3 };

// A window made of a table, and the base of its behaviour. Loading, showing, hiding and unloading are
// separate steps; each class has one default instance, form<FrmIVA>().
class Window : public QWidget {
    Q_OBJECT
  public:
    using Handler = std::function<void()>;

    explicit Window(const WindowTable& table);
    ~Window() override;

    // Controls by name: for the window's members, which are bound once, and for tests. A wrong name or kind
    // is a std::logic_error, and so stops the opening.
    template <class T>
    T& get(const char* name, int index = -1) const {
        auto* control = dynamic_cast<T*>(named.value(Name(name, index).key).data());
        if (!control) noSuchControl(Name(name, index));
        return *control;
    }
    template <class T>
    Controls<T> array(const char* name, int first = 0, int last = INT_MAX) const {
        Controls<T> all;
        for (const int index : indexes(name, first, last)) all.add(index, get<T>(name, index));
        return all;
    }
    TextBox& text(const char* name, int index = -1) const;
    Button& button(const char* name, int index = -1) const;
    Label& label(const char* name, int index = -1) const;
    CheckBox& check(const char* name, int index = -1) const;
    OptionButton& option(const char* name, int index = -1) const;
    ComboBox& combo(const char* name, int index = -1) const;
    QAction& item(const char* name, int index = -1) const;  // of a menu

    // What happens when the control is pressed or changes, by the user or by the program. Whatever a handler
    // throws is logged and told, and the window stays.
    void on(Button& button, Handler handler);
    void on(CheckBox& box, Handler handler);
    void on(OptionButton& option, Handler handler);  // when it becomes the chosen one
    void on(QLineEdit& box, Handler handler);
    void on(MemoBox& box, Handler handler);
    void on(ComboBox& list, Handler handler);
    void on(ListBox& list, Handler handler);  // lists: another current row
    void on(RowsBox& list, Handler handler);
    void on(Label& label, Handler handler);  // a click
    void on(QAction& item, Handler handler);
    void on(QTimer& timer, Handler handler);
    // For all of an array. The handler may take the index.
    template <class T, class H>
    void on(const Controls<T>& all, H handler) {
        for (const auto& one : all) on(one.control, [handler, index = one.index] { call(handler, index); });
    }
    // For any other signal, on(box, &TextBox::left, ...). The handler may take its arguments.
    template <class Sender, class Owner, class... Arguments, class H>
    void on(Sender& sender, void (Owner::*signal)(Arguments...), H handler) {
        connect(&sender, signal, this,
                [this, handler](Arguments... values) { attempt([&] { call(handler, values...); }); });
    }

    // For work after whose failure the handler is to go on: the error is logged and shown as a handler's is,
    // and the answer is False.
    bool attempt(const Handler& work);

    // Other words for a control, a page, a menu item or the window's title. They too follow the language.
    void setCaption(QObject& control, const Caption& caption);
    void refreshCaptions();  // runs by itself when the language changes

    // Brings the control's page to the front, gives it the keyboard and selects its text.
    void goTo(QWidget& control);

    // Over another window, which takes no clicks and no close request until this one is gone.
    void showOver(QWidget* owner);
    void showAndWait(QWidget* owner);  // returns when the window is hidden
    // Hides the window and destroys it as soon as no handler of it is running.
    void unload(CloseReason reason = CloseReason::Code);
    bool isUnloaded() const { return unloaded; }

    // Called once by form<>() after the window was made. If it throws, the window is not kept.
    virtual void load() {}

    void setVisible(bool visible) override;

  protected:
    virtual void takePlace();    // before it is first shown: over the middle of its owner, or of the screen
    virtual void activated() {}  // each time the window becomes the active one
    // The close box, a closeButton() or the session's end. Unloads, unless the window does otherwise.
    virtual void closeRequested(CloseReason reason) { unload(reason); }
    // Before that, unless the session ends. False: the person stays.
    virtual bool letsGo() { return true; }
    virtual void unloading(CloseReason) {}

    // A band of a fixed height across the top. The window grows by it.
    void setBand(QWidget* band);

    void closeEvent(QCloseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;
    void changeEvent(QEvent* event) override;

    bool enterMovesFocus = true;  // where no button answers Enter

  private:
    friend class Builder;

    template <class H, class... Values>
    static void call(const H& handler, const Values&... values) {
        if constexpr (std::is_invocable_v<H, Values...>) {
            handler(values...);
        } else {
            handler();
        }
    }
    [[noreturn]] void noSuchControl(const Name& name) const;
    std::vector<int> indexes(const char* name, int first, int last) const;

    QHash<QString, QPointer<QObject>> named;
    QList<std::pair<QPointer<QObject>, Caption>> captions;
    QList<Handler> words;  // what else follows the language
    QList<QWidget*> tabOrder;
    Button* standardButton = nullptr;
    Button* cancelButton = nullptr;
    bool unloaded = false, wasShown = false;
};

void bringPageToFront(QWidget& control);  // with its tab, where that was hidden

namespace forms_detail {
template <class W>
QPointer<W>& slot() {
    static QPointer<W> instance;
    return instance;
}
}  // namespace forms_detail

template <class W>
bool isLoaded() {
    const auto& instance = forms_detail::slot<W>();
    return instance && !instance->isUnloaded();
}

// The default instance of a window, made and loaded on first use.
template <class W>
W& form() {
    auto& instance = forms_detail::slot<W>();
    if (isLoaded<W>()) return *instance;
    std::unique_ptr<W> made(new W);
    instance = made.get();
    made->load();
    return *made.release();
}

#include "core/window/editor.h"

#include <QApplication>
#include <QKeyEvent>
#include <QScopedValueRollback>
#include <QTextEdit>

#include "core/texts/textos.h"
#include "core/window/cajaimagen.h"
#include "core/window/status.h"
#include "langqn/txt/core.h"
#include "platform/doors/doors.h"
#include "platform/forms/secondclick.h"

namespace {

Answer ask(const QString& question) {
    return showMessage({question, Icon::Question, Buttons::YesNoCancel, Answer::Yes});
}

}  // namespace

Editor::Editor(const WindowTable& table, Band band)
    : Window(table), ownTitle(table.title), resultLine(findChild<ResultLine*>()) {
    setWindowIcon(programIcon());
    setBand(new HeaderBand(this, band));
    listen();
}

// To what a person does, and not the program.
void Editor::listen() {
    const auto hear = [this] { heard(); };
    for (const auto* line : findChildren<QLineEdit*>()) connect(line, &QLineEdit::textEdited, this, hear);
    for (const auto* list : findChildren<ComboBox*>()) {
        connect(list, &QComboBox::activated, this, hear);
        connect(list, &ComboBox::typed, this, hear);
    }
    for (const auto* one : findChildren<QAbstractButton*>())
        connect(one, &QAbstractButton::clicked, this, [this, one] {
            // A button may fill boxes, but it tells its own results.
            qobject_cast<const QPushButton*>(one) ? void(entered = true) : heard();
        });
    // The others tell of every change.
    const auto hearIn = [this](const QWidget* box) {
        return [this, box] {
            if (focusWidget() == box) heard();
        };
    };
    for (const auto* box : findChildren<QPlainTextEdit*>())
        connect(box, &QPlainTextEdit::textChanged, this, hearIn(box));
    for (const auto* box : findChildren<QTextEdit*>())
        connect(box, &QTextEdit::textChanged, this, hearIn(box));
    for (const auto* box : findChildren<CajaImagen*>()) connect(box, &CajaImagen::changed, this, hearIn(box));
}

void Editor::onChoice(ComboBox& list, const Handler& handler) {
    on(list, [this, &list, handler, chosen = std::make_shared<int>(list.currentIndex())] {
        if (!letsGo()) {
            const QSignalBlocker quiet(list);
            return list.setCurrentIndex(*chosen);
        }
        *chosen = list.currentIndex();
        handler();
    });
}

void Editor::onGoingOn(const Button& store, const std::function<void(QWidget& next)>& handler) {
    on(*qApp, &QApplication::focusChanged, [this, &store, handler](QWidget*, QWidget* next) {
        auto* button = qobject_cast<Button*>(next);
        // After a message box, a window that was closed may still get the keyboard once.
        if (!next || isUnloaded() || !isAncestorOf(next) || button == &store || (button && button->cancels))
            return;
        const bool clicked = QGuiApplication::mouseButtons() != Qt::NoButton;
        handler(*next);
        // A question has taken the release of the click that led here: its press must not come alone.
        if (clicked && QGuiApplication::mouseButtons() == Qt::NoButton) dropThisClick();
    });
}

void Editor::heard() {
    entered = true;
    if (resultLine) resultLine->clearDone();
    if (toldInTitle) clearResult();
}

bool Editor::typesIntoList() const {
    const auto* list = qobject_cast<ComboBox*>(focusWidget());
    return list && list->holdsTyped();
}

void Editor::entriesShown() {
    shown = entries();
    entered = false;
}

// A price typed into a list by mistake is no entry of it, and changes none.
bool Editor::hasUnstored() const {
    return entered &&
           (entries() != shown || std::ranges::any_of(findChildren<ComboBox*>(), &ComboBox::holdsTyped));
}

QStringList Editor::unstoredRecords() {
    QStringList records;
    for (const QWidget* one : QApplication::topLevelWidgets()) {
        const auto* window = qobject_cast<const Editor*>(one);
        if (window && window->isVisible() && window->hasUnstored())
            records << window->windowTitle() + ": " + window->recordName().simplified();
    }
    return records;
}

bool Editor::letsGo() {
    const QString record = escaping || !hasUnstored() ? QString() : recordName();
    if (record.isEmpty()) return true;
    const Answer answer = ask(LeerTextoIdioma(Txt::GuardarCambios).arg(record.simplified()));
    if (answer == Answer::Cancel || isUnloaded()) return false;
    if (answer == Answer::No) entered = false;
    // No wrong number is stored, as with the button. Once it is told, its box may hold the old one again.
    if (answer == Answer::Yes && !Entry::leaveAll(*this)) return false;
    if (answer == Answer::Yes) attempt([this] { storeEntries(); });
    return !isUnloaded() && !hasUnstored();
}

void Editor::tellDone(const Caption& what) {
    toldInTitle = !resultLine;
    resultLine ? resultLine->done(what) : setCaption(*this, what);
}

void Editor::clearResult() {
    toldInTitle = false;
    resultLine ? resultLine->clear() : setCaption(*this, ownTitle);
}

void Editor::keyPressEvent(QKeyEvent* event) {
    const QScopedValueRollback drops(escaping, event->key() == Qt::Key_Escape);
    Window::keyPressEvent(event);
}

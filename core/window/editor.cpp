#include "core/window/editor.h"

#include <QApplication>
#include <QKeyEvent>
#include <QRegularExpression>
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
    entriesAsShown = entries();
    entered = false;
    keyShown();
}

void Editor::keyShown() {
    shownKey = givenKey();
    if (const ComboBox* key = keyBox()) shownKeyText = key->text();
}

QString Editor::givenKey() {
    static const QRegularExpression leadingZeros("^0+(?=\\d)");
    const ComboBox* key = keyBox();
    return key ? key->text().trimmed().remove(leadingZeros) : QString();
}

// A price typed into a list by mistake is no entry of it, and changes none.
bool Editor::hasUnstored() const {
    return entered && (entries() != entriesAsShown ||
                       std::ranges::any_of(findChildren<ComboBox*>(), &ComboBox::holdsTyped));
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
    if (escaping || !hasUnstored()) return true;
    return goOn() && (!hasUnstored() || settles());
}

// The record on show is asked for under its own key, whatever has been typed over that. Afterwards the focus
// is where the person went.
bool Editor::settles() {
    ComboBox* const key = givenKey() == shownKey ? nullptr : keyBox();
    const QString given = key ? key->text() : QString();
    const bool exists = key && givenIsStored(), nameless = key && shownKey.isEmpty();
    const QPointer<QWidget> next = QApplication::focusWidget();
    if (key) setQuietly(*key, shownKeyText);

    const QString record = recordName(), name = record.simplified();
    Answer answer = Answer::No;
    if (nameless && !record.isEmpty()) {
        // Nobody knows for which record the data were meant.
        const bool drops =
            askYesNo(LeerTextoIdioma(Txt::DescartarLoEscrito).arg(given), Icon::Question, false);
        if (!drops) answer = Answer::Cancel;
    } else if (!record.isEmpty()) {
        answer = ask(LeerTextoIdioma(Txt::GuardarCambios).arg(name.isEmpty() ? ownTitle.text() : name));
    }
    if (isUnloaded()) return false;
    if (answer == Answer::Cancel) {
        if (key) moveFocus(*key);
        return false;
    }
    if (answer == Answer::Yes) {
        // No wrong number is stored, as with the button. Once it is told, its box may hold the old one again.
        if (!Entry::leaveAll(*this)) return false;
        attempt([this] { storeEntries(); });
        if (isUnloaded() || hasUnstored()) return false;
        if (next && next != QApplication::focusWidget()) moveFocus(*next);
    } else if (!key || exists || isStored()) {  // else a new record has only got another number
        entered = false;
        dropEntries();
    }
    if (key) setQuietly(*key, given);
    return true;
}

bool Editor::goOn() {
    if (givenKey() == shownKey || goingOn) return true;
    const QScopedValueRollback now(goingOn, true);  // a message of the look-up gives the focus back
    ComboBox& key = *keyBox();
    const bool firstKey = shownKey.isEmpty() && !givenIsStored();
    if (hasUnstored() && !firstKey && !settles()) return false;
    const bool given = !key.text().isEmpty();
    showGiven(key);
    keyShown();
    if (QWidget* next = focusWidget()) moveFocus(*next);  // what was selected there is another text now
    return !given || !key.text().isEmpty();               // the look-up may refuse it
}

void Editor::setQuietly(ComboBox& box, const QString& text) {
    const QSignalBlocker quiet(box);
    box.setText(text);
}

void Editor::goesOnFromKey(const Button& store) {
    onGoingOn(store, [this](const QWidget& next) {
        if (&next != keyBox()) goOn();
    });
}

bool Editor::takesKey() {
    if (givenKey() == shownKey) return true;
    if (isStored() || givenIsStored()) return false;
    showGiven(*keyBox());
    keyShown();
    return true;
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

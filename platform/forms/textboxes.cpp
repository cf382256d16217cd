// The boxes that take text, and how each kind is brought under the entry rules.
#include <QAbstractItemView>
#include <QApplication>
#include <QClipboard>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QMenu>
#include <QMimeData>
#include <QRegularExpression>
#include <QScopeGuard>
#include <QValidator>
#include <algorithm>

#include "platform/forms/controls.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

namespace {

// Copied from a table or a page, a name brings them along.
bool endsLine(QChar c) {
    return c == u'\n' || c == u'\r' || c == QChar::LineSeparator || c == QChar::ParagraphSeparator;
}

// Keeps the line of a box under its rules. Qt asks a validator about every new text before anybody else sees
// it; a wrong number is "intermediate".
class RulesValidator : public QValidator {
  public:
    RulesValidator(QLineEdit& line, QWidget& box, const EntryRules& rules)
        : QValidator(&line), line(line), rules(rules) {
        connect(&line, &QLineEdit::selectionChanged, this,
                [this] { selected = this->line.selectionStart(); });
        for (QWidget* one : {static_cast<QWidget*>(&line), &box}) one->installEventFilter(this);
    }

    State validate(QString& after, int& cursor) const override {
        const bool masked = !line.inputMask().isEmpty();
        // A text that the program has set is not "modified".
        if (line.isModified() && !(masked ? admitMasked(after) : admit(after, cursor))) return Invalid;
        if (before != after) selected = -1;
        before = after;
        return !masked && after == typed && rules.isWrong(after) ? Intermediate : Acceptable;
    }

    // Behind a cursor in the middle, a new number would join the old one, and a new text would not find its
    // places in a mask. So the first click after the focus has come selects all, and a double click always
    // does. The next single one sets the cursor.
    bool eventFilter(QObject* watched, QEvent* event) override {
        const QEvent::Type type = event->type();
        if (type == QEvent::FocusIn)
            untouched |= static_cast<QFocusEvent*>(event)->reason() != Qt::PopupFocusReason;
        if (type == QEvent::KeyPress) untouched = selects = false;
        const auto* mouse = dynamic_cast<const QMouseEvent*>(event);
        if (!mouse || (!rules.number && line.inputMask().isEmpty())) return false;
        if (watched != &line) {  // the frame or the arrow of a list
            if (type == QEvent::MouseButtonPress && std::exchange(untouched, false)) line.selectAll();
            return false;
        }
        // The wheel, pressed by a slip, would paste into the number.
        if (mouse->button() == Qt::MiddleButton) return true;
        switch (type) {
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonDblClick:
                selects = std::exchange(untouched, false) || type == QEvent::MouseButtonDblClick;
                pressed = mouse->pos();
                // The menu of the right button takes the release.
                if (selects && mouse->button() == Qt::RightButton) line.selectAll();
                return false;
            case QEvent::MouseMove:
                // What the user selects by dragging stays.
                if ((mouse->pos() - pressed).manhattanLength() >= QApplication::startDragDistance())
                    selects = false;
                return false;
            case QEvent::MouseButtonRelease:
                if (!std::exchange(selects, false)) return false;
                line.event(event);
                line.selectAll();
                return true;
            default:
                return false;
        }
    }

  private:
    // What was entered ends at the cursor, and begins at the selection that it replaced, or where the texts
    // part.
    bool admit(QString& after, int& cursor) const {
        const QString tail = after.mid(cursor);
        if (after == before) return true;
        if (before.right(tail.size()) != tail) {  // an undo
            typed = after;
            return true;
        }
        const qsizetype most = std::min<qsizetype>(cursor, before.size() - tail.size());
        qsizetype begin = 0;
        while (begin < most && begin != selected && before[begin] == after[begin]) ++begin;
        const QString head = after.left(begin);
        QString entered = after.mid(begin, cursor - begin).removeIf(endsLine);
        if (!rules.admit(head, entered, tail)) return false;
        after = head + entered + tail;
        // Deleting a part of what the program has shown is no typing.
        if (!entered.isEmpty() || typed == before) typed = after;
        cursor = int(begin + entered.size());
        return true;
    }

    // Under a mask each character has its place; the rules see the letters and digits alone.
    bool admitMasked(QString& after) const {
        const auto filled = [](QString text) {
            return text.removeIf([](QChar c) { return !c.isLetterOrNumber(); });
        };
        const QString prompt = line.inputMask().section(u';', 1);
        for (qsizetype i = 0; i < std::min(before.size(), after.size()); ++i) {
            QString entered = after[i];
            if (after[i] == before[i] || entered == prompt || entered == " ") continue;
            if (!rules.admit(filled(after.left(i)), entered, filled(after.mid(i + 1)))) return false;
            after[i] = entered[0];
        }
        return true;
    }

    QLineEdit& line;
    const EntryRules& rules;
    mutable QString before;
    mutable int selected = -1;  // where the selection in it begins
    mutable QString typed;      // as the user left it last; the program may show it again
    bool untouched = false;     // since the focus came
    bool selects = false;       // the button that is down
    QPoint pressed;
};

// The entry that begins with what was typed, best one whose number ends there, too: 1 is not 10. Zeros in
// front of a number count for nothing: 5/12 is 05/12/26.
int entryNumbered(const QComboBox& list, const QString& typed) {
    static const QRegularExpression zeros("(?<!\\d)0+(?=\\d)");
    const QString wanted = QString(typed).remove(zeros);
    int longer = -1;
    for (int entry = 0; entry < list.count(); ++entry) {
        const QString text = list.itemText(entry).remove(zeros);
        if (!text.startsWith(wanted, Qt::CaseInsensitive)) continue;
        const QString rest = text.mid(wanted.size(), 1);
        if (rest.isEmpty() || !isDigit(rest[0]) || !isDigit(wanted.back())) return entry;
        if (longer < 0) longer = entry;
    }
    // Another number may have begun behind its first digits.
    if (longer < 0 && typed.size() > 1 && isDigit(typed[0])) return entryNumbered(list, typed.mid(1));
    return longer;
}

}  // namespace

void Entry::applyRulesTo(QLineEdit& ruled) {
    line = &ruled;
    line->setValidator(new RulesValidator(*line, box, rules));
}

bool Entry::isWrong() const { return line && line->inputMask().isEmpty() && !line->hasAcceptableInput(); }

TextBox::TextBox(QWidget* parent) : QLineEdit(parent), Entry(static_cast<QWidget&>(*this)) {
    applyRulesTo(*this);
}

TextBox::~TextBox() { setValidator(nullptr); }

bool TextBox::event(QEvent* event) {
    if (takesEnter(event)) return true;
    const bool handled = QLineEdit::event(event);
    followFocus(event);
    return handled;
}

bool TextBox::isShortDate() const {
    const QString mask = inputMask().section(u';', 0, 0);
    return mask == u"00/00/00" || mask == u"99/99/99";
}

void TextBox::keyPressEvent(QKeyEvent* event) {
    if (isShortDate() && event->matches(QKeySequence::Paste)) return pasteDate();
    constexpr int yearPlace = 6, length = 8;
    const bool behind = isShortDate() && !hasSelectedText() && cursorPosition() == length;
    // The year has begun with its century.
    if (behind && !event->text().isEmpty() && isDigit(event->text()[0]) &&
        (text().endsWith(u"/20") || text().endsWith(u"/19")))
        setSelection(yearPlace, length - yearPlace);
    QLineEdit::keyPressEvent(event);
}

void TextBox::contextMenuEvent(QContextMenuEvent* event) {
    QMenu* menu = createStandardContextMenu();
    const QString pasteKey = QKeySequence(QKeySequence::Paste).toString(QKeySequence::NativeText);
    for (QAction* entry : menu->actions()) {
        if (!isShortDate() || !entry->text().endsWith(u'\t' + pasteKey)) continue;
        entry->disconnect(this);
        connect(entry, &QAction::triggered, this, &TextBox::pasteDate);
    }
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->popup(event->globalPos());
}

// The mask would cut the year.
void TextBox::pasteDate() {
    QString pasted = QGuiApplication::clipboard()->text().trimmed();
    static const QRegularExpression digitsAlone("^([0-9]{2})([0-9]{2})([0-9]{2}|[0-9]{4})$");
    pasted.replace(digitsAlone, "\\1/\\2/\\3");
    const std::optional<QDate> day = regional().readDate(pasted);
    if (!day) return paste();
    selectAll();
    insert(regional().date(*day));
}

MemoBox::MemoBox(QWidget* parent) : QPlainTextEdit(parent), Entry(static_cast<QWidget&>(*this)) {
    setTabChangesFocus(true);
}

void MemoBox::setText(const QString& text) {
    if (text != toPlainText()) setPlainText(text);
}

void MemoBox::selectText() {
    if (!isReadOnly()) selectAll();
}

bool MemoBox::admit(QString& entered) const {
    const QString all = toPlainText();
    return rules.admit(all.left(textCursor().selectionStart()), entered,
                       all.mid(textCursor().selectionEnd()));
}

bool MemoBox::event(QEvent* event) {
    if (takesEnter(event)) return true;
    const bool handled = QPlainTextEdit::event(event);
    followFocus(event);
    return handled;
}

void MemoBox::keyPressEvent(QKeyEvent* event) {
    const bool newLine = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    QString entered = newLine ? "\n" : event->text();
    const bool command = (event->modifiers() & ~Qt::ShiftModifier) == Qt::ControlModifier;
    const bool writes = !command && (newLine || (!entered.isEmpty() && entered[0].isPrint()));
    if (!writes || isReadOnly()) return QPlainTextEdit::keyPressEvent(event);
    if (!admit(entered)) return;
    QKeyEvent turned(event->type(), event->key(), event->modifiers(), entered);
    QPlainTextEdit::keyPressEvent(&turned);
    event->setAccepted(turned.isAccepted());
}

// Accented letters come this way.
void MemoBox::inputMethodEvent(QInputMethodEvent* event) {
    QString entered = event->commitString();
    if (!admit(entered)) entered.clear();
    event->setCommitString(entered, event->replacementStart(), event->replacementLength());
    QPlainTextEdit::inputMethodEvent(event);
}

void MemoBox::insertFromMimeData(const QMimeData* source) {
    QString entered = source->text().replace("\r\n", "\n");
    if (!isReadOnly() && !entered.isEmpty() && admit(entered)) insertPlainText(entered);
}

namespace {

// A held arrow stops where it is let go, however long each entry takes. Qt doesn't tell that a key which
// waited was repeated; but only a repeated one is released and pressed in the same moment.
struct HeldArrow {
    quint64 released = 0, busyUntil = 0;
    bool waited(const QKeyEvent& key) const {
        return key.text().isEmpty() && released > 0 && key.timestamp() == released && released < busyUntil;
    }
} heldArrow;

}  // namespace

ComboBox::ComboBox(QWidget* parent) : QComboBox(parent), Entry(static_cast<QWidget&>(*this)) {
    // With a placeholder Qt doesn't choose the first entry by itself.
    setPlaceholderText(" ");
    setInsertPolicy(NoInsert);
    connect(this, &QComboBox::activated, this, [this](int entry) {
        if (rules.number) selectText();  // typed behind it, the next number would join it
        emit picked(entry);
    });
}

ComboBox::~ComboBox() { setValidator(nullptr); }

void ComboBox::setEditable(bool editable) {
    if (editable == isEditable()) return;
    QComboBox::setEditable(editable);
    if (!editable) return;
    setCompleter(nullptr);
    applyRulesTo(*lineEdit());
    // Qt would pick the entry that equals a typed text.
    disconnect(lineEdit(), &QLineEdit::editingFinished, this, nullptr);
    connect(lineEdit(), &QLineEdit::textEdited, this, &ComboBox::typed);
}

void ComboBox::fill(const QStringList& entries) {
    clear();
    addItems(entries);
    setCurrentIndex(-1);
}

void ComboBox::setText(const QString& text) {
    const int entry = findText(text);
    if (entry >= 0 || !isEditable()) return setCurrentIndex(entry);
    setEditText(text);
}

void ComboBox::selectText() {
    if (isEditable()) lineEdit()->selectAll();
}

// An open list takes the keys itself.
void ComboBox::showPopup() {
    QComboBox::showPopup();
    view()->installEventFilter(this);
}

bool ComboBox::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() == QEvent::KeyPress && chooseNumber(static_cast<QKeyEvent&>(*event))) return true;
    return QComboBox::eventFilter(watched, event);
}

// Qt would take the next entry that begins with the digit: 10 for 1. A slash behind a number belongs to
// it: 30/11.
bool ComboBox::chooseNumber(const QKeyEvent& key) {
    if (key.key() == Qt::Key_Shift) return false;
    const QString sign = key.text();
    // ms, then another number begins. A slash takes longer to find, and a mistake to notice.
    const quint64 pause = std::ranges::all_of(QString(typedNumber.right(1) + sign), isDigit) ? 1000 : 5000;
    if (key.timestamp() - lastKey > pause) typedNumber.clear();
    lastKey = key.timestamp();
    const bool belongs = !isEditable() && sign.size() == 1 &&
                         (isDigit(sign[0]) || (!typedNumber.isEmpty() && sign[0].isPunct()));
    if (!belongs) {
        key.key() == Qt::Key_Backspace ? typedNumber.chop(1) : typedNumber.clear();
        return false;
    }
    typedNumber += sign;
    const int entry = entryNumbered(*this, typedNumber);
    if (entry < 0 && typedNumber == sign) {
        typedNumber.clear();
        return false;  // it may end a word: COM3
    }
    if (entry < 0) return true;
    if (view()->isVisible()) {
        view()->setCurrentIndex(model()->index(entry, modelColumn()));
    } else if (entry != currentIndex()) {
        setCurrentIndex(entry);
        emit activated(entry);
    }
    return true;
}

bool ComboBox::event(QEvent* event) {
    if (event->type() == QEvent::KeyRelease) heldArrow.released = static_cast<QKeyEvent*>(event)->timestamp();
    if (takesEnter(event)) return true;
    const bool handled = QComboBox::event(event);
    followFocus(event);
    return handled;
}

void ComboBox::keyPressEvent(QKeyEvent* event) {
    if (heldArrow.waited(*event)) return;
    QElapsedTimer busy;
    busy.start();
    const auto done =
        qScopeGuard([&, at = event->timestamp()] { heldArrow.busyUntil = at + busy.elapsed(); });
    if (chooseNumber(*event)) return;
    // The arrows go on from the entry that was typed.
    if (isEditable() && (event->key() == Qt::Key_Up || event->key() == Qt::Key_Down)) {
        const int entry = findText(currentText());
        if (entry >= 0 && itemText(currentIndex()) != currentText()) {
            const QSignalBlocker quiet(this);
            setCurrentIndex(entry);
        }
    }
    QComboBox::keyPressEvent(event);
}

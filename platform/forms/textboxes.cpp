// The boxes that take text, and how each kind is brought under the entry rules.
#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QMenu>
#include <QMimeData>
#include <QRegularExpression>
#include <QValidator>
#include <algorithm>

#include "platform/forms/controls.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

namespace {

// Copied from a table or a page, a name brings some along.
QString withoutLineEnds(const QString& text) {
    static const QRegularExpression lineEnd("[\\r\\n\\x{2028}\\x{2029}]");
    return text.split(lineEnd, Qt::SkipEmptyParts).join(u' ');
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
        if (!line.inputMask().isEmpty()) return Acceptable;  // it has rules of its own
        // A text that the program has set is not "modified".
        if (line.isModified() && !admit(after, cursor)) return Invalid;
        if (before != after) selected = -1;
        before = after;
        return after == typed && rules.isWrong(after) ? Intermediate : Acceptable;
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
        QString entered = withoutLineEnds(after.mid(begin, cursor - begin));
        if (!rules.admit(head, entered, tail)) return false;
        after = head + entered + tail;
        // The program may show what doesn't fit. Deleting a part of that is no typing.
        if (!entered.isEmpty() || typed == before || !rules.isWrong(before)) typed = after;
        cursor = int(begin + entered.size());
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
    // 1.12.26 is a date too, and on the number pad the point is the nearer sign.
    if (inputMask().contains(u'/') && (event->text() == u"." || event->text() == u"-")) {
        QKeyEvent slash(event->type(), Qt::Key_Slash, event->modifiers(), "/");
        return QLineEdit::keyPressEvent(&slash);
    }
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

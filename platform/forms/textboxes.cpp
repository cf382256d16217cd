// The boxes that take text, and how each kind is brought under the entry rules.
#include <QKeyEvent>
#include <QMimeData>
#include <QValidator>
#include <algorithm>

#include "platform/forms/controls.h"

namespace {

// Copied from a table or a page, a name brings them along.
bool endsLine(QChar c) {
    return c == u'\n' || c == u'\r' || c == QChar::LineSeparator || c == QChar::ParagraphSeparator;
}

// Qt asks a validator about every new text of a line before anybody else sees it.
class RulesValidator : public QValidator {
  public:
    RulesValidator(QLineEdit& line, const EntryRules& rules) : QValidator(&line), line(line), rules(rules) {
        connect(&line, &QLineEdit::selectionChanged, this,
                [this] { selected = this->line.selectionStart(); });
    }

    State validate(QString& after, int& cursor) const override {
        // A text that the program has set is not "modified".
        if (line.isModified() && !(line.inputMask().isEmpty() ? admit(after, cursor) : admitMasked(after)))
            return Invalid;
        if (before != after) selected = -1;
        before = after;
        return Acceptable;
    }

  private:
    // What was entered ends at the cursor, and begins at the selection that it replaced, or where the texts
    // part.
    bool admit(QString& after, int& cursor) const {
        const QString tail = after.mid(cursor);
        if (after == before || before.right(tail.size()) != tail) return true;  // an undo
        const qsizetype most = std::min<qsizetype>(cursor, before.size() - tail.size());
        qsizetype begin = 0;
        while (begin < most && begin != selected && before[begin] == after[begin]) ++begin;
        const QString head = after.left(begin);
        QString entered = after.mid(begin, cursor - begin).removeIf(endsLine);
        if (!rules.admit(head, entered, tail)) return false;
        after = head + entered + tail;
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
};

}  // namespace

void Entry::applyRulesTo(QLineEdit& line) { line.setValidator(new RulesValidator(line, rules)); }

TextBox::TextBox(QWidget* parent) : QLineEdit(parent), Entry(static_cast<QWidget&>(*this)) {
    applyRulesTo(*this);
}

TextBox::~TextBox() { setValidator(nullptr); }

bool TextBox::event(QEvent* event) {
    if (takesEnter(event)) return true;
    const bool handled = QLineEdit::event(event);
    followFocus(event);
    if (!inputMask().isEmpty()) followClick(*event);
    return handled;
}

void TextBox::followClick(const QEvent& event) {
    switch (event.type()) {
        case QEvent::FocusIn:
            if (static_cast<const QFocusEvent&>(event).reason() != Qt::PopupFocusReason) untouched = true;
            return;
        case QEvent::KeyPress:
            untouched = false;
            return;
        case QEvent::MouseButtonPress:
            // The menu of the right button takes the release.
            if (static_cast<const QMouseEvent&>(event).button() != Qt::RightButton) return;
            [[fallthrough]];
        case QEvent::MouseButtonRelease:
            // What the user has selected by dragging stays.
            if (std::exchange(untouched, false) && !hasSelectedText()) selectAll();
            return;
        default:
            return;
    }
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

ComboBox::ComboBox(QWidget* parent) : QComboBox(parent), Entry(static_cast<QWidget&>(*this)) {
    // With a placeholder Qt doesn't choose the first entry by itself.
    setPlaceholderText(" ");
    setInsertPolicy(NoInsert);
    connect(this, &QComboBox::activated, this, &ComboBox::picked);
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

bool ComboBox::event(QEvent* event) {
    if (takesEnter(event)) return true;
    const bool handled = QComboBox::event(event);
    followFocus(event);
    return handled;
}

void ComboBox::keyPressEvent(QKeyEvent* event) {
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

#include <QAbstractItemView>
#include <QKeyEvent>
#include <QStylePainter>
#include <algorithm>

#include "platform/forms/controls.h"
#include "platform/text/numbers.h"

namespace {

bool isEnter(const QKeyEvent& key) { return key.key() == Qt::Key_Return || key.key() == Qt::Key_Enter; }
bool isTab(const QKeyEvent& key) { return key.key() == Qt::Key_Tab || key.key() == Qt::Key_Backtab; }

// Held or locked for the next one.
bool isModifier(const QKeyEvent& key) {
    return (key.key() >= Qt::Key_Shift && key.key() <= Qt::Key_ScrollLock) || key.key() == Qt::Key_AltGr;
}

QStringList entriesOf(const QComboBox& list) {
    QStringList entries;
    for (int entry = 0; entry < list.count(); ++entry) entries.append(list.itemText(entry));
    return entries;
}

// Some type ,45 for 0,45: without its sign it would be another number.
bool beginsNumber(const ComboBox& list, const QString& sign) {
    if (sign.size() != 1) return false;
    return isDigit(sign[0]) || (isDecimalSign(sign[0]) && list.takesNumbers());
}

}  // namespace

ComboBox::ComboBox(QWidget* parent) : QComboBox(parent), Entry(static_cast<QWidget&>(*this)) {
    // With a placeholder Qt doesn't choose the first entry by itself.
    setPlaceholderText(" ");
    setInsertPolicy(NoInsert);
    connect(this, &QComboBox::currentIndexChanged, this, [this] { setTyped({}); });
    connect(this, &QComboBox::activated, this, [this](int entry) {
        setTyped({});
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

// What was typed goes, also where the old entry is shown again.
void ComboBox::setCurrentIndex(int entry) {
    setTyped({});
    QComboBox::setCurrentIndex(entry);
}

void ComboBox::setText(const QString& text) {
    const int entry = findText(text);
    if (entry >= 0 || !isEditable()) return setCurrentIndex(entry);
    setEditText(text);
}

bool ComboBox::takesNumbers() const {
    if (isEditable()) return rules.number;
    return std::ranges::any_of(entriesOf(*this),
                               [](const QString& entry) { return !entry.isEmpty() && isDigit(entry[0]); });
}

// What was no entry goes, and the old one shows again.
void ComboBox::selectText() { isEditable() ? lineEdit()->selectAll() : setTyped({}); }

void ComboBox::setTyped(const QString& text) {
    if (typedEntry == text) return;
    typedEntry = text;
    update();
}

void ComboBox::takeTyped() {
    const int entry = typedEntry.isEmpty() ? -1 : entryMeant(entriesOf(*this), typedEntry, unlistedDay);
    if (entry < 0) return;
    setTyped({});
    choose(entry);
}

bool ComboBox::isWrong() const { return isEditable() ? Entry::isWrong() : !typedEntry.isEmpty(); }

QString ComboBox::typedText() const { return isEditable() ? Entry::typedText() : typedEntry; }

// As the user does.
void ComboBox::choose(int entry) {
    if (view()->isVisible()) return view()->setCurrentIndex(model()->index(entry, modelColumn()));
    if (entry == currentIndex() && !isEditable()) return;
    setCurrentIndex(entry);
    emit activated(entry);
}

// An open list takes the keys itself, and stands at the entry that was typed.
void ComboBox::showPopup() {
    takeTyped();
    QComboBox::showPopup();
    const int entry = findText(currentText());
    if (entry >= 0 && itemText(currentIndex()) != currentText()) choose(entry);  // typed into an editable box
    view()->installEventFilter(this);
}

bool ComboBox::eventFilter(QObject* watched, QEvent* event) {
    if (event->type() != QEvent::KeyPress) return QComboBox::eventFilter(watched, event);
    auto& key = static_cast<QKeyEvent&>(*event);
    if (endsWord(key)) return true;
    if (!beginsNumber(*this, key.text())) return QComboBox::eventFilter(watched, event);
    hidePopup();
    selectText();
    keyPressEvent(&key);
    typedOverList = true;
    return true;
}

// A digit behind letters, as in COM3. Qt would find it only if it came quickly.
bool ComboBox::endsWord(const QKeyEvent& key) {
    if (isModifier(key)) return false;
    const QString sign = key.text();
    if (isEditable() || sign.isEmpty() || !sign[0].isLetterOrNumber()) {
        word.clear();
        return false;
    }
    word += sign;
    while (!word.isEmpty() && findText(word, Qt::MatchStartsWith) < 0) word.remove(0, 1);
    if (!isDigit(sign[0]) || word.size() < 2 || isDigit(word[0])) return false;
    choose(findText(word, Qt::MatchStartsWith));
    return true;
}

// A number or day stands in the box of a closed list until another key follows.
bool ComboBox::typesNumber(const QKeyEvent& key) {
    const QString sign = key.text();
    const bool typing = !typedEntry.isEmpty();
    if (isEditable()) return false;
    if (typing && key.key() == Qt::Key_Escape) {
        setTyped({});
    } else if (typing && key.key() == Qt::Key_Backspace) {
        setTyped(typedEntry.chopped(1));
    } else if (beginsNumber(*this, sign) ||
               (typing && sign.size() == 1 && (sign[0].isPunct() || sign[0].isSymbol()))) {
        setTyped(typedEntry + sign);
    } else {
        return false;
    }
    emit typed();
    return true;
}

// Whoever typed into the open list presses Enter to close it, not to go on. But from the first day of a
// period it goes on: the last day, typed at once, would take its place.
bool ComboBox::closesList(const QKeyEvent& key) {
    if (!typedOverList || isModifier(key)) return false;
    typedOverList = key.key() == Qt::Key_Backspace || (!key.text().isEmpty() && key.text()[0].isPrint());
    if (!isEnter(key) || unlistedDay != UnlistedDay::IsWrong) return false;
    takeTyped();
    if (!isEditable() && isWrong()) passesCheck();
    if (const int entry = findText(currentText()); isEditable() && entry >= 0) choose(entry);
    return true;
}

bool ComboBox::event(QEvent* event) {
    if (event->type() == QEvent::KeyPress) {
        if (closesList(static_cast<QKeyEvent&>(*event))) return true;
        // The choice may show the box to which it leads.
        if (isTab(static_cast<QKeyEvent&>(*event))) takeTyped();
    }
    if (event->type() == QEvent::FocusOut) {
        typedOverList = false;
        word.clear();
    }
    if (takesEnter(event)) return true;
    const bool handled = QComboBox::event(event);
    followFocus(event);
    return handled;
}

void ComboBox::keyPressEvent(QKeyEvent* event) {
    running = event->isAutoRepeat();
    if (isModifier(*event)) return QComboBox::keyPressEvent(event);
    if (endsWord(*event) || typesNumber(*event)) return;
    takeTyped();
    if (!isEditable() && isWrong() && !passesCheck()) return;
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

void ComboBox::paintEvent(QPaintEvent* event) {
    if (typedEntry.isEmpty()) return QComboBox::paintEvent(event);
    QStylePainter painter(this);
    QStyleOptionComboBox option;
    initStyleOption(&option);
    option.currentText = typedEntry;
    painter.drawComplexControl(QStyle::CC_ComboBox, option);
    painter.drawControl(QStyle::CE_ComboBoxLabel, option);
    const QRect place =
        style()->subControlRect(QStyle::CC_ComboBox, &option, QStyle::SC_ComboBoxEditField, this);
    const int cursor =
        std::min(place.left() + fontMetrics().horizontalAdvance(typedEntry) + 2, place.right());
    painter.drawLine(cursor, place.top() + 3, cursor, place.bottom() - 3);
}

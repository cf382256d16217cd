#include <QAbstractItemView>
#include <QElapsedTimer>
#include <QKeyEvent>
#include <QRegularExpression>
#include <QScopeGuard>
#include <algorithm>

#include "platform/forms/controls.h"
#include "platform/text/numbers.h"

namespace {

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

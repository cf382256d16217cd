#include "ui/masterdata/record/recordeditor.h"

#include <QApplication>

#include "core/window/cajaimagen.h"
#include "langqn/txt/editors.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "ui/masterdata/record/listing.h"

Control keyBox(Name name, int digits) {
    return notation::editCombo(name, {.characters = qMax(digits, 6), .rules = EntryRules::digits(digits)});
}

template <class T>
T* RecordEditor::optional(const Name& name) const {
    return name.key.isEmpty() ? nullptr : &get<T>(qPrintable(name.key));
}

RecordEditor::RecordEditor(const WindowTable& table, const RecordHabits& habits)
    : Editor(table),
      keyList(*optional<ComboBox>(habits.key)),
      acceptButton(*optional<Button>(habits.accept)),
      habits(habits),
      deleteButton(optional<Button>(habits.remove)),
      stateLabel(optional<StateLabel>(habits.state)) {
    if (stateLabel && habits.acceptTellsState) stateLabel->setAcceptButton(acceptButton);
    endTabsOnAccept();
    on(keyList, &ComboBox::picked, [this] {
        clearResult();
        goOn();
    });
    on(keyList, &ComboBox::left, [this] {
        if (!hasUnstored()) followKey();
    });
    on(acceptButton, [this] { accept(); });
    if (deleteButton) on(*deleteButton, [this] { remove(); });
    if (Button* listing = optional<Button>(habits.listing))
        on(*listing, [this] { printListing(*this, this->habits.listingOrder); });
    onGoingOn(acceptButton, [this](const QWidget& next) {
        if (&next != &keyList) goOn();
    });
}

// Enter would get no further than a picture or another button: these come last.
void RecordEditor::endTabsOnAccept() {
    QWidget* last = findChildren<Button*>().last();
    for (QWidget* control : findChildren<QWidget*>()) {
        if (control == &acceptButton) break;
        if (qobject_cast<Button*>(control) || qobject_cast<CajaImagen*>(control))
            setTabOrder(std::exchange(last, control), control);
    }
}

void RecordEditor::load() {
    fields.show();
    attempt([this] {
        reloadKeys();
        if (habits.opensOnFirst) keyList.setCurrentIndex(0);
        lookUp();
    });
}

void RecordEditor::editOnly(int key) {
    onlyOne = true;
    keyList.setText(QString::number(key));
    keyList.setEnabled(false);
    if (deleteButton) deleteButton->setEnabled(false);
    attempt([this] { lookUp(); });
}

int RecordEditor::key() const {
    bool isNumber = false;
    const int number = keyList.text().toInt(&isNumber);
    return isNumber ? number : NoKey;
}

void RecordEditor::reloadKeys() {
    keyList.setText({});
    shownKey = NoKey;
    QStringList keys;
    for (const int one : storedKeys()) keys.append(masked(one, QLatin1String(habits.keyMask)));
    keyList.fill(keys);
}

void RecordEditor::lookUp() {
    shownIsStored = showRecord(key());
    shownKey = key();
    entriesShown();
    unseen = false;
    if (stateLabel) stateLabel->setStored(shownIsStored);
}

QString RecordEditor::recordName() const {
    if (shownKey == NoKey || !acceptButton.isEnabled()) return {};
    return QString::number(shownKey) + ' ' + shownEntries().value(0);
}

// It asks for the record on show under its own key, whatever has been typed over that.
bool RecordEditor::letsGo() {
    if (!hasUnstored() || escaping) return true;
    if (key() != NoKey && correctsKey()) {
        goOn();
        if (key() == NoKey) return false;  // the look-up has refused the number
    }
    const QString given = keyList.text();
    if (key() != shownKey)
        keyList.setText(shownKey == NoKey ? QString() : masked(shownKey, QLatin1String(habits.keyMask)));
    if (!Editor::letsGo()) return false;
    keyList.setText(given);
    return true;
}

void RecordEditor::goOn() {
    if (key() != shownKey) {
        const QPointer<QWidget> next = QApplication::focusWidget();
        if (!correctsKey() && !letsGo()) {
            // The record on show isn't the one that the button was meant for.
            if (qobject_cast<Button*>(focusWidget())) keyList.setFocus();
            return;
        }
        followKey();
        if (next && next != QApplication::focusWidget()) moveFocus(*next);  // a store has moved the focus
    }
    unseen = false;  // the person sees what the look-up did
}

// A new record keeps what was typed when it gets its number, or another new one.
bool RecordEditor::correctsKey() const {
    return hasUnstored() && !shownIsStored && !storedKeys().contains(key());
}

void RecordEditor::followKey() {
    if (key() == shownKey) return;
    const QStringList before = fields.texts(), shown = shownEntries();
    const bool corrected = correctsKey();
    lookUp();
    if (corrected) {
        QStringList texts = fields.texts();
        for (int i = 0; i < texts.size(); ++i)
            if (before[i] != shown.value(i)) texts[i] = before[i];
        fields.enter(texts);
        heard();
    }
    unseen = fields.texts() != before;
}

RecordEditor::Outcome RecordEditor::refuse(TextId why, Icon icon, QWidget* mend) {
    if (why) showMessage(LeerTextoIdioma(why), icon);
    if (mend) moveFocus(*mend);
    return Outcome::Refused;
}

void RecordEditor::accept() {
    clearResult();
    followKey();
    if (key() == NoKey) {
        refuse(habits.keyMissing, habits.keyMissingIcon, &keyList);
    } else if (unseen) {
        refuse(Txt::PrimeroLaClave, Icon::Warning, &keyList);
    } else {
        fields.read();
        finish(storeRecord(shownKey), shownKey);
    }
}

void RecordEditor::remove() {
    clearResult();
    followKey();
    if (key() != NoKey) finish(deleteRecord(shownKey), shownKey);
}

void RecordEditor::finish(Outcome outcome, int key) {
    if (outcome == Outcome::Blocked) outcome = refuse(Txt::BaseEnUso, Icon::Critical);
    if (outcome == Outcome::Refused) return;
    const bool deleted = outcome == Outcome::Deleted;
    const TextId told = deleted ? habits.deleted : outcome == Outcome::Added ? habits.added : habits.changed;
    if (told) tellDone(told);
    emit stored(key);
    if (onlyOne) return unload();

    reloadKeys();
    shownIsStored = false;
    habits.keepsBoxes && !deleted ? fields.show() : lookUp();
    entriesShown();
    goTo(keyList);
}

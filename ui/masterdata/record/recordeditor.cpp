/*
 * Carries one numbered record through showing, storing and deleting, and leaves the record itself
 * to the virtual functions of the derived window. A key that is picked or given leads to lookUp(),
 * which has showRecord() fill the boxes and then lays unstored entries over them. Accepting reads
 * the boxes into the bound members and calls storeRecord(); deleting calls deleteRecord(). Both
 * end in finish(), which tells the outcome, emits stored() and either closes the window or empties
 * it for the next key.
 */
#include "ui/masterdata/record/recordeditor.h"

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
      stateLabel(findChild<StateLabel*>()) {
    if (stateLabel && habits.acceptTellsState) stateLabel->setAcceptButton(acceptButton);
    endTabsOnAccept();
    on(keyList, &ComboBox::picked, [this] {
        clearResult();
        goOn();
    });
    on(acceptButton, [this] { accept(); });
    if (deleteButton) on(*deleteButton, [this] { remove(); });
    // this->habits is the member; the plain name would be the constructor's parameter, which may
    // be gone when the button is pressed.
    if (Button* listing = optional<Button>(habits.listing))
        on(*listing, [this] { printListing(*this, this->habits.listingOrder); });
    goesOnFromKey(acceptButton);
}

// Enter would get no further than a picture or another button: these come last.
void RecordEditor::endTabsOnAccept() {
    QWidget* last = findChildren<Button*>().last();
    // With two pictures before the accept button, the first goes behind the last button and the
    // second behind the first, so their own order stays.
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

// load() empties the key box through reloadKeys(), so it has to have run before this.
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
    QStringList keys;
    for (const int one : storedKeys()) keys.append(masked(one, QLatin1String(habits.keyMask)));
    keyList.fill(keys);
}

// The typed texts must be taken before showRecord() overwrites the boxes. A box that differs from
// what was shown keeps its text under the new key: with "Ana" shown and "Eva" typed, going from 3
// to 4 leaves "Eva" over record 4's name, while untouched boxes show record 4.
void RecordEditor::lookUp() {
    const bool goesAlong = hasUnstored();
    const QStringList before = fields.texts(), shown = shownEntries();
    shownIsStored = showRecord(key());
    entriesShown();
    if (stateLabel) stateLabel->setStored(shownIsStored);
    if (!goesAlong) return;
    QStringList texts = fields.texts();
    for (int i = 0; i < texts.size(); ++i)
        if (before[i] != shown.value(i)) texts[i] = before[i];
    fields.enter(texts);
    heard();
}

// As it is stored, or as it stands in the boxes of a new one.
QString RecordEditor::recordName() const {
    if (!acceptButton.isEnabled()) return {};
    return keyList.text() + ' ' + (shownIsStored ? shownEntries() : entries()).value(0);
}

RecordEditor::Outcome RecordEditor::refuse(TextId why, Icon icon, QWidget* mend) {
    if (why) showMessage(LeerTextoIdioma(why), icon);
    if (mend) moveFocus(*mend);
    return Outcome::Refused;
}

void RecordEditor::accept() {
    clearResult();
    if (!takesKey()) {
        refuse(Txt::PrimeroLaClave, Icon::Warning, &keyList);
    } else if (key() == NoKey) {
        refuse(habits.keyMissing, habits.keyMissingIcon, &keyList);
    } else {
        // readRecord() overwrites the bound members, so the boxes are read after it; the other way
        // round the user's entries would be lost.
        if (readRecord(key())) fields.renew();
        fields.read();
        finish(storeRecord(key()), key());
    }
}

void RecordEditor::remove() {
    clearResult();
    if (key() != NoKey) finish(deleteRecord(key()), key());
}

void RecordEditor::finish(Outcome outcome, int key) {
    if (outcome == Outcome::Blocked) outcome = refuse(Txt::BaseEnUso, Icon::Critical);
    if (outcome == Outcome::Refused) return;
    const TextId told = outcome == Outcome::Deleted ? habits.deleted
                        : outcome == Outcome::Added ? habits.added
                                                    : habits.changed;
    if (told) tellDone(told);
    emit stored(key);
    if (onlyOne) return unload();

    reloadKeys();
    // Takes the texts just stored as the shown ones, so that lookUp() has nothing to carry over
    // into the next record.
    entriesShown();
    lookUp();
    goTo(keyList);
}

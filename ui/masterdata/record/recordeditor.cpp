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
      title(table.title),
      habits(habits),
      deleteButton(optional<Button>(habits.remove)),
      stateLabel(optional<StateLabel>(habits.state)),
      resultLine(optional<ResultLine>(habits.result)) {
    if (stateLabel && habits.acceptTellsState) stateLabel->setAcceptButton(acceptButton);
    endTabsOnAccept();
    on(keyList, &ComboBox::picked, [this] {
        clearResult();
        lookUp();
    });
    on(keyList, &ComboBox::left, [this] { followKey(); });
    on(acceptButton, [this] { accept(); });
    if (deleteButton) on(*deleteButton, [this] { remove(); });
    if (Button* listing = optional<Button>(habits.listing))
        on(*listing, [this] { printListing(*this, this->habits.listingOrder); });
    // Whoever goes on to another control sees what the look-up did.
    connect(qApp, &QApplication::focusChanged, this, [this](QWidget*, QWidget* now) {
        if (now && now != &keyList && now != &acceptButton && isAncestorOf(now)) unseen = false;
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
    unseen = false;
    if (stateLabel) stateLabel->setStored(shownIsStored);
}

void RecordEditor::followKey() {
    if (key() == shownKey) return;
    const QStringList before = fields.texts();
    lookUp();
    unseen = fields.texts() != before;
}

RecordEditor::Outcome RecordEditor::refuse(TextId why, Icon icon, QWidget* mend) {
    if (why) showMessage(LeerTextoIdioma(why), icon);
    if (mend) moveFocus(*mend);
    return Outcome::Refused;
}

void RecordEditor::clearResult() { resultLine ? resultLine->clear() : setCaption(*this, title); }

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
    if (told) resultLine ? resultLine->done(told) : setCaption(*this, told);
    emit stored(key);
    if (onlyOne) return unload();

    reloadKeys();
    if (deleted) shownIsStored = false;
    habits.keepsBoxes && !deleted ? fields.show() : lookUp();
    goTo(keyList);
}

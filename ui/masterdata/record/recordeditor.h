#pragma once
#include "core/texts/textos.h"
#include "core/window/editor.h"
#include "core/window/status.h"
#include "platform/doors/doors.h"
#include "platform/forms/fields.h"

// What differs from one record editor to another. The names are those of the controls in the window's table;
// an empty name means that there is no such control.
struct RecordHabits {
    Name key, accept = "CmdAceptar", remove = {}, listing = {};
    const char* listingOrder = "";
    const char* keyMask = "0";  // of the keys in the list
    TextId added = Txt::DatoGuardado, changed = Txt::DatoModificado, deleted = Txt::DatoBorrado;
    TextId keyMissing = Txt::IndiqueCodigo;  // told when accept finds no key
    Icon keyMissingIcon = Icon::None;
    bool acceptTellsState = true;
    bool opensOnFirst = false;
};

// The box for the key in a table: a list of the stored keys that takes digits.
Control keyBox(Name name, int digits);

// A window that shows, stores and deletes one numbered record at a time.
class RecordEditor : public Editor {
    Q_OBJECT
  public:
    void load() override;

    // For this record alone: its key can't be changed, it can't be deleted, and storing it closes the window.
    void editOnly(int key);

  signals:
    void stored(int key);  // or deleted

  protected:
    RecordEditor(const WindowTable& table, const RecordHabits& habits);

    static constexpr int NoKey = -1;
    enum class Outcome { Added, Changed, Deleted, Blocked, Refused };  // a refusal is told by who refuses

    virtual QList<int> storedKeys() const = 0;
    // The stored record into the bound members; False leaves them. Where others may store it meanwhile.
    virtual bool readRecord(int /*key*/) { return false; }
    virtual bool showRecord(int key) = 0;      // call fields.show(). False: there is no such record yet
    virtual Outcome storeRecord(int key) = 0;  // the boxes have been read into the record
    virtual Outcome deleteRecord(int) { return Outcome::Refused; }

    int key() const;
    bool isStored() const override { return shownIsStored; }
    void lookUp();
    void reloadKeys();  // and empties the key box
    Outcome refuse(TextId why, Icon icon = Icon::None, QWidget* mend = nullptr);

    Fields fields;
    ComboBox& keyList;
    Button& acceptButton;

    // Its first one stands for the record in questions.
    QStringList entries() const override { return fields.texts(); }

  private:
    QString recordName() const override;
    void storeEntries() override { accept(); }
    ComboBox* keyBox() override { return &keyList; }
    bool givenIsStored() override { return storedKeys().contains(key()); }
    void showGiven(ComboBox&) override { lookUp(); }

    template <class T>
    T* optional(const Name& name) const;
    void endTabsOnAccept();
    void accept();
    void remove();
    void finish(Outcome outcome, int key);

    const RecordHabits habits;
    Button* const deleteButton;
    StateLabel* const stateLabel;
    bool shownIsStored = false, onlyOne = false;
};

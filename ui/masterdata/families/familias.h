/*
 * Declares the family editor, which keeps the record being edited together with unpacked copies of
 * its department and mode flags.
 */
#pragma once
#include "database/master/familias.h"
#include "ui/masterdata/record/recordeditor.h"

class FrmFamilias : public RecordEditor {
    Q_OBJECT
  public:
    FrmFamilias();

  private:
    QList<int> storedKeys() const override { return CodigosFamilias(); }
    bool readRecord(int code) override;
    bool showRecord(int code) override;
    Outcome storeRecord(int code) override;
    Outcome deleteRecord(int code) override;
    void unloading(CloseReason reason) override;
    void take(const RegFamilia& read);
    void followVisible();
    void switchImport();

    CheckBox& visibleBox = check("Check2", 0);
    // Starts at index 1 because Check2 index 0 is the visibility box above.
    Controls<CheckBox> departmentBoxes = array<CheckBox>("Check2", 1);
    QWidget& modesFrame = get<QWidget>("Frame1");
    Controls<CheckBox> modeBoxes = array<CheckBox>("Check3");
    CheckBox& hasPlace = check("Check1");
    CheckBox& noImport = check("ChkNoImpFam");
    Button& removeButton = button("Command3");

    RegFamilia family;
    // Plain copies of the optional flags in family, as the check boxes bind to bool; take fills
    // them and storeRecord writes them back.
    bool departments[10] = {}, modes[3] = {};
    bool hiddenModes[3] = {};  // come back when the family is made visible again
};

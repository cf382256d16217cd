/*
 * Declares the editor for beef traceability records, in which the numbers from NumerosFichasVacuno
 * serve as the keys of the base class.
 */
#pragma once
#include "database/master/vacuno.h"
#include "ui/masterdata/record/recordeditor.h"

// The beef traceability records: the animal, its countries and its dates.
class frmFichasVacuno : public RecordEditor {
    Q_OBJECT
  public:
    frmFichasVacuno();
    void load() override;

  private:
    QList<int> storedKeys() const override { return NumerosFichasVacuno(); }
    bool showRecord(int number) override;
    Outcome storeRecord(int number) override;
    Outcome deleteRecord(int number) override;
    bool numberIsValid();
    void listCountries();
    void askUnknownCountry(ComboBox& box);

    // These initialisers look controls up by name, so the base class must have built the window
    // before they run.
    Controls<ComboBox> countries = array<ComboBox>("Combo1");
    TextBox& born = text("MaskD", 0);
    TextBox& slaughtered = text("MaskD", 2);
    RegFichaVacuno record;
    QList<int> knownCountries;
};

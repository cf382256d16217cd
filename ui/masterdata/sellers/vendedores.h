/*
 * Window that edits one seller at a time, built on the record editor's key box and its accept and
 * delete steps.
 */
#pragma once
#include "database/master/vendedores.h"
#include "ui/masterdata/record/recordeditor.h"

class FrmVendedor2 : public RecordEditor {
    Q_OBJECT
  public:
    FrmVendedor2();

  private:
    QList<int> storedKeys() const override { return NumerosVendedores(); }
    bool showRecord(int number) override;
    Outcome storeRecord(int number) override;
    Outcome deleteRecord(int number) override;
    int keyIn(int counter) const;

    ComboBox& department = combo("CmbMostrador");
    ResultLine& result = get<ResultLine>("LblInfo2");
    ComboBox& position = combo("CmbTecla");
    VendedorLeido seller;
    /* Empty when the key shown has no stored seller. */
    std::optional<VendedorLeido> storedSeller;
};

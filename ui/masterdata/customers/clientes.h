/*
 * Declares the customer editor, whose reading, showing and storing share the one customer record
 * at the end of the class.
 */
#pragma once
#include "database/master/clientes.h"
#include "ui/masterdata/record/recordeditor.h"

class FrmClientes : public RecordEditor {
    Q_OBJECT
  public:
    FrmClientes();

  private:
    QList<int> storedKeys() const override { return CodigosClientes(); }
    bool readRecord(int code) override;
    bool showRecord(int code) override;
    Outcome storeRecord(int code) override;
    Outcome deleteRecord(int code) override;

    RegCliente customer;
};

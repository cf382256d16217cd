#pragma once
#include "ui/masterdata/record/recordeditor.h"

class FrmPaises : public RecordEditor {
    Q_OBJECT
  public:
    FrmPaises();
    void load() override;

  private:
    QList<int> storedKeys() const override;
    bool showRecord(int code) override;
    Outcome storeRecord(int code) override;
    void listCountries();
    void takeListed();

    TextBox& nameBox = text("CmbNombre");
    RowsBox& list;
    QString name;
};

// Lets the user name the country of this code. Answers the code that was stored, or nothing.
std::optional<int> PedirPais(int codigo, QWidget* owner);

#pragma once
#include "ui/masterdata/barcodes/barcodeeditor.h"

// Which GS1 application identifiers a bar code carries. The choice stays in the shop: no send takes it along.
class IdentifierEditor : public BarcodeEditor {
  protected:
    IdentifierEditor(const char* name, const char* titleEnd, const char* type);

  private:
    void clearValues() override;
    bool showValues(Destino target) override;
    Caption storeValues(Destino target) override;
    bool deleteValues(Destino target) override;

    const char* const type;
    const Controls<CheckBox> boxes = array<CheckBox>("CheckIA");
};

class FrmEan128 : public IdentifierEditor {
  public:
    FrmEan128() : IdentifierEditor("FrmEan128", " (Ean128)", "cb128") {}
};

class FrmEanGs1 : public IdentifierEditor {
  public:
    FrmEanGs1() : IdentifierEditor("FrmEanGs1", " (EanGS1)", "cbgs1") {}
};

// The first general mask of the first counter.
class FrmEanCodNO : public BarcodeEditor {
  public:
    FrmEanCodNO();

  private:
    void clearValues() override;
    bool showValues(Destino target) override;
    Caption storeValues(Destino target) override;
    bool deleteValues(Destino target) override;

    TextBox& box = text("Text1");
};

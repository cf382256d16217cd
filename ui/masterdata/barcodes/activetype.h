#pragma once
#include "ui/masterdata/barcodes/barcodeeditor.h"

// Which type of bar code the scales print: choosing one makes its masks the general ones.
class FrmSelBarras : public BarcodeEditor {
  public:
    FrmSelBarras();

  private:
    QStringList entries() const override { return {QString::number(options.chosen())}; }
    void clearValues() override;
    bool showValues(Destino target) override;
    Caption storeValues(Destino target) override;

    const Controls<OptionButton> options = array<OptionButton>("OptTipo");  // by TipoBarras
};

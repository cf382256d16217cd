#pragma once
#include "ui/masterdata/barcodes/barcodeeditor.h"

// Ten masks of one type, kept in `gen_sam`.
class MaskEditor : public BarcodeEditor {
  protected:
    MaskEditor(const char* name, const char* titleEnd, const char* type, int length);

    virtual std::optional<QStringList> readMasks(Destino target) const;
    virtual Caption storeMasks(Destino target, const QStringList& masks);
    bool deleteValues(Destino target) override;

  private:
    QStringList entries() const override { return boxes.texts(); }
    void clearValues() override;
    bool showValues(Destino target) override;
    Caption storeValues(Destino target) override;

    const char* const type;
    const int length;
    const Controls<TextBox> boxes = array<TextBox>("TxtMascara");
};

// The masks that the scales use, of whatever type.
class FrmCodBar128 : public MaskEditor {
  public:
    FrmCodBar128();
};

class FrmCodBar14 : public MaskEditor {
  public:
    FrmCodBar14();
};

class FrmCodBar8 : public MaskEditor {
  public:
    FrmCodBar8();
};

// The code that is made up for tickets that came without one. Its masks are kept in `codbar`.
class FrmCodBar2 : public MaskEditor {
  public:
    FrmCodBar2();

  private:
    std::optional<QStringList> readMasks(Destino target) const override;
    Caption storeMasks(Destino target, const QStringList& masks) override;
    bool deleteValues(Destino target) override;
};

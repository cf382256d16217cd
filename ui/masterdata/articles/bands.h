#pragma once
#include "database/articles/regarticulo.h"
#include "platform/forms/window.h"

// The two price bands in the article editor.
class BandBoxes {
  public:
    explicit BandBoxes(Window& window);

    void show(const RegArticulo& article);
    void read(RegArticulo& article) const;
    QStringList texts() const { return limits.texts() + prices.texts() << QString::number(used.isChecked()); }
    // With its sale form. False: they are wrong, and the user has been told and led to them.
    bool check(const RegArticulo& article);

  private:
    bool isWeighed() const { return saleForm.currentIndex() == 0; }
    void switchOnOrOff();
    void followSaleForm();
    bool refuse(const QString& why);

    Window& window;
    CheckBox& used = window.check("ChkTramo");
    Controls<TextBox> limits = window.array<TextBox>("TxtTramo");
    Controls<TextBox> prices = window.array<TextBox>("TxtPrc");
    Label& basePrice = window.label("lblPrecioBase");
    Label* limitLabels[2] = {&window.label("LblTramo1"), &window.label("LblTramo2")};
    ComboBox& saleForm = window.combo("CmbPesado");
    TextBox& price;
    qsizetype lengths[2] = {};  // of the limits, before the next key
};

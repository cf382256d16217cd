#pragma once
#include "platform/forms/fields.h"
#include "ui/masterdata/articles/bands.h"
#include "ui/masterdata/articles/boxes.h"

// The data of one article in the boxes of the article editor, without its keys. What the user leaves alone
// stays in the record as it was read.
class ArticleForm {
  public:
    explicit ArticleForm(Window& window);

    void show(const RegArticulo& article);  // without a code: a new one
    RegArticulo typed();                    // what the boxes hold
    RegArticulo next();  // a new one, with what articles tend to share with the one on show
    void listFamilies();
    void chooseFirstFamily() { family.setCurrentIndex(0); }

    const RegArticulo& shown() const { return asRead; }
    QStringList texts() const { return fields.texts() + bands.texts() << family.text(); }

    // Both tell the user what is wrong, and answer False or nothing.
    bool checkPriceAndFamily();
    std::optional<RegArticulo> read();

  private:
    void bindFields();
    void chooseFamily(int code);
    void chooseTare();
    void addFamily(int code, const QString& name);
    void useBarCode(int type);
    void followPer100g();
    bool checkLabelType();
    TextBox& textBox(const ArticleBox& box) const { return window.text(qPrintable(box.name.key)); }

    Window& window;
    RegArticulo asRead, article;  // the second is the one of the boxes
    bool isNew = true;
    const std::vector<ArticleBox> boxes = articleBoxes(article);
    Fields fields;
    BandBoxes bands{window};

    ComboBox& family = window.combo("CmbFam");
    TextBox& familyNumber = window.text("TxtFamilia");
    ComboBox& tares = window.combo("CmbTara");
    TextBox& tare = window.text("TxtTara");
    TextBox& vat = window.text("TxtIVA");
    TextBox& price = window.text(priceBoxName());
    ComboBox& saleForm = window.combo("CmbPesado");
    CheckBox& per100g = window.check("Chk100g");
    TextBox& labelType = window.text("TxtEtiqueta");
    MemoBox& allLines = window.get<MemoBox>("RTB1", 4);
    Controls<OptionButton> barCodeTypes;
    int barCodeType = -1, saleFormEntry = 0, onKeyEntry = 0;  // members as their controls count
    int formBefore100g = 0;
};

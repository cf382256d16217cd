/*
 * Declares the VAT window. The boxes are bound through fields to types, which holds the values
 * last read or entered, and NombreFamilia serves to look up the family that is typed.
 */
#pragma once
#include <QMap>

#include "core/window/editor.h"
#include "database/master/ivas.h"
#include "platform/forms/fields.h"

// The six VAT types, and one of them for all articles of a family.
class FrmIVA : public Editor {
    Q_OBJECT
  public:
    FrmIVA();
    void load() override;

  private:
    QStringList entries() const override { return fields.texts(); }
    QString recordName() const override;
    void storeEntries() override { store(); }
    // Puts the values in types back into the boxes, over what was typed.
    void dropEntries() override { fields.show(); }
    void readFamilies();
    void showFamily();
    bool store();
    void assign();

    // The range ends at 5 because Text1 with index 6 is the box for the family name.
    Controls<TextBox> rates = array<TextBox>("Text1", 0, 5);
    Controls<TextBox> names = array<TextBox>("Text2");
    Button& saveButton = button("Command1", 0);
    Controls<OptionButton> typeToAssign = array<OptionButton>("Option1");
    ComboBox& family = combo("CmbFamilias");
    TextBox& familyName = text("Text1", 6);
    Button& assignButton = button("Command2");

    TiposDeIva types;
    Fields fields;
    QMap<int, QString> NombreFamilia;
};

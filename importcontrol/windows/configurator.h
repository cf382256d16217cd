#pragma once
#include "core/window/editor.h"
#include "importcontrol/layout/layout.h"
#include "platform/forms/rowsbox.h"

// The editor of the layouts, one for each opening: first its name is chosen, then its fields are edited.
class frmconfigurator : public Editor {
    Q_OBJECT
  public:
    frmconfigurator();

  protected:
    // What was typed for a field and not added. "Cancelar" drops it with all else.
    QStringList entries() const override { return {start.text(), end.text()}; }
    QString recordName() const override;
    void storeEntries() override { add(); }
    bool letsGo() override { return true; }

  private:
    void edit();
    void add();
    void remove();
    void save();
    void showFields();

    Label& help = label("Label6");
    TextBox& fileBox = text("txtfichero");
    Button& editButton = button("cmdeditar");
    CheckBox& bothSystems = check("ChkBalenv");
    QWidget& editing = get<QWidget>("Campos");
    ComboBox& type = combo("cmbtipo");
    TextBox& description = text("txtdescripcion");
    TextBox& start = text("txtinicio");
    TextBox& end = text("txtfin");
    RowsBox& list = get<RowsBox>("Lista");
    Button& acceptButton = button("cmdaceptar");

    Layout edited;
};

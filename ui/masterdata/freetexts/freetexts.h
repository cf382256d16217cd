/*
 * Declares an editor window in which a department or a scale is picked from two combo boxes and a
 * set of text boxes is edited. Editor reaches the texts through the overrides: entries() hands it
 * what the boxes hold now, and storeEntries() forwards to store().
 */
#pragma once
#include "core/window/editor.h"
#include "core/window/status.h"
#include "database/master/textoslibres.h"

// Header, legend and label texts of a department, or of one scale.
class FrmTextoLibre : public Editor {
    Q_OBJECT
  public:
    FrmTextoLibre();
    void load() override;

  private:
    QStringList entries() const override { return boxes.texts(); }
    QString recordName() const override;
    void storeEntries() override { store(); }
    Destino target() const;
    void CargarTextoLibre();
    void store();

    ComboBox& department = combo("CmbSeccion");
    ComboBox& scale = combo("CmbEquipo");
    Controls<TextBox> boxes = array<TextBox>("TxtTexto");
    StateLabel& state = get<StateLabel>("LblInfo");
    ResultLine& result = get<ResultLine>("LblInfo2");
    Button& storeButton = button("CmdAceptar");
    Destino shownTarget;
    QStringList copied;
};

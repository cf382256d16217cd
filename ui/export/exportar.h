#pragma once
#include <QDate>

#include "core/window/editor.h"
#include "interchange/templates/resultado.h"

// A button for each of the first twelve export templates, and one for the master data.
class FrmExportar : public Editor {
    Q_OBJECT
  public:
    FrmExportar();
    void load() override;

  private:
    void chooseDay();
    bool dayIsValid();
    void runTyped();
    void runTemplate(const QString& name);
    bool run(const QString& name, const std::function<Exportacion(const OpcionesExportacion&)>& work);

    Controls<Button> templateButtons = array<Button>("Command1");
    TextBox& typedName = text("TxtNombre");
    QProgressBar& bar = get<QProgressBar>("Barra");
    CheckBox& anotherDay = check("Check1");
    TextBox& day = text("txtfecha");
    Button& cancel = button("CmdCancelar");

    QStringList templates;  // of the buttons
};

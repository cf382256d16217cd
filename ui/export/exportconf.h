/*
 * Declares the window that edits one Plantilla, and the table it is built from. The controls are
 * bound by name when the object is constructed, so each name here must match one in
 * exportConfTable. The overrides of Editor report the typed but not inserted positions as pending
 * entries, and storing them is the same as pressing the insert button.
 */
#pragma once
#include "core/window/editor.h"
#include "interchange/templates/catalogo.h"
#include "platform/doors/doors.h"
#include "platform/forms/rowsbox.h"

// Draws an export template: first its name and type, then its elements or the two templates that it joins.
class FrmExportConf : public Editor {
    Q_OBJECT
  public:
    FrmExportConf();
    void load() override;

  protected:
    // What was typed for an element and not inserted. "Cancelar" drops it with all else.
    QStringList entries() const override { return {start.text(), end.text()}; }
    QString recordName() const override;
    void storeEntries() override { insert(); }
    // Leaving is never held up here; accept asks the base's version itself.
    bool letsGo() override { return true; }

  private:
    void warnOfTicketType();
    void configure();
    void begin();
    void open();
    void showProperties();
    void showElements();
    void showElementChosen();
    void insert();
    // The width is the number of columns the element takes, which limits free text.
    std::optional<QString> askExtra(const ElementoCatalogo& kind, int width);
    void remove();
    void accept();

    const ElementoCatalogo* chosenElement() const;
    // Shows the message and then moves to `where`, which may be null when no single box is to
    // blame.
    void refuse(TextId why, QWidget* where, Icon icon = Icon::Critical);

    QWidget& fileStage = get<QWidget>("Frame1");
    TextBox& name = text("TxtNombre");
    ComboBox& type = combo("CmbTipo");

    QWidget& propertiesStage = get<QWidget>("Frame2");
    Label& info = label("LblInfo");
    CheckBox& shopDigits = check("ChkNTienda");
    QWidget& elementsPart = get<QWidget>("Elementos");
    ComboBox& element = combo("CmbElemento");
    TextBox& start = text("TxtInicio");
    TextBox& end = text("TxtFin");
    QWidget& positionsPart = get<QWidget>("Posiciones");
    Controls<TextBox> positions = array<TextBox>("TxtEAN");
    RowsBox& list = get<RowsBox>("Lista");
    Button& removeButton = button("CmdEliminar");
    QWidget& familyPart = get<QWidget>("Familia");
    ComboBox& family = combo("Cmbcual");
    QWidget& codesPart = get<QWidget>("Codigos");
    TextBox& sorbeleCode = text("TxtGA");
    TextBox& kd40Code = text("txtKD40");
    QWidget& joinedPart = get<QWidget>("Combinado");
    Controls<TextBox> joined = array<TextBox>("Text1");

    // The template being edited; until accept, the second stage's boxes other than the element
    // list are not copied into it.
    Plantilla plantilla;
};

WindowTable exportConfTable();

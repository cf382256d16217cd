/*
 * Builds the table of controls from which FrmExportConf is made: one frame for the name and type,
 * and one for the properties, which starts hidden. Several panels start hidden too, and the
 * window's code shows them according to the template's type and the scales in use. Control names
 * and indexes are the link to that code, and the order of the combo entries carries meaning, since
 * indexes are converted to stored values there.
 */
#include "core/texts/textos.h"
#include "platform/forms/notation.h"
#include "ui/export/exportconf.h"

using namespace notation;

namespace {

Control fileStage() {
    // The window's code stores index plus one, so the order must follow TipoPlantilla: the fourth
    // entry, index 3, is stored as 4. Add new types at the end.
    const std::vector<Caption> types{Txt::TituloGrandesTotalesArticulos,
                                     Txt::GrandesTotalesSeccion,
                                     Txt::TituloGrandesTotalesVendedor,
                                     Txt::CabecerasTiquet,
                                     Txt::LineasTiquet,
                                     Txt::CabecerasYLineas,
                                     "Horario"};
    return grid({
        {label("Label1", Txt::Nombre), text("TxtNombre")},
        {label("Label2", Txt::Tipo), combo("CmbTipo", {.characters = 34, .entries = types}).grows()},
        {row({space(), button("CmdConfigurar", Txt::Configurar),
              closeButton({"CmdCancelar", 0}, Txt::Cancelar)})},
    });
}

Control position(int index) {
    // Two digits at most, so a position from 1 to 99 fits the two places that askExtra gives it.
    return text({"TxtEAN", index}, {.characters = 3, .rules = EntryRules::digits(2)});
}

// Enter leads from the start to the end and on to the insert button, so elements can be typed in
// without the mouse. The delete button starts disabled until a row is chosen.
Control elements() {
    return grid({
        {label("Label3", Txt::Elemento), row({combo("CmbElemento", {.characters = 34}).grows(),
                                              panel("Posiciones", row(each(0, 1, position))).hidden()})},
        {label("Label4", Txt::Inicio),
         row({text("TxtInicio", {.characters = 6, .rules = EntryRules::digits(5), .enter = "TxtFin"}),
              label("Label5", Txt::Fin),
              text("TxtFin", {.characters = 6, .rules = EntryRules::digits(5), .enter = "CmdIncluir"}),
              space(), button("CmdIncluir", Txt::Insertar),
              button("CmdEliminar", Txt::Suprimir).disabled()})},
        {rows("Lista", {{Txt::Inicio, 1000}, {Txt::Fin, 1000}, {Txt::Tipo, 3000}, {Txt::TextoAdicional}},
              {.characters = 72, .lines = 10})},
    });
}

Control systems() {
    // One character for each code; the same options serve both boxes.
    const TextOptions code{.characters = 2, .rules = {.limit = 1}};
    return row({
        panel("Familia",
              row({label("Label7", Txt::Exportar),
                   combo("Cmbcual", {.characters = 10, .entries = {"Sorbele", "KD40", Txt::OpcionTodos}})}))
            .hidden(),
        panel("Codigos", row({label({"Label6", 0}, Txt::CodigoSorbele), text("TxtGA", code),
                              label({"Label6", 1}, Txt::CodigoKd40), text("txtKD40", code)}))
            .hidden(),
        space(),
    });
}

Control joinedTemplates() {
    return grid({
        {label({"Label8", 0}, "Fichero de Cabecera"), text({"Text1", 0}, {.characters = 30}).grows()},
        {label({"Label8", 1}, "Fichero de Líneas"), text({"Text1", 1})},
    });
}

// Of the panels for elements and for joined templates one is visible at a time; showProperties
// switches them.
Control propertiesStage() {
    return column({
        note("LblInfo", Txt::NuevoFichero).bold(),
        panel("Elementos", elements()),
        panel("Combinado", joinedTemplates()).hidden(),
        systems(),
        check("ChkNTienda", "Incluir dígitos de tienda en el nombre de fichero"),
        row({space(), button("CmdAceptar", Txt::Aceptar), closeButton({"CmdCancelar", 1}, Txt::Cancelar)}),
    });
}

}  // namespace

// The second frame is hidden here and takes the place of the first in showProperties.
WindowTable exportConfTable() {
    return {.name = "FrmExportConf",
            .title = Txt::ConfiguracionExportacion,
            .body = column({frame("Frame1", Txt::Fichero, fileStage()),
                            frame("Frame2", Txt::Propiedades, propertiesStage()).hidden()})};
}

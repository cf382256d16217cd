/*
 * Shows a dialog whose loading upgrades the shop database and closes the window again. The upgrade
 * doesn't wait for a button or ask which option is chosen; the buttons only set Aceptado and
 * Cancelado.
 */
#include "database/window/frmcambiaformato.h"

#include "core/texts/textos.h"
#include "database/upgrade/formato.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmCambiaFormato",
        .title = Txt::TituloCambioFormatoBase,
        .body = column({
            label("Label3", Txt::CambioFormatoBase),
            list("Lista"),
            note("Label1", Txt::VersionBaseActual),
            option({"Optversion", 0}, "PLX 2.0.7 Euro"),
            option({"Optversion", 1}, Txt::VersionesAntiguas),
            row({text("Txteuro", {.text = "1"}).hidden(), text("TxtDecimal", {.text = "0"}).hidden()}),
            note("Label2"),
        }),
        .buttons = {button("CmdAceptar", Txt::Aceptar, {.standard = true}),
                    button("CmdCancelar", Txt::Cancelar, {.cancel = true})},
    };
}

}  // namespace

FrmCambiaFormato::FrmCambiaFormato() : Editor(table()) {
    // Customised hints with only the title leave the window without a close button.
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on(button("CmdAceptar"), [this] { Aceptado = true; });
    on(button("CmdCancelar"), [this] { Cancelado = true; });
}

void FrmCambiaFormato::load() {
    // It returns when the upgrade is over; an exception from it skips unload().
    CambiarFormatoBase();
    unload();
}

/*
 * Shows the current N.G.T. number in two boxes, of which just the second can be edited, and stores
 * what stands there when the button is pressed. Unloading emits cerrada for any reason, so a
 * listener cannot tell acceptance from a plain close.
 */
#include "auxiliary/windows/frmngt.h"

#include "auxiliary/start/estado.h"
#include "auxiliary/totals/ngt.h"
#include "core/texts/textos.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

using namespace notation;

constexpr int cifras = 6;

WindowTable table() {
    return {.name = "frmnGT",
            .title = "Itroduzca N.G.T",
            .body = grid({
                {label("Label1", "Último Impreso:", {.characters = 20}),
                 text("Text1", {.characters = 10}).disabled()},
                {label("Label2", "Propuesto:"),
                 text("Text2", {.characters = 10, .rules = EntryRules::digits(cifras)})},
            }),
            .buttons = {button("Command1", Txt::Aceptar, {.standard = true})}};
}

}  // namespace

frmnGT::frmnGT() : Editor(table()) {
    for (TextBox* caja : {&text("Text1"), &propuesto}) caja->setText(digits(Auxiliar.NumeroNgt, cifras));
    on(button("Command1"), [this] {
        // Stored before unload(), because that emits cerrada, on which FrmTotales rebuilds its
        // list.
        GuardarNumeroNgt(leadingWhole(propuesto.text()), cifras);
        unload();
    });
}

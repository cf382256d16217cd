/*
 * Asks for the order of the article listing and blocks until it is answered. The button only hides
 * the window, which is a local of PedirOrdenArticulos, so the choice can still be read afterwards.
 */
#include "auxiliary/windows/frmordenar.h"

#include "auxiliary/windows/mostrar.h"
#include "core/texts/textos.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

// The options are indexed by OrdenArticulos, which lets elegido() cast the chosen index straight
// back.
WindowTable table() {
    return {.name = "FrmOrdenar",
            .title = Txt::ListadosArticulos,
            .body = column(
                {note("Label1", Txt::PreguntaOrdenInforme, {.characters = 42, .lines = 2, .centred = true}),
                 option({"Option1", PorCodigo}, Txt::Por + " " + Txt::Codigo),
                 option({"Option1", PorPlu}, Txt::Por + " " + Txt::Plu),
                 option({"Option1", PorDescriptivo}, Txt::Por + " " + Txt::Descriptivo)}),
            .buttons = {button("Command1", Txt::Aceptar, {.standard = true}).bold()}};
}

}  // namespace

FrmOrdenar::FrmOrdenar() : Editor(table()) {
    // The main program waits for the answer: a click on its disabled window must not bury the question.
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowStaysOnTopHint);
    label("Label1").setBackgroundRole(QPalette::ToolTipBase);
    label("Label1").setAutoFillBackground(true);
    // Also the answer when the session ends before anybody chooses.
    opciones.choose(PorCodigo);
    on(button("Command1"), [this] { hide(); });
}

void FrmOrdenar::closeRequested(CloseReason motivo) {
    // Hiding ends the wait in showAndWait; any other request to close is dropped here.
    if (motivo == CloseReason::SessionEnd) hide();
}

OrdenArticulos PedirOrdenArticulos() {
    if (!HayUsuario()) return PorCodigo;
    FrmOrdenar pregunta;
    pregunta.showAndWait(nullptr);
    return pregunta.elegido();
}

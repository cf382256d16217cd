/*
 * Puts a small wait notice on screen before work that blocks the event loop. The notice does not
 * remove itself: whoever calls mostrar() has to unload it.
 */
#include "auxiliary/windows/frmsplash.h"

#include <QDeadlineTimer>
#include <QWindow>

#include "core/state/parametros.h"
#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

WindowTable table() {
    const char* aviso = Parametros.IdiomaActual == 0 ? "Generando Informe, por favor, espere..."
                                                     : "Generating Report, Please Wait...";
    return {
        .name = "FrmSplash",
        .width = 3825,
        .height = 2475,
        .body = places({note("Label1", aviso, {.wrap = true, .centred = true}).at(120, 120, 3585, 2235)}),
        .margins = false,
    };
}

}  // namespace

AvisoInforme::AvisoInforme() : Window(table()) {
    setWindowFlags(Qt::SplashScreen);
    setStyleSheet(
        "#FrmSplash, QLabel {background: #000040; color: #ffffc0; font: bold 13.5pt 'Liberation Sans "
        "Narrow'}");
    label("Label1").setAlignment(Qt::AlignCenter);
}

void AvisoInforme::mostrar() {
    // windowHandle() is null until the window is created natively, which show() does.
    show();
    // The copy of the rows that follows lets no events in.
    for (const QDeadlineTimer espera(200); !windowHandle()->isExposed() && !espera.hasExpired();)
        HacerEventos();
    // One more round, as the paint may still be queued when the window becomes exposed. The loop
    // above gives up after 200 ms, so a window that never gets exposed cannot hold up the listing.
    HacerEventos();
}

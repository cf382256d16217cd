#include "ui/exchange/areas.h"

#include "interchange/exchange/globaldat.h"
#include "platform/forms/application.h"
#include "ui/exchange/balglodat.h"

void ConectarIntercambio() {
    if (!Application::someoneIsThere()) return;
    PuertasIntercambio.MostrarVentana = [](const QString& title) { form<FrmBalGloDat>().begin(title); };
    PuertasIntercambio.dato = [](const QString& line) {
        if (isLoaded<FrmBalGloDat>()) form<FrmBalGloDat>().dato(line);
    };
    PuertasIntercambio.CerrarVentana = [] {
        if (isLoaded<FrmBalGloDat>()) form<FrmBalGloDat>().end();
    };
}

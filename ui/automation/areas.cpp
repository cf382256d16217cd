#include "ui/automation/areas.h"

#include "automation/jobs/puertas.h"
#include "core/window/principal.h"
#include "platform/forms/application.h"
#include "platform/forms/windowlist.h"
#include "ui/automation/proceso.h"

namespace {

bool Espera_Mostrar(const QString& nombre) {
    const QPointer<Window> ventana = windowNamed(nombre);
    if (!ventana) return false;
    ventana->showAndWait(VentanaPrincipal);
    if (ventana) ventana->unload();
    return true;
}

void mostrarProceso(const QString& texto) {
    if (!texto.isEmpty()) {
        form<Form1>().mostrar(texto);
    } else if (isLoaded<Form1>()) {
        form<Form1>().unload();
    }
}

}  // namespace

void ConectarAutomatizacion() {
    if (!Application::someoneIsThere()) return;
    PuertasTrabajo.MostrarProceso = mostrarProceso;
    PuertasTrabajo.EditarEn = Espera_Mostrar;
}

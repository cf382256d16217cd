#include "ui/automation/areas.h"

#include "automation/jobs/puertas.h"
#include "core/window/principal.h"
#include "platform/forms/application.h"
#include "ui/automation/proceso.h"
#include "ui/masterdata/iva/iva.h"

namespace {

template <class W>
Window& ventana() {
    return form<W>();
}

// The editors that a command can open by itself.
constexpr struct {
    const char* nombre;
    Window& (*ventana)();
} editores[] = {
    {"FrmIVA", ventana<FrmIVA>},
};

bool editarEn(const QString& nombre) {
    for (const auto& editor : editores) {
        if (nombre != QLatin1String(editor.nombre)) continue;
        editor.ventana().showAndWait(VentanaPrincipal);
        return true;
    }
    return false;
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
    PuertasTrabajo.EditarEn = editarEn;
}

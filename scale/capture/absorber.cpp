#include <functional>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "database/upgrade/nulos.h"
#include "scale/capture/capturas.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"

namespace {

struct Paso {
    int texto;  // that announces it; 0: belongs to the step before
    void (*captura)();
};

constexpr Paso pasos[] = {
    {67, CapturaFamilias},    {13, CapturaVendedores},     {214, CapturaIva},
    {1084, CapturaArticulos}, {0, CapturaTextosArticulos}, {1056, CapturaClientes},
};

}  // namespace

void AbsorberDatosBalanza() {
    Estado.DetenerComunicacion = false;
    Estado.ErrorComunicacion = 0;
    Monitor.PuedeSalir = false;
    Monitor.PuedeDetener = true;
    Monitor.Texto.clear();
    IniciarMonitor();
    Switch_mode();
    if (Estado.EstadoEnlace == 0) {
        for (const auto& [texto, captura] : pasos) {
            if (texto != 0) MostrarInfo(LeerTextoIdioma(texto) + " ...");
            if (Estado.ErrorComunicacion == 0 && !Estado.DetenerComunicacion) captura();
        }
        CorregirNulos();
    }
    CerrarConexionBalanza();
    Monitor.PuedeDetener = false;
    TerminarMonitor();
    Monitor.Texto = Estado.DetenerComunicacion ? "Comunicación suspendida por Usuario" : LeerTextoIdioma(445);
}

#include "core/texts/textos.h"
#include "database/upgrade/nulos.h"
#include "scale/capture/capturas.h"
#include "scale/link/comunicacion.h"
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
    const ComunicacionBalanza comunicacion;
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return;
    for (const auto& [texto, captura] : pasos) {
        if (texto != 0) MostrarInfo(LeerTextoIdioma(texto) + " ...");
        if (comunicacion.sigue()) captura();
    }
    CorregirNulosBaseMaestra();
}

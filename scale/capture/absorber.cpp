#include "core/texts/textos.h"
#include "database/upgrade/nulos.h"
#include "scale/capture/capturas.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"

namespace {

struct Paso {
    TextId texto;  // that announces it; none: belongs to the step before
    void (*captura)();
};

constexpr Paso pasos[] = {
    {{}, ComprobarArticulos},        {{}, CapturaMostradores},
    {Txt::Familia, CapturaFamilias}, {Txt::Vendedores, CapturaVendedores},
    {Txt::Iva, CapturaIva},          {Txt::RotuloArticulos, CapturaArticulos},
    {{}, CapturaTextosArticulos},    {Txt::Clientes, CapturaClientes},
};

}  // namespace

void AbsorberDatosBalanza() {
    const ComunicacionBalanza comunicacion;
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return;
    for (const auto& [texto, captura] : pasos) {
        if (texto) MostrarInfo(LeerTextoIdioma(texto) + " ...");
        if (comunicacion.sigue()) captura();
    }
    CorregirNulos();
}

#include "core/shop/tienda.h"
#include "core/texts/textos.h"
#include "database/master/repetidos.h"
#include "database/upgrade/nulos.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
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

// The shop may have rows and texts that this scale lacks. A take-over that was broken off marks nothing: the
// automatic cycle would send the shop's old prices over those that were still to be read.
void reenviar(const Database& shop) {
    storeTogether(shop, [](const Database& tienda) {
        for (const auto& [tabla, marca] :
             {std::pair{"articulo", "tran_plu"}, {"cliente", "tran_cli"}, {"vendedor", "tran_vend"}})
            tienda.execute(u"update %1 set %2=? where %2=? and borrado=0"_qs.arg(tabla, marca),
                           {PorEnviar, Enviado});
    });
}

}  // namespace

void AbsorberDatosBalanza() {
    const ComunicacionBalanza comunicacion;
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return;
    const Repetidos antes(Tienda());
    for (const auto& [texto, captura] : pasos) {
        if (texto) MostrarInfo(LeerTextoIdioma(texto) + " ...");
        if (comunicacion.sigue()) captura();
    }
    if (comunicacion.sigue()) ejecutarPaso("AbsorberDatosBalanza", reenviar);
    CorregirNulos();
    if (!comunicacion.sigue()) return;
    for (const QString& repetido : antes.nuevos(Tienda())) {
        MostrarYAnotar(repetido);
        AvisarFallo(repetido);
    }
}

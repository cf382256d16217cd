#include "automation/endofday/diapasado.h"

#include "automation/endofday/findedia.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "interchange/systems/olmera.h"
#include "interchange/systems/tiquetsrx.h"
#include "interchange/tickets/vuna.h"
#include "interchange/totals/conversores.h"
#include "interchange/totals/totales.h"
#include "platform/files/paths.h"

namespace {

bool esDeOlmera() { return hasMarker("olmera.txt"); }

}  // namespace

bool ExportaRx() { return Marcas.EnlaceCorvane || Marcas.EnlaceDervaline; }

std::optional<Message> RepetirDiaDesdeFichero(QDate dia) {
    const SistemaOcupado ocupado;
    std::optional<Message> fallo;
    if (esDeOlmera()) {
        fallo = ExportarVentasOlmera(dia);
    } else if (!RecuperarTotalesDat(dia)) {
        return Message{LeerTextoIdioma(Txt::FaltaFicheroTotales), Icon::None};
    }
    if (!HayConversor()) return fallo;
    const Conversion conversion = EjecutarConversores();
    if (fallo) return fallo;
    if (!conversion.hayZlt100) return Message{LeerTextoIdioma(Txt::ConversionSinFichero), Icon::None};
    return AvisoDeFallidos(conversion.fallidos);
}

std::optional<Message> RepetirDiaDesdeBase(QDate dia) {
    const SistemaOcupado ocupado;
    if (esDeOlmera()) {
        return ExportarVentasOlmera(dia);
    } else if (Marcas.ExportaVuna) {
        const Exportacion hecha = ExportarFichero_VUNA("vuna.txt", dia, true);
        return hecha.fallo || hecha.entera() ? hecha.fallo : AvisoDeFallidos({"vuna.txt (logtessel.txt)"});
    } else if (ExportaRx()) {
        if (!ExportarTiquetsRx(true, dia)) return AvisoDeFallidos({"RX / BL"});
    } else {
        return AvisoDeFallidos(EscribirTotalesDat(false, dia, {}).fallidos);
    }
    return {};
}

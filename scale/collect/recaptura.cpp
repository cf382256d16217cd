/*
 * Empties the mark of the scale's tickets in a range of days, so that a later collection reads
 * them again; it collects nothing itself. Each outcome passes through `anotar`, which logs its
 * text and hands it back.
 */
#include "scale/collect/recaptura.h"

#include <algorithm>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/text/regional.h"
#include "scale/link/conexion.h"

namespace {

Recaptura anotar(Recaptura resultado, const QString& causa = {}) {
    EscribirLog(TextoRecaptura(resultado) + causa);
    return resultado;
}

}  // namespace

QString TextoRecaptura(Recaptura resultado) {
    constexpr const char* textos[] = {"Tiques marcados en balanza. Reciba tiques...", "Fechas erroneas...",
                                      "No hay conexión con Balanza...",
                                      "No ha sido posible el marcado de tiques para su recepción..."};
    // Indexed by the value of the enum: the texts must keep the order of Recaptura.
    return textos[int(resultado)];
}

Recaptura MarcarRecapturaBalanza(const QString& unDia, const QString& otroDia) {
    const auto uno = regional().readDate(unDia), otro = regional().readDate(otroDia);
    if (!uno || !otro) return anotar(Recaptura::FechasErroneas);
    EscribirLog("Atención se van a marcar en Balanza los Tiques para ser capturados de nuevo...");
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return anotar(Recaptura::SinConexion);
    try {
        // The first ten characters are compared as text, which works because ISO dates sort like
        // days. Both ends count: the 5th and the 1st of a month, given in that order, cover the
        // 1st to the 5th.
        MarcarTiques([&](const QString& marcar) {
            ConexionBalanza.execute(
                marcar + "'' where substr(dattim,1,10)>=? and substr(dattim,1,10)<=?",
                {std::min(*uno, *otro).toString(Qt::ISODate), std::max(*uno, *otro).toString(Qt::ISODate)});
        });
    } catch (const ServerError& error) {
        return anotar(Recaptura::Fallida, ' ' + error.description);
    }
    return anotar(Recaptura::Marcada);
}

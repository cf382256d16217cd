#include "scale/collect/recaptura.h"

#include <algorithm>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/text/regional.h"
#include "scale/link/conexion.h"

bool MarcarRecapturaBalanza(const QString& unDia, const QString& otroDia) {
    const auto uno = regional().readDate(unDia), otro = regional().readDate(otroDia);
    if (!uno || !otro) {
        EscribirLog("Fechas erroneas...");
        return false;
    }
    EscribirLog("Atención se van a marcar en Balanza los Tiques para ser capturados de nuevo...");
    Switch_mode();
    if (Estado.EstadoEnlace != 0) {
        EscribirLog("No hay conexión con Balanza...");
        return false;
    }
    try {
        ConexionBalanza.execute(
            "update mbd.htickets set captured='' where substr(dattim,1,10)>=? and substr(dattim,1,10)<=?",
            {std::min(*uno, *otro).toString(Qt::ISODate), std::max(*uno, *otro).toString(Qt::ISODate)});
    } catch (const ServerError& error) {
        EscribirLog("No ha sido posible el marcado de tiques para su recepción... " + error.description);
        return false;
    }
    EscribirLog("Tiques marcados en balanza. Reciba tiques...");
    return true;
}

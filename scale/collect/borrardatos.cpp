/*
 * Empties tables on the scale at the user's command, all by way of vaciar, which goes on to the
 * next table when one fails. Each of the two menu commands does its work in a function that
 * returns messages, and shows them when that function has ended and its guard objects are gone.
 * The articles go only after LeeTickets has run without an error and without tickets left behind.
 */
#include "core/log/log.h"
#include "platform/doors/doors.h"
#include "scale/collect/borrado.h"
#include "scale/collect/leetickets.h"
#include "scale/collect/vaciado.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"
#include "scale/link/motivo.h"
#include "scale/link/sistemassorbel.h"
#include "scale/send/enviar.h"

namespace {

// All that can be emptied is; False when something could not.
bool vaciar(std::initializer_list<TablaBorrable> tablas) {
    bool hecho = true;
    for (const TablaBorrable& tabla : tablas) {
        try {
            VaciarTabla(tabla);
        } catch (const ServerError& error) {
            EscribirLog(u"mbd.%1 --> Err:%2 Desc.:%3"_qs.arg(QLatin1String(tabla.tabla))
                            .arg(error.number)
                            .arg(error.description));
            AvisarFallo(Motivo(error));
            hecho = false;
        }
    }
    return hecho;
}

bool enlazada() {
    // Switch_mode sets up the link and its outcome is read from EstadoEnlace, where 0 means
    // connected.
    Switch_mode();
    return Estado.EstadoEnlace == 0;
}

// These give what the user is told afterwards: a message box may stay open all night, and must hold no work.
QList<Message> borrarArticulos() {
    const SistemaOcupado ocupado;
    if (!enlazada()) return {};
    const ComunicacionBalanza comunicacion;
    LeeTickets();
    // The empty list makes the caller show nothing; at this point no article has been touched.
    if (Estado.ErrorComunicacion == 1 || Monitor.QuedanTiques) return {};
    // Runs before the first delete, so it has been done even if a table fails halfway.
    OlvidarEnviado();
    QList<Message> avisos;
    // The message needs all four tables to be emptied: if pricerules fails, items is still emptied
    // but nothing is announced. The item with code 0 stays.
    if (vaciar({{"preselections"}, {"priceparts"}, {"pricerules"}, {"items", "code<>0"}}))
        avisos.append({"ARTICULOS BORRADOS.", Icon::Warning});
    // Tried even when the articles above failed, with a message of its own.
    if (vaciar({{"counterfamilies"}, {"families"}})) avisos.append({"Familias Borradas."});
    EscribirLog("BORRAR ARTICULOS...");
    if (!Monitor.Error) MostrarMonitor(false);
    return avisos;
}

QList<Message> borrarTeclas() {
    const SistemaOcupado ocupado;
    if (!enlazada()) return {};
    QList<Message> avisos;
    if (vaciar({{"itemkeys"}})) avisos.append({"TECLAS BORRADAS.", Icon::Warning});
    EscribirLog("BORRAR TECLAS...");
    return avisos;
}

}  // namespace

void BorrarArticulosBalanza() {
    if (!askYesNo("EL BORRADO DE ARTÍCULOS CONLLEVA LA CAPTURA DE TOTALES, ¿DESEA CONTINUAR?")) return;
    for (const Message& aviso : borrarArticulos()) showMessage(aviso);
}

void BorrarTeclasBalanza() {
    for (const Message& aviso : borrarTeclas()) showMessage(aviso);
}

bool BorrarDatosServidor() {
    OlvidarEnviado();
    // The conditions keep what belongs to the scale: seller 7999 goes and 8000 stays, with their
    // keys, as do the item and the customer with code 0.
    const bool hecho = vaciar({{"itemkeys"},
                               {"items", "code<>0"},
                               {"counterfamilies"},
                               {"families"},
                               {"vendorkeys", "vendor<8000"},
                               {"vendors", "code<8000"},
                               {"barcode"},
                               {"customers", "code<>0"},
                               {"nutritionalinfo"}});
    if (!hecho) Balanza_ComError();
    return hecho;
}

void KILLSRV() {
    // An error or a stop left from earlier work is cleared, or the loop below would end before its
    // first system.
    Estado.ErrorComunicacion = 0;
    Estado.DetenerComunicacion = false;
    Monitor.PuedeSalir = Monitor.PuedeDetener = true;
    EscribirLog("función KILLSRV...");
    LeerSistemas();
    for (int sistema = 0; sistema < SistemasSorbel.size() && !Estado.DetenerComunicacion; ++sistema) {
        // The mode is 700 plus the position in the list: 700 for the first system, 701 for the
        // second.
        Switch_mode(700 + sistema);
        if (Estado.EstadoEnlace == 0) BorrarDatosServidor();
        // Closed even when the link failed, so that the next system starts with a connection of
        // its own.
        CerrarConexionBalanza();
    }
    Estado.DetenerComunicacion = false;
    TerminarMonitor();
    Monitor.PuedeDetener = false;
}

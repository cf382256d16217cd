/*
 * Moves tickets from the scale's database into the shop's, a group at a time. `guardar` stores a
 * group in one shop transaction, and only after its commit does `recoger` mark the ids on the
 * scale. A break in between leaves tickets unmarked; they are read again later, and GuardarTique
 * changes nothing for those that the shop has. LeeTickets keeps out nested calls and ends errors
 * here, so a caller learns of them through Estado and not by an exception.
 */
#include "scale/collect/leetickets.h"

#include <QScopedValueRollback>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"
#include "scale/collect/encurso.h"
#include "scale/collect/lectura.h"
#include "scale/collect/totales.h"
#include "scale/link/comunicacion.h"
#include "scale/link/conexion.h"
#include "scale/link/enlace.h"
#include "scale/link/monitor.h"

namespace {

// Nothing more can be stored; otherwise the ticket itself is at fault.
bool fallaLaTienda(const DatabaseError& error) {
    return error.isOneOf({DatabaseError::DiskFull, DatabaseError::ReadOnly, DatabaseError::RowLocked,
                          DatabaseError::InUse, DatabaseError::Damaged, DatabaseError::NotFound});
}

void anotarError(int numero, const QString& descripcion) {
    EscribirLog(u"Error en LeeTickets --> Err:%1 Desc.:%2"_qs.arg(numero).arg(descripcion));
}

// The tickets that may be marked on the scale now. `faltan`: one of the others should have been stored.
QList<qint64> guardar(const Database& tienda, const std::vector<RegTique>& grupo, TiquesEnCurso& enCurso,
                      bool& faltan) {
    QList<qint64> guardados;
    MesesArchivados archivo;
    storeTogether(tienda, [&](const Database&) {
        // Lives inside the transaction and is written as its last step, so tickets and their
        // totals are committed together or not at all.
        TotalesPendientes totales(tienda);
        for (const RegTique& tique : grupo) {
            try {
                if (!tique.esSemilla()) ComprobarTique(tique);
                // Neither stored nor marked, and not counted as a failure: it stays for a later
                // call.
                if (enCurso.incluye(tique)) continue;
                if (!tique.esSemilla()) GuardarTique(tienda, tique, archivo, totales);
                // Also reached by a seed, which is not stored, and by a ticket that the shop has
                // already. Without the mark both would be read again on each call.
                guardados += tique.id;
            } catch (const DatabaseError& error) {
                // Leaves the transaction, so nothing of the group is marked. Other errors cost
                // only their own ticket.
                if (fallaLaTienda(error)) throw;
                anotarError(error.number, tique.nombre() + ": " + error.description);
                faltan = true;
            }
        }
        totales.guardar();
    });
    return guardados;
}

void mostrar(const std::vector<RegTique>& grupo, const QList<qint64>& guardados) {
    const QString tiquet = LeerTextoIdioma(Txt::Tiquet), fecha = LeerTextoIdioma(Txt::Fecha),
                  importe = LeerTextoIdioma(Txt::Importe);
    // Keeps only the last old ticket, so a group gives at most one warning.
    const RegTique* antiguo = nullptr;
    for (const RegTique& tique : grupo) {
        // Steps for tickets that were held back too, as the bar was set to the size of the group.
        AvanzarBarraMonitor();
        if (!guardados.contains(tique.id)) continue;
        if (tique.fecha.isValid() && tique.fecha.year() < 2010) antiguo = &tique;
        MostrarDato(u"%1: %2  %3: %4  %5: %6"_qs.arg(tiquet)
                        .arg(tique.nume)
                        .arg(fecha, regional().dateTime(tique.fecha, tique.hora), importe,
                             withDecimals(tique.importe, 2)));
    }
    // After a power cut the clock of a scale may begin at 2000 again.
    if (antiguo)
        MostrarYAnotar(LeerTextoIdioma(Txt::RelojDeBalanza)
                           .arg(antiguo->balanza)
                           .arg(antiguo->fecha.toString(u"dd/MM/yyyy")));
    Balanza_ComOK();
}

// A 0 alone doesn't mean success: without a connection it is 0 as well, with ErrorComunicacion at
// 1.
int recoger() {
    Switch_mode();
    if (Estado.EstadoEnlace != 0) {
        CerrarConexionBalanza();
        Estado.ErrorComunicacion = 1;
        return 0;
    }
    if (!ComunicacionBalanza::sigue()) {
        Estado.ErrorComunicacion = 1;  // a new connection clears it, and callers would go on to the erase
        return 0;
    }
    MostrarInfo(LeerTextoIdioma(Txt::RecibirTiquets) + " ...");
    const Database tienda = AbrirBaseDatos();
    bool faltan = false;
    TiquesEnCurso enCurso;
    qint64 ultimo = 0;  // a ticket that can't be stored is met once in a call
    while (ComunicacionBalanza::sigue()) {
        enCurso.leyendo();
        const std::vector<RegTique> grupo = LeerGrupo(Recogido::No, ultimo);
        if (grupo.empty()) break;
        // Moves past tickets that stay unmarked, or the loop would never see an empty group. It
        // relies on rising ids. With 1200 tickets waiting, the reads give 500, 500, 200 and none.
        ultimo = grupo.back().id;
        IniciarBarraMonitor(double(grupo.size()));
        const QList<qint64> guardados = guardar(tienda, grupo, enCurso, faltan);
        MarcarTiques([&](const QString& marcar) { EjecutarIds(marcar + "'*' where id", guardados); });
        mostrar(grupo, guardados);
        HacerEventos();
    }
    Monitor.QuedanTiques = false;
    if (faltan) AvisarTiquesRetenidos(LeerTextoIdioma(Txt::TiquetsSinGuardar));
    // The loop ends on an empty group or on a stop; this tells them apart.
    if (!ComunicacionBalanza::sigue()) Estado.ErrorComunicacion = 1;
    return enCurso.terminar();
}

}  // namespace

int LeeTickets() {
    static bool recogiendo = false;
    if (recogiendo) {  // a timer has fired inside the events of a running one
        EscribirLog("LeeTickets: ya hay una recogida en curso");
        return 0;
    }
    // Resets the flag on each way out, exceptions included.
    const QScopedValueRollback unaSola(recogiendo, true);
    try {
        return recoger();
    } catch (const ServerError& error) {
        // An error of the scale's side drops its connection; one of the shop, below, doesn't close
        // it here.
        anotarError(error.number, error.description);
        Balanza_ComError(0);
        CerrarConexionBalanza();
    } catch (const DatabaseError& error) {
        anotarError(error.number, error.description);
        AvisarFallo(errorText(error));
    }
    return 0;
}

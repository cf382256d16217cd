/*
 * Each job here takes an Encargo and answers through it. Most of them put a text or a three-digit
 * code in `respuesta`, while the export of headers lowers `resultado` instead. The deletion of a
 * section leaves both as they were. The send of changes stands apart: it takes no Encargo, reads
 * its outcome from the shared Estado, and may end the program.
 */
#include "automation/jobs/peticiones.h"

#include "admin/backup/copias.h"
#include "admin/users/permisos.h"
#include "automation/jobs/servicios.h"
#include "automation/jobs/trabajo.h"
#include "core/handoff/auxiliar.h"
#include "core/log/intentar.h"
#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "database/master/datosseccion.h"
#include "interchange/templates/exportar.h"
#include "interchange/totals/totales.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"
#include "scale/link/monitor.h"

namespace {

// By their numbers from 1, each with the right of the window that offers it.
constexpr struct {
    const char* orden;
    int permiso;
    bool conMostrador = false;
} listados[] = {
    {"rpmostrador", DerechoFamilias},        {"rpequipos", DerechoFamilias},
    {"rpvendor", DerechoVendedores},         {"rpart", DerechoVerArticulos},
    {"rpartsec", DerechoVerArticulos, true}, {"rpcprecios", DerechoTotales},
};

}  // namespace

void borrarSeccion(Encargo& encargo) {
    // A parameter that isn't a number deletes nothing. A fraction rounds half to even, so 2.5
    // means section 2.
    if (const auto seccion = regionalNumber(encargo.parametro))
        BorrarDatosSeccion(int(roundHalfEven(*seccion)), {IniciarMonitor, enviarCambios});
}

void decirCarpetaCopias(Encargo& encargo) { encargo.respuesta += Parametros.RutaBackup; }

void hacerCopia(Encargo& encargo) {
    constexpr const char* respuestas[] = {"000", "006", "007", "008"};
    // The reply is picked by position, so the table must keep the order of the values that
    // Realizar_Backup returns. Without a backup folder no copy is tried.
    encargo.respuesta = respuestas[Parametros.RutaBackup.isEmpty() ? SinCarpeta : Realizar_Backup(false)];
}

void escribirTotales(Encargo& encargo) {
    constexpr bool mesPrimero = true;  // so write those that ask for it
    // An empty parameter gives a null date, which still counts as a value and passes the check
    // below. Only an unreadable text leaves `dia` empty.
    const auto dia =
        encargo.parametro.trimmed().isEmpty() ? QDate() : regional().readDate(encargo.parametro, mesPrimero);
    // Set beforehand, so that an unreadable date or an incomplete write leaves this reply
    // standing.
    encargo.respuesta = "009";
    if (!dia) return EscribirLog("No es una fecha: " + encargo.parametro);
    IntentarConFicheros([&] {
        if (EscribirTotalesDat(false, *dia, {}).fallidos.isEmpty()) encargo.respuesta = "000";
    });
}

void listar(Encargo& encargo) {
    const QString& texto = encargo.parametro;
    // One digit after the zero chooses the listing: "02" gives place 1, `rpequipos`. "00", a
    // letter or a missing zero give -1. "05" needs its counter too, as in "05123", five characters
    // in all.
    const qsizetype lugar = texto.startsWith(u'0') ? texto.mid(1, 1).toInt() - 1 : -1;
    if (lugar < 0 || lugar >= std::ssize(listados) || (listados[lugar].conMostrador && texto.size() != 5)) {
        encargo.respuesta = "001";
        return;
    }
    const auto [orden, permiso, conMostrador] = listados[lugar];
    const QString mostrador = conMostrador ? plainNumber(leadingNumber(texto.mid(2))) : QString();
    const EsperaAlUsuario espera;
    if (!Permitido(permiso) || !EjecutarAuxiliar(orden, mostrador)) encargo.respuesta = "002";
}

void exportarCabeceras(Encargo& encargo) {
    const WaitNotice aviso("Exportando:cabcsv.csv", Rutas.RutaBaseDatos);
    HacerEventos();
    const Exportacion hecha = ExportarFichero("cabcsv.csv");
    // A whole export leaves the result alone; a partial one without `fallo` only lowers it to
    // ConReparos.
    if (!hecha.entera())
        encargo.resultado = hecha.fallo ? ResultadoTrabajo::Fallido : ResultadoTrabajo::ConReparos;
}

void enviarCambiosPedidos() {
    const bool cadena = hasMarker("olmera.txt");
    for (int intentos = cadena ? 5 : 1; intentos > 0; --intentos) {
        enviarCambios();
        if (Estado.ErrorComunicacion == 0 || Estado.DetenerComunicacion) break;
    }
    // In other cases the function returns, and the caller finds the outcome in
    // Estado.ErrorComunicacion.
    if (cadena || (Estado.ModoMultitienda && Estado.CodigoAccion == u"02"))
        TerminarTrabajo(Estado.ErrorComunicacion == 0 ? ResultadoTrabajo::Hecho : ResultadoTrabajo::Fallido);
}

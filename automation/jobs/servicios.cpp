/*
 * These steps send data to the scales, empty a scale, and bring files into the shop. The sends
 * report through Estado, `vaciarBalanza` by its return value, and the imports through the Encargo.
 * An import can lower the result of its job but never raises it, so several imports may follow one
 * another in the same job and the worst outcome remains.
 */
#include "automation/jobs/servicios.h"

#include <QScopeGuard>

#include "automation/commands/definiciones.h"
#include "core/log/log.h"
#include "core/shop/pendientes.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/exchange/globaldat.h"
#include "interchange/host/anfitrion.h"
#include "interchange/host/lista.h"
#include "platform/files/paths.h"
#include "scale/files/imagenes.h"
#include "scale/link/conexion.h"
#include "scale/link/transferencias.h"
#include "scale/send/enviar.h"

void enviarCambios() {
    EscribirLog("mnuEnvio_modificaciones_Clik()");
    EnviarDatosBalanza(true, 0, EnvioTodo);
}

void enviarBaseMaestra() { EnviarDatosBalanza(false, 0, EnvioTodo); }

bool vaciarBalanza() {
    Switch_mode();
    if (Estado.EstadoEnlace != 0) return true;  // the send will tell
    // Set once the link is known to be up. It stands outside the try, so the connection closes
    // after success and after a logged failure alike.
    const auto cerrar = qScopeGuard(CerrarConexionBalanza);
    try {
        OlvidarEnviado();
        ConexionBalanza.execute("delete from mbd.items where code>0");
        MarcarTiques([](const QString& marcar) { ConexionBalanza.execute(marcar + "''"); });
        const QString nombre = LeerNombreServidor();
        // A server name may carry more after a colon: "host:3306" gives "host". Without a name the
        // current address of the scale serves.
        BorrarImagenes(nombre.isEmpty() ? Parametros.IpBalanzaActual : nombre.section(u':', 0, 0));
        Estado.BorrarAntesDeSubir = true;
        // The flag must hold for this one sending of pictures. The guard takes it back even if
        // EnviarImagenes throws.
        const auto restaurar = qScopeGuard([] { Estado.BorrarAntesDeSubir = false; });
        EnviarImagenes();
        return true;
    } catch (const std::exception& error) {
        EscribirLog("machaca.bat: " + QString::fromUtf8(error.what()));
        return false;
    }
}

void importarGlobal(Encargo& encargo) {
    const ResultadoGlobalDat resultado = ImportarGlobalDat();
    if (resultado == ResultadoGlobalDat::Hecho) return;
    const bool tomado = resultado == ResultadoGlobalDat::ConRechazos;
    encargo.resultado = tomado ? ResultadoTrabajo::ConReparos : ResultadoTrabajo::Fallido;
    if (resultado != ResultadoGlobalDat::SinFichero) return;
    EscribirLog("No existe:" + besideProgram("global.dat"));
    // TerminarTrabajo keeps a failed command among the pending ones, so a missing file, which
    // counts as failed, has to be taken off here.
    QuitarPendiente(LineaDelPrograma());
}

static void anotarBalance(Encargo& encargo, BalanceImport balance) {
    // Relies on the order of BalanceImport: values up to Hecho change nothing. Of those above,
    // Fallido fails the job and the others give ConReparos.
    if (balance <= BalanceImport::Hecho || encargo.resultado == ResultadoTrabajo::Fallido) return;
    encargo.resultado =
        balance == BalanceImport::Fallido ? ResultadoTrabajo::Fallido : ResultadoTrabajo::ConReparos;
}

void importarFichero(Encargo& encargo, const QString& fichero, const QString& copiaDe) {
    const BalanceImport balance = BalanceDe(Importar_Background(fichero, {}, {.CopiaDe = copiaDe}));
    const bool falta = balance == BalanceImport::SinFicheros && encargo.deComando;
    // Counted as ConRechazos, the missing file ends as ConReparos and not as a failure. In a job
    // that no command asked for, SinFicheros is passed on as it is.
    anotarBalance(encargo, falta ? BalanceImport::ConRechazos : balance);
}

void importarFicheros(Encargo& encargo) {
    const ResultadoLista lista = RealizarImportacion(encargo.parametro);
    encargo.exitoImport = lista.Exito;
    if (lista.Balance == BalanceImport::SinFicheros) EscribirLog("No hay ningún fichero que importar");
    anotarBalance(encargo, lista.Balance);
}

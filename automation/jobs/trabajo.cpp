/*
 * Runs the job of the command line from its search to the end of the program. A switch is looked
 * for first, then a defined command; either runs through `ejecutar`, which enters the account,
 * calls RealizarTrabajo and turns refusals and exceptions into a result. While a job with a marker
 * runs, Areas.TrabajoInterrumpido holds a handler that leaves the failure marker; it is taken away
 * before the true marker is written. TerminarTrabajo then logs the result and makes it the exit
 * status. The remaining functions serve starts that never reach their job.
 */
#include "automation/jobs/trabajo.h"

#include "admin/users/cuentas.h"
#include "admin/users/permisos.h"
#include "admin/users/usuarios.h"
#include "automation/commands/definiciones.h"
#include "automation/jobs/despacho.h"
#include "automation/jobs/puertas.h"
#include "automation/jobs/servicios.h"
#include "automation/shops/eleccion.h"
#include "automation/shops/grupo.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/shop/grupos.h"
#include "core/shop/pendientes.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/cycle.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/failure.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"
#include "scale/link/monitor.h"

namespace {

// Nobody sits in front of a job, so it has an account of its own.
bool entrar() {
    if (!Parametros.UsuariosActivos) {
        UsuarioActual.Nombre = Administrador;
        return true;
    }
    UsuarioActual = CuentaComandos();
    if (CargarUsuario(UsuarioActual, false)) return true;
    EscribirLog(LeerTextoIdioma(Txt::AccesoDenegado) + " : LOGIN = " + UsuarioActual.Nombre);
    return false;
}

// False when the step says so or throws. Only a command ends the program: a request is owed its reply, and
// the shop's cycle goes on after it.
bool protegido(const Encargo& encargo, const std::function<bool()>& paso) {
    try {
        return paso();
    } catch (const std::exception& error) {
        const auto* fatal = dynamic_cast<const FatalError*>(&error);
        if (fatal && encargo.deComando) TerminarPorError(*fatal);
        EscribirLog("Error: " + QString::fromUtf8(error.what()));
        return false;
    }
}

// True unless the job failed.
bool ejecutar(const Trabajo& trabajo, Encargo& encargo) {
    // Cleared first, so that a 1 found afterwards comes from this job. It fails the job even if
    // the job itself reported nothing.
    Estado.ErrorComunicacion = 0;
    const bool corrio = protegido(encargo, entrar) && RealizarTrabajo(trabajo, encargo);
    if (!corrio || Estado.ErrorComunicacion == 1) encargo.resultado = ResultadoTrabajo::Fallido;
    return encargo.resultado != ResultadoTrabajo::Fallido;
}

[[noreturn]] void ejecutarInterruptor(const Interruptor& interruptor, Encargo& encargo) {
    // It may have come before the start has read them.
    LeerParametros();
    const bool deEnvio = interruptor.trabajo.marca == MarcaTrabajo::Envio;
    // Set before the job starts, so that an interruption still leaves a marker for whoever waits.
    // Once the job is over it must go, or it could put a failure over the true outcome.
    if (deEnvio) Areas.TrabajoInterrumpido = [] { DejarMarcaTrabajo(true, false); };
    const bool correcto = ejecutar(interruptor.trabajo, encargo);
    Areas.TrabajoInterrumpido = doesNothing;
    if (deEnvio) DejarMarcaTrabajo(true, correcto);
    TerminarTrabajo(encargo.resultado);
}

// "/01TOTDAT205/03/21" is the command "/01TOTDAT2" for the fifth of March.
QString sinFecha(const QString& linea) {
    constexpr int largoComando = 10;
    // The name begins at the fourth character, after the slash and two digits, and is compared
    // without regard to case. A line of ten characters or fewer comes back unchanged, which
    // callers take as having no date.
    return cut(linea, 4, 6).toUpper() == "TOTDAT" ? linea.left(largoComando) : linea;
}

void apartarFecha(Encargo& encargo) {
    const QString linea = encargo.linea, comando = sinFecha(linea);
    if (comando == linea) return;
    // Ten characters leave room for a year of four digits: "05/03/21" and "05/03/2021" both fit.
    const auto fecha = regional().readDate(linea.mid(comando.size(), 10));
    if (!fecha) {
        EscribirLog("TOTDAT: fecha errónea: " + linea);
        TerminarTrabajo(ResultadoTrabajo::Fallido);
    }
    encargo.fecha = *fecha;
    // The definitions know the command without its date, so the search that follows needs the
    // shortened line.
    encargo.linea = comando;
}

void ejecutarAccion(const Trabajo& accion, Encargo& encargo) {
    Estado.ComandoEnCurso = true;
    Areas.TrabajoInterrumpido = [marca = accion.marca] { DejarResultado(marca, false); };
    const bool correcto = ejecutar(accion, encargo);
    Areas.TrabajoInterrumpido = doesNothing;
    DejarResultado(accion.marca, correcto);
    Estado.ComandoEnCurso = false;
}

// Null: there is no such command.
const Trabajo* trabajoDe(const QString& linea) {
    // The same order as in ProcesarLineaComandos, so that both find the same job for a line.
    if (const Interruptor* interruptor = BuscarInterruptor(linea)) return &interruptor->trabajo;
    const auto definicion = BuscarComando(sinFecha(linea), ComandosLegibles());
    return definicion ? BuscarAccion(definicion->accion()) : nullptr;
}

// The other shops of the group get what this one has got.
void copiarAlGrupo(Encargo& encargo) {
    if (!hasMarker("shoptras.txt") || !hasMarker("olmera.txt")) return;
    const ResultadoTrabajo copia = TransferShop(Estado.NumeroTienda, ResultadoTrabajo::Hecho);
    // The copy may lower the result but not improve it: a failed job stays failed, and a copy that
    // went well doesn't hide reservations.
    if (copia != ResultadoTrabajo::Hecho && encargo.resultado != ResultadoTrabajo::Fallido)
        encargo.resultado = copia;
}

}  // namespace

bool RealizarTrabajo(const Trabajo& trabajo, Encargo& encargo) {
    const bool corrio = protegido(encargo, [&] {
        // Both rights are needed. A refusal throws nothing, but becomes a failure below just as an
        // exception does.
        if (!Permitido(trabajo.permisos.uno) || !Permitido(trabajo.permisos.otro)) return false;
        if (trabajo.conTienda && Rutas.RutaBaseDatos.isEmpty())
            throw Failure("el trabajo necesita una tienda y no se ha indicado ninguna");
        trabajo.hacer(encargo);
        return true;
    });
    if (!corrio) encargo.resultado = ResultadoTrabajo::Fallido;
    return corrio;
}

void TerminarTrabajo(ResultadoTrabajo resultado) {
    // Tickets left on the scale turn a finished job into one with reservations, so the exit status
    // tells of them too.
    if (resultado == ResultadoTrabajo::Hecho && Monitor.QuedanTiques)
        resultado = ResultadoTrabajo::ConReparos;
    Areas.TrabajoInterrumpido = doesNothing;
    // In the order of ResultadoTrabajo, whose number is the index here and the exit status below.
    constexpr const char* palabras[] = {"hecho", "fallido", "hecho, con reparos"};
    const QString linea = LineaDelPrograma();
    // DejarComandoSinHacer notes commands without their date, so they must be removed under that
    // same text. A failed one stays pending.
    if (resultado != ResultadoTrabajo::Fallido) QuitarPendiente(sinFecha(linea));
    EscribirLog((linea.isEmpty() ? QString("Acción " + Estado.CodigoAccion) : linea) + ": " +
                palabras[int(resultado)]);
    PuertasTrabajo.MostrarProceso({});
    FinalizarPrograma(false, int(resultado));
}

void DejarFalloDeArranque() {
    const QString linea = LineaDelPrograma();
    if (linea.isEmpty()) return DejarFalloDeOrden();
    // An unknown command leaves no marker, since the marker to write is known from the job alone.
    if (const Trabajo* trabajo = trabajoDe(linea)) DejarResultado(trabajo->marca, false);
}

void DejarComandoSinHacer() {
    constexpr int unaHora = 3600;
    const QString linea = LineaDelPrograma(), comando = sinFecha(linea);
    const Trabajo* trabajo = trabajoDe(linea);
    if (!trabajo || trabajo->clase == ClaseTrabajo::Otra) return;
    if (HayLanzadorTiendas()) {
        const auto tienda = TiendaPedida();
        // Where the launcher is in use, a command whose shop can't be told leaves no word.
        if (!tienda) return;
        Estado.ModoMultitienda = true;
        Estado.NumeroTienda = *tienda;
    }
    // Where an import comes every few minutes, the next one makes up for it as soon as the window is closed.
    const bool importa = trabajo->clase == ClaseTrabajo::Importacion;
    const QDateTime ahora = QDateTime::currentDateTime();
    // An import refused at 10:00 is noted from 11:00 on and has no repair. The other commands
    // count at once and are repaired by the end of day.
    AnotarPendiente({.que = comando,
                     .motivo = QString::number(Txt::ComandosSinHacer.number),
                     .texto = comando.toUpper() + ahora.toString(u" (dd/MM/yyyy HH:mm)"),
                     .repara = importa ? Repara::Ninguno : Repara::FinDeDia,
                     .desde = importa ? ahora.addSecs(unaHora) : ahora});
}

void ProcesarLineaComandos() {
    Encargo encargo{.linea = LineaDelPrograma()};
    if (!encargo.linea.isEmpty()) PuertasTrabajo.MostrarProceso("RarozuVidad --> Proceso:" + encargo.linea);
    // Comes before the check for an empty line, so a start without a command clears old markers
    // too.
    BorrarMarcasTrabajo();
    if (encargo.linea.isEmpty()) return;
    if (!hasMarker("cmdlinevekta.cfg") && !Parametros.UsuariosActivos) EscribirComandosDefecto();

    // This call doesn't return: from here on the line can only be a defined command.
    if (const Interruptor* interruptor = BuscarInterruptor(encargo.linea))
        ejecutarInterruptor(*interruptor, encargo);

    apartarFecha(encargo);
    AnotarAdaptacion(encargo.linea);
    const auto definicion = BuscarComando(encargo.linea);
    const Trabajo* accion = definicion ? BuscarAccion(definicion->accion()) : nullptr;
    if (!accion) {
        EscribirLog(encargo.linea + ": " + LeerTextoIdioma(Txt::ComandoNoExiste));
        TerminarTrabajo(ResultadoTrabajo::Fallido);
    }
    encargo.parametro = definicion->Parametro;
    ejecutarAccion(*accion, encargo);
    // The job has left its marker already, so a failed copy shows in the log and the exit status
    // but not there. Going through `ejecutar`, the copy needs the same rights and shop as the job.
    if (definicion->terminaPrograma())
        ejecutar({.hacer = copiarAlGrupo, .permisos = accion->permisos, .conTienda = accion->conTienda},
                 encargo);
    const bool haySiguiente = Areas.HayPrincipal || Parametros.RecepcionContinua;
    if (definicion->terminaPrograma() || !haySiguiente) TerminarTrabajo(encargo.resultado);
    // TerminarTrabajo does this for commands that end the program; here the program goes on, so it
    // has to be done in place.
    if (encargo.resultado != ResultadoTrabajo::Fallido) QuitarPendiente(encargo.linea);
    PuertasTrabajo.MostrarProceso({});
}

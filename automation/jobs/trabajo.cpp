#include "automation/jobs/trabajo.h"

#include "admin/users/cuentas.h"
#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "automation/jobs/definiciones.h"
#include "automation/jobs/encargo.h"
#include "automation/jobs/puertas.h"
#include "automation/jobs/servicios.h"
#include "core/log/log.h"
#include "core/pendientes.h"
#include "core/settings/ficheroparametros.h"
#include "core/start/areas.h"
#include "core/start/fin.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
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

bool realizar(const Trabajo& trabajo, Encargo& encargo) {
    try {
        const auto [uno, otro] = trabajo.permisos;
        if (!entrar() || !ComprobarPermiso(uno) || !ComprobarPermiso(otro)) return false;
        trabajo.hacer(encargo);
        return Estado.ErrorComunicacion != 1;
    } catch (const FatalError& error) {
        TerminarPorError(error);
    } catch (const std::exception& error) {
        EscribirLog("Error: " + QString::fromUtf8(error.what()));
        return false;
    }
}

// True unless the job failed.
bool ejecutar(const Trabajo& trabajo, Encargo& encargo) {
    Estado.ErrorComunicacion = 0;
    if (!realizar(trabajo, encargo)) encargo.resultado = ResultadoTrabajo::Fallido;
    return encargo.resultado != ResultadoTrabajo::Fallido;
}

[[noreturn]] void ejecutarInterruptor(const Interruptor& interruptor, Encargo& encargo) {
    // It may have come before the start has read them.
    LeerParametros();
    const bool deEnvio = interruptor.trabajo.marca == MarcaTrabajo::Envio;
    if (deEnvio) Areas.TrabajoInterrumpido = [] { DejarMarcaTrabajo(true, false); };
    const bool correcto = ejecutar(interruptor.trabajo, encargo);
    Areas.TrabajoInterrumpido = doesNothing;
    if (deEnvio) DejarMarcaTrabajo(true, correcto);
    TerminarTrabajo(encargo.resultado);
}

// "/01TOTDAT205/03/21" is the command "/01TOTDAT2" for the fifth of March.
void apartarFecha(Encargo& encargo) {
    constexpr int largoComando = 10;
    const QString& linea = encargo.linea;
    if (linea.size() <= largoComando || cut(linea, 4, 6).toUpper() != "TOTDAT") return;
    const auto fecha = regional().readDate(linea.mid(largoComando, 8));
    if (!fecha) {
        EscribirLog("TOTDAT: fecha errónea: " + linea);
        TerminarTrabajo(ResultadoTrabajo::Fallido);
    }
    encargo.fecha = *fecha;
    encargo.linea = linea.left(largoComando);
}

void dejarResultado(MarcaTrabajo marca, int resultado) {
    if (marca == MarcaTrabajo::Envio) {
        Estado.ResultadoEnvio = resultado;
        EscribirResultado(10000 + resultado);
    } else if (marca == MarcaTrabajo::Recepcion) {
        Estado.ResultadoRecepcion = resultado;
        EscribirResultado(resultado);
    }
}

void ejecutarAccion(const Trabajo& accion, Encargo& encargo) {
    constexpr int hecho = 1, fallido = 2;
    Estado.ComandoEnCurso = true;
    Areas.TrabajoInterrumpido = [marca = accion.marca] { dejarResultado(marca, fallido); };
    const int resultado = ejecutar(accion, encargo) ? hecho : fallido;
    Areas.TrabajoInterrumpido = doesNothing;
    dejarResultado(accion.marca, resultado);
    Estado.ComandoEnCurso = false;
}

// The other shops of the group get what this one has got.
void copiarAlGrupo(Encargo&) {
    if (!hasMarker("shoptras.txt") || !hasMarker("olmera.txt")) return;
    TransferShop(Estado.NumeroTienda);
}

// A first start on a full disk could not write them.
QList<DefinicionComando> comandosLegibles() {
    try {
        if (const auto comandos = LeerComandos(); !comandos.isEmpty()) return comandos;
    } catch (const FileError& error) {
        EscribirLog(error.what());
    }
    return ComandosDefecto();
}

}  // namespace

void TerminarTrabajo(ResultadoTrabajo resultado) {
    if (resultado == ResultadoTrabajo::Hecho && Monitor.QuedanTiques)
        resultado = ResultadoTrabajo::ConReparos;
    Areas.TrabajoInterrumpido = doesNothing;
    constexpr const char* palabras[] = {"hecho", "fallido", "hecho, con reparos"};
    EscribirLog(Estado.LineaComandos.join(u' ') + ": " + palabras[int(resultado)]);
    PuertasTrabajo.MostrarProceso({});
    FinalizarPrograma(false, int(resultado));
}

void DejarFalloDeArranque() {
    const QString linea = Estado.LineaComandos.join(u' ').trimmed();
    const Trabajo* trabajo = nullptr;
    if (const Interruptor* interruptor = BuscarInterruptor(linea)) {
        trabajo = &interruptor->trabajo;
    } else if (const auto definicion = BuscarComando(linea, comandosLegibles())) {
        trabajo = BuscarAccion(definicion->accion());
    }
    if (trabajo && trabajo->marca != MarcaTrabajo::Ninguna)
        DejarMarcaTrabajo(trabajo->marca == MarcaTrabajo::Envio, false);
}

void ProcesarLineaComandos() {
    Encargo encargo{.linea = Estado.LineaComandos.join(u' ').trimmed()};
    if (!encargo.linea.isEmpty()) PuertasTrabajo.MostrarProceso("RarozuVidad --> Proceso:" + encargo.linea);
    BorrarMarcasTrabajo();
    if (encargo.linea.isEmpty()) return;
    if (!hasMarker("cmdlinevekta.cfg") && !Parametros.UsuariosActivos) EscribirComandosDefecto();

    if (const Interruptor* interruptor = BuscarInterruptor(encargo.linea))
        ejecutarInterruptor(*interruptor, encargo);

    apartarFecha(encargo);
    const auto definicion = BuscarComando(encargo.linea);
    const Trabajo* accion = definicion ? BuscarAccion(definicion->accion()) : nullptr;
    if (!accion) {
        EscribirLog(encargo.linea + ": " + LeerTextoIdioma(Txt::ComandoNoExiste));
        TerminarTrabajo(ResultadoTrabajo::Fallido);
    }
    encargo.parametro = definicion->Parametro;
    ejecutarAccion(*accion, encargo);
    if (definicion->terminaPrograma()) ejecutar({copiarAlGrupo, accion->permisos}, encargo);
    // Without a main window there is nothing to go on to.
    if (definicion->terminaPrograma() || !Areas.HayPrincipal) TerminarTrabajo(encargo.resultado);
    PuertasTrabajo.MostrarProceso({});
}

/*
 * Connects the import control with this program. Each control is first filled by ini_import with
 * the program's parameters, paths and options, and only then imports or shows its configuration.
 * Both ways of importing end in terminar(), which writes the log, settles the pending entry and
 * calls CorregirNulos.
 */
#include "interchange/host/anfitrion.h"

#include "core/log/log.h"
#include "core/shop/pendientes.h"
#include "core/state/estado.h"
#include "database/upgrade/nulos.h"
#include "interchange/host/lista.h"

namespace {

// A missing file is logged only if the result names one, and then no reason is logged. Refused
// lines get an entry of their own in either case. The file leaves the pending ones only when the
// balance is Hecho; after any other outcome it stays there. CorregirNulos runs each time.
ResultadoImport terminar(ResultadoImport resultado) {
    if (!resultado.HabiaFichero && !resultado.Leido.isEmpty())
        EscribirLog("No existe:" + resultado.Leido);
    else if (!resultado.Motivo.isEmpty())
        EscribirLog(u"Importación de %1, estado %2: %3"_qs.arg(
            resultado.Leido, QString::number(resultado.Exito), resultado.Motivo));
    if (resultado.Rechazadas > 0)
        EscribirLog(u"Importación de %1, líneas rechazadas: %2"_qs.arg(
            resultado.Leido, QString::number(resultado.Rechazadas)));
    if (BalanceDe(resultado) == BalanceImport::Hecho) QuitarPendiente(resultado.Leido);
    CorregirNulos();
    return resultado;
}

}  // namespace

// Must run before the control does any work. Paths and parameters are copied as they are at this
// moment, so a later change doesn't reach a control already set up.
void ini_import(ControlImportQN& control, const OpcionesImport& opciones) {
    AjustesImport& ajustes = control.Ajustes;
    ajustes.FamFijas = Parametros.FamiliasFijas;
    ajustes.SubFijas = Parametros.SubseccionesFijas;
    ajustes.No_modWGH = false;
    control.Idioma(Parametros.IdiomaActual == 0 ? 0 : 1000);  // our 2000 is French, its is Portuguese
    ajustes.Euros = Parametros.MonedaEuro;
    ajustes.NumeroDecimales = Parametros.DecimalesMoneda;
    ajustes.FactorEuro = 1;
    ajustes.RechazarPrecioCero = Parametros.RechazarPrecioCero;
    ajustes.FamVacuno = Parametros.FamiliaEspecial;
    ajustes.EtiquetaEspecial = Parametros.EtiquetaEspecial;
    ajustes.PathBase = Rutas.RutaBaseDatos;
    // Both paths are the working folder; only the database has one of its own.
    ajustes.PathFile = ajustes.PathKRW = Rutas.RutaTrabajo;
    ajustes.ActivarLog = opciones.ActivarLog;
    ajustes.activarJ4COD = opciones.activarJ4COD;
    ajustes.MuestraMensajes = opciones.MuestraMensajes;
}

ResultadoImport Importar_Background(const QString& fichero, const OpcionesImport& opciones,
                                    const OrdenImport& orden) {
    // The control lives inside the inner function and is gone before terminar() starts; only its
    // result remains.
    return terminar([&] {
        ControlImportQN control(ControlImportQN::Aparte);
        ini_import(control, opciones);
        control.Importar_Background(fichero, orden);
        return control.Resultado();
    }());
}

ResultadoImport ImportarConDialogo(const std::function<void(const ResultadoImport&)>& alTerminar) {
    // The wait comes before the control is made.
    EsperarAlCiclo();
    ControlImportQN control;
    ini_import(control, {.activarJ4COD = Parametros.J4Cod, .MuestraMensajes = true});
    control.importar();
    // The empty body is no busy loop, and the window stays alive, since each call of Exito() waits
    // and handles events.
    while (control.Exito() == ImportEnCurso) {
        // Exito() itself waits a moment and lets events run.
    }
    control.DarPorTerminado();
    // The log and the corrections are finished before `alTerminar` is called, so it finds the shop
    // in its final state. The caller gets the same result back.
    const ResultadoImport resultado = terminar(control.Resultado());
    alTerminar(resultado);
    return resultado;
}

// The dialog too needs the program's current settings first; no import is started here.
void ConfigurarImportacion() {
    ControlImportQN control;
    ini_import(control, {.MuestraMensajes = true});
    control.configurar();
}

/*
 * Runs the import for its host over one global state, `EstadoImport`, which the dialog and the run
 * share. The constructor resets that state and the destructor closes the windows, or puts the
 * former state back for an instance `Aparte`. Imports with a dialog clear result and progress
 * before they open it, and the host then asks Exito() until the result is there.
 */
#include "importcontrol/control.h"

#include <QDeadlineTimer>

#include "importcontrol/formats/dispatch.h"
#include "importcontrol/state/trace.h"
#include "platform/pump/pump.h"
#include "platform/text/failure.h"

namespace {

// A run lets events in, and their work must not change its state.
void refuseUnderRun() {
    if (EstadoImport.EnCurso) throw Failure("Ya hay una importación en curso");
}

void openDialog() {
    refuseUnderRun();
    EstadoImport.Resultado = {};
    EstadoImport.Progreso = {};
    VentanasImport.AbrirDialogo(EstadoImport.Ajustes.MostrarFormulario);
}

// A window that fails to close is only traced, so the next one still gets its turn and the
// destructor, which comes through here, doesn't throw.
void close(const Hook<void()>& window, const QString& name) {
    try {
        window();
    } catch (const std::exception& error) {
        EscribirTraza("Err. Cerrando " + name + ": 0 Desc.:" + QString::fromUtf8(error.what()));
    }
}

}  // namespace

ControlImportQN::ControlImportQN(Modo modo) {
    refuseUnderRun();
    // The copy must be taken before the reset below; the destructor gives it back.
    if (modo == Aparte) ofTheWindows = EstadoImport;
    EstadoImport = {};
    EstadoImport.Aparte = modo == Aparte;
}

ControlImportQN::~ControlImportQN() {
    if (!ofTheWindows) {
        UserControl_Terminate();
    } else {
        EstadoImport = std::move(*ofTheWindows);
    }
}

void ControlImportQN::Idioma(int idioma) { Ajustes.Idioma = idioma > 2000 ? 1000 : idioma; }

ExitoImport ControlImportQN::Exito() const {
    // The wait hands out events, so that a host asking in a loop doesn't stall the work it waits
    // for. It ends as soon as there is a result, or after 200 ms with ImportEnCurso.
    const QDeadlineTimer pace(200);
    while (Resultado().Exito == ImportEnCurso && !pace.hasExpired()) HacerEventos();
    return Resultado().Exito;
}

QString ControlImportQN::Porcentaje() const {
    // Asks Resultado() and not Exito(), which would wait.
    return Resultado().Exito == ImportEnCurso ? "0" : EstadoImport.Progreso.Texto;
}

void ControlImportQN::configurar() { VentanasImport.EditarFormato(); }

void ControlImportQN::importar() {
    // No file is named beforehand, so one left from an earlier call can't be taken.
    Ajustes.Fichero.clear();
    openDialog();
}

void ControlImportQN::ImportarFichaVacuno() {
    openDialog();
    importFormat(beefFormat);
}

void ControlImportQN::ImportarTramos() {
    openDialog();
    importFormat(bandFormat);
}

void ControlImportQN::Importar_Background(const QString& MiFichero, const OrdenImport& orden) {
    refuseUnderRun();
    Ajustes.MostrarFormulario = false;
    EscribirTraza("importar_background:" + MiFichero);
    EscribirTraza("Se espera Timer importación.:" + MiFichero);
    EscribirTraza("Entrada Timer Importación...");
    importByName({.file = MiFichero, .order = orden, .background = true});
    // An instance `Aparte` leaves the windows of the other one open.
    if (!ofTheWindows) UserControl_Terminate();
}

void ControlImportQN::DarPorTerminado() {
    EstadoImport.Terminado = true;
    VentanasImport.MostrarProgreso();
}

void ControlImportQN::CancelarImportacion() {
    EstadoImport.Cancelar = true;
    if (EstadoImport.Aparte) return;
    // Else a host would wait for ever for the dialog that goes now.
    if (!EstadoImport.EnCurso && EstadoImport.Resultado.Exito == ImportEnCurso)
        EstadoImport.Resultado.Exito = ImportCerrada;
    UserControl_Terminate();
}

// No database is left to close: each run holds its own.
void ControlImportQN::UserControl_Terminate() {
    close(VentanasImport.CerrarEditor, "Configurator");
    close(VentanasImport.CerrarDialogo, "Importar");
}

/*
 * Asks for a day and repeats its export, from a file or from the database according to the mode.
 * AbrirHistorico first turns away the links that can't do it, then sets the mode and shows the
 * window until it is closed. run does the work with the controls disabled and the running flag
 * set, and finish leaves only the exit button usable.
 */
#include "ui/export/historico.h"

#include <QScopeGuard>

#include "automation/endofday/diapasado.h"
#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/forms/notation.h"
#include "platform/pump/pump.h"
#include "platform/text/regional.h"
#include "ui/export/hint.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "frmhistorico",
            .body = places({
                note("Label2", {}, {.centred = true}).bold().with(asHint).at(120, 120, 5052, 252),
                label("Label1", Txt::IndiqueFechaDdMmAa, {.centred = true}).at(600, 480, 4092, 252),
                text("TxtFecha", {.mask = "00/00/00;_"}).at(2040, 840, 1212, 372),
                button("cmdgo", Txt::Aceptar, {.standard = true}).bold().at(120, 1680, 1455, 372),
                closeButton("cmdcancel", Txt::Cancelar).bold().at(3717, 1680, 1455, 372),
            })};
}

// The first mark that is set decides: with both ExportaVuna and EnlaceCorvane the title names
// VUNA.txt.
Caption title() {
    const char* link = Marcas.ExportaVuna ? "VUNA.txt " : Marcas.EnlaceCorvane ? "RX / BL " : "TOTALES.DAT ";
    return link + Caption(Txt::Historico);
}

// Null unless all six digits are there and make a day of the calendar.
QDate dayOf(const QString& typed) {
    return typed.contains(u'_') ? QDate() : regional().readDate(typed).value_or(QDate());
}

}  // namespace

frmhistorico::frmhistorico() : Editor(table()) {
    // Keeps the window type but drops the other hints, so the title bar has no close button.
    setWindowFlags((windowFlags() & Qt::WindowType_Mask) | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on(go, [this] { run(); });
}

void frmhistorico::load() {
    setCaption(*this, title());
    setMode(mode);
    day.setText(regional().date(QDate::currentDate()));
    // With this export the day can't be chosen: the box keeps today's date, which run then reads
    // as usual.
    if (!ExportaRx()) return;
    day.setEnabled(false);
    setCaption(prompt, {});
}

void frmhistorico::setMode(Modo modo) {
    mode = modo;
    setCaption(state, modo == DesdeFichero ? Txt::RecuperarTotalesFichero : Txt::RecuperarTotalesBase);
}

void frmhistorico::closeRequested(CloseReason reason) {
    // A request to close during the run is ignored, since run still needs the window when the work
    // returns.
    if (!running) unload(reason);
}

void frmhistorico::run() {
    const QDate chosen = dayOf(day.displayText());
    if (chosen.isNull()) {
        showMessage(LeerTextoIdioma(Txt::FechaNoValida), Icon::Information);
        return goTo(day);
    }
    std::optional<Message> notice;
    {
        // Runs finish on every way out of the block, an exception included, so the window can't
        // stay locked.
        const auto finished = qScopeGuard([this] { finish(); });
        running = true;
        for (QWidget* control : std::initializer_list<QWidget*>{&day, &go, &leave})
            control->setEnabled(false);
        setCaption(state, "Trabajando...");
        // Lets the new caption be painted before the long work. The flag and the disabled buttons
        // must come first, as pending clicks are handled here.
        HacerEventos();
        notice = mode == DesdeFichero ? RepetirDiaDesdeFichero(chosen) : RepetirDiaDesdeBase(chosen);
    }
    // Shown after the block, when the window already says that it has finished.
    if (notice) showMessage(*notice);
}

void frmhistorico::finish() {
    running = false;
    setCaption(state, "Finalizado");
    setCaption(leave, Txt::Salir);
    leave.setEnabled(true);
    leave.setFocus();
}

void AbrirHistorico(frmhistorico::Modo modo, QWidget* owner) {
    const bool fromFile = modo == frmhistorico::DesdeFichero;
    // ExportaFinTbal rules out both modes; the other two marks rule out only the file.
    if (fromFile && (Marcas.ExportaVuna || Marcas.EnlaceCorvane || Marcas.ExportaFinTbal))
        return showMessage("No es posible desde fichero...", Icon::Warning);
    if (Marcas.ExportaFinTbal) return showMessage("No es posible desde base de datos...", Icon::Warning);
    // Held until showAndWait returns, so the system counts as occupied for as long as the window
    // is open.
    const SistemaOcupado busy(SistemaOcupado::VentanaAbierta);
    frmhistorico& window = form<frmhistorico>();
    window.setMode(modo);
    window.showAndWait(owner);
}

/*
 * Lays out the import dialog and drives it. Every start of an import, by a layout button, the
 * import button, a fixed-file button or the timer, passes through awaitTurn(), which disables the
 * choices and waits for the automatic cycle. The run itself reports in `EstadoImport`, from which
 * follow() refreshes the controls. The flag `closing` ties the parts together: once it is set,
 * awaitTurn() lets no import start and follow() unloads the window when the run has ended.
 */
#include "importcontrol/windows/importar.h"

#include <QHeaderView>

#include "core/state/estado.h"
#include "importcontrol/control.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/layout/layout.h"
#include "importcontrol/state/texts.h"
#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

constexpr int layoutsInRow = 4;

const struct {
    const char* button;
    const ImportFormat& format;
} fixedFiles[] = {
    {"CmdFamilias", familyFormat}, {"CmdVend", sellerFormat}, {"CmdClientes", customerFormat},
    {"CmdFichas", beefFormat},     {"CmdTaras", tareFormat},
};

Row layoutButtons(int line) {
    return each(line * layoutsInRow, (line + 1) * layoutsInRow - 1, [](int index) {
        return button({"Command1", index}).grows();
    });
}

void framed(QWidget& label) { static_cast<QFrame&>(label).setFrameShape(QFrame::StyledPanel); }

WindowTable table() {
    const QString help =
        spanishOr("Elija un Fichero Predefinido, o escríbalo explícitamente, y pulse importar...",
                  TextoImport(TxtImport::FicheroImportacion));
    return {
        .name = "frmimportar",
        .title = spanishOr("Importación", "Import"),
        .body = column({
            note("LblAyuda", help, {.lines = 3, .wrap = true, .centred = true}).bold().with(framed),
            panel(
                "Ficheros",
                column({
                    grid(each(0, 1, layoutButtons)),
                    row({button("CmdFamilias", "FamPos.dat").grows(), button("CmdVend", "VenPos.dat").grows(),
                         button("CmdClientes", "Clientes.dat").grows(),
                         button("CmdFichas", "Fichas.dat").hidden(),
                         button("CmdTaras", "Taras.dat").hidden()}),
                    row({label("Label1", TextoImport(TxtImport::Fichero)), text("txtfichero").grows()}),
                })),
            widget<QProgressBar>("BarraProgreso"),
            list("File1").hidden(),
            rows("Lista", {{}}, {.characters = 60, .lines = 10}).bold(),
        }),
        .buttons = {note("LblProgreso", {}, {.characters = 16}).bold().hidden(), space(),
                    button("cmdimportar", "Import", {.standard = true}),
                    closeButton("cmdcancelar", TextoImport(TxtImport::Cancelar))},
    };
}

}  // namespace

frmimportar::frmimportar() : Editor(table(), Band::Low) {
    results.horizontalHeader()->hide();
    bar.setValue(0);
    on(importButton, [this] { importNamed(); });
    // The name comes from the hidden list and not from the button, whose caption has its
    // ampersands doubled.
    on(layouts, [this](int index) {
        fileBox.setText(layoutNames.item(index)->text());
        importNamed();
    });
    Timer1.setSingleShot(true);
    on(Timer1, [this] {
        EscribirTraza("Entrada Timer Importación...");
        importNamed();
    });
    // `fixed` can be captured by reference because the table is static and outlives the dialog.
    for (const auto& fixed : fixedFiles)
        on(button(fixed.button), [this, &fixed] {
            if (awaitTurn()) importFormat(fixed.format);
        });
}

void frmimportar::load() {
    const AjustesImport& settings = EstadoImport.Ajustes;
    const QStringList names = dataFilesWithLayout(settings.PathKRW);
    layoutNames.addItems(names);
    // With three names the buttons 0 to 2 are enabled and the others stay blank and disabled, as
    // value() gives an empty text past the end.
    for (auto [index, layout] : layouts) {
        setCaption(layout, names.value(index).replace(u'&', "&&"));
        layout.setEnabled(index < names.size());
    }
    fileBox.setText(settings.Fichero);
    EscribirTraza("Se espera Timer importación.:" + settings.Fichero);
    goTo(fileBox);
    if (!settings.Fichero.isEmpty()) importAsked();
}

void frmimportar::importAsked() {
    importButton.setEnabled(false);
    // The import runs inside the timer's handler, called from the event loop below. A single-shot
    // timer is inactive before its handler starts, so the loop ends as soon as that handler
    // returns.
    Timer1.start(100);
    while (Timer1.isActive()) HacerEventos();
}

void frmimportar::importNamed() {
    if (awaitTurn()) importByName({fileBox.text()});
}

// A pass of the automatic cycle goes first. False: the user has left meanwhile.
bool frmimportar::awaitTurn() {
    // Disabled before the wait, so that no second import can be started from here while it lasts.
    offer(false);
    EsperarAlCiclo();
    return !closing;
}

void frmimportar::offer(bool imports) {
    // Else the focus goes on to the button that cancels, and a further Enter presses it.
    enterMovesFocus = imports;
    // The focus must move before the controls are disabled, because Qt passes it on by itself at
    // that moment.
    if (!imports && (choices.isAncestorOf(focusWidget()) || focusWidget() == &importButton)) goTo(results);
    choices.setEnabled(imports);
    importButton.setEnabled(imports);
}

void frmimportar::follow() {
    if (EstadoImport.Aparte) return;
    const bool running = EstadoImport.EnCurso;
    // Carries out the unload that closeAfterRun() put off while the run was still going.
    if (closing && !running) return unload();
    offer(!running && !EstadoImport.Terminado);

    const ProgresoImport& progress = EstadoImport.Progreso;
    help.setText(running ? progress.Ayuda : helpText);
    bar.setValue(progress.Avance);
    lineCount.setText(progress.Texto);
    lineCount.setVisible(!progress.Texto.isEmpty());
    // The lambda holds its own copy of the list, so the rows agree with the count given here even
    // if the progress changes later.
    results.setRows(int(progress.Lista.size()),
                    [list = progress.Lista](int row, int) { return list.value(row); });
    results.scrollToBottom();
}

void frmimportar::closeAfterRun() {
    closing = true;
    if (!EstadoImport.EnCurso || EstadoImport.Aparte) unload();
}

void frmimportar::closeRequested(CloseReason reason) {
    // That run isn't the user's to cancel.
    if (EstadoImport.Aparte) {
        closing = true;
        // Asks again every 50 ms until `Aparte` is cleared. With `this` as context, Qt drops the
        // pending call if the dialog is destroyed first.
        return QTimer::singleShot(50, this, [this, reason] { closeRequested(reason); });
    }
    if (EstadoImport.Ajustes.ActivarLog)
        EscribirTraza(spanishOr("Importación interrumpida por Usuario", "Import Cancelled by User"));
    ControlImportQN::CancelarImportacion();
    closeAfterRun();
}

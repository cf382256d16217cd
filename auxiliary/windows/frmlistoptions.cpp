/*
 * Sends a finished document to the browser or to a printer; both buttons read documento, so it has
 * to be set before the window is shown.
 */
#include "auxiliary/windows/frmlistoptions.h"

#include <QDesktopServices>
#include <QUrl>

#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/print/output.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "FrmListOptions",
            .title = "Tessel+",
            .body = column({button("Command1", "Visualizar en Pantalla").grows(),
                            button("Command2", Txt::ListarPorImpresora).grows()}),
            .buttons = {closeButton("Command3", Txt::Salir + " >")}};
}

}  // namespace

FrmListOptions::FrmListOptions() : Editor(table()) {
    on(button("Command1"), [this] {
        const InputPause pausa(*this);
        QDesktopServices::openUrl(QUrl::fromLocalFile(GuardarPaginaWeb(documento)));
    });
    on(button("Command2"), [this] {
        // Asked before the pause begins, since the dialog needs input. An empty answer prints
        // nothing and leaves the window open for another try.
        const auto impresora = askPrinter(documento.title);
        const InputPause pausa(*this);
        if (impresora) printDocument(documento, *impresora);
    });
}

QString GuardarPaginaWeb(const PrintDocument& documento) {
    // Each listing is saved to this one path, which starts from the program's folder and not from
    // the current directory.
    const QString pagina = besideProgram("dirtmpvekta/report.htm");
    saveHtml(documento, pagina);
    return pagina;
}

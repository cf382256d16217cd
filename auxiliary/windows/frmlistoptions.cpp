#include "auxiliary/windows/frmlistoptions.h"

#include <QDesktopServices>
#include <QScopeGuard>
#include <QUrl>

#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/print/output.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "FrmListOptions",
            .title = "Tessel+",
            .width = 3750,
            .height = 2160,
            .body = column({button("Command1", "Visualizar en Pantalla").grows(),
                            button("Command2", "Listar por Impresora").grows()}),
            .buttons = {closeButton("Command3", "Salir >")}};
}

}  // namespace

FrmListOptions::FrmListOptions() : Window(table()) {
    on(button("Command1"), [this] {
        ocupada([&] { QDesktopServices::openUrl(QUrl::fromLocalFile(GuardarPaginaWeb(documento))); });
    });
    on(button("Command2"), [this] {
        if (const auto impresora = askPrinter(documento.title))
            ocupada([&] { printDocument(documento, *impresora); });
    });
}

// Events are let in meanwhile.
void FrmListOptions::ocupada(const Handler& trabajo) {
    setEnabled(false);
    const QScopeGuard libre([this] { setEnabled(true); });
    trabajo();
}

QString GuardarPaginaWeb(const PrintDocument& documento) {
    const QString pagina = besideProgram("dirtmpvekta/report.htm");
    saveHtml(documento, pagina);
    return pagina;
}

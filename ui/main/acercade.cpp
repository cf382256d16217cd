/*
 * Builds the about box from fixed positions, with the program's version text and that of the
 * import control, and closes it with its one button. The button answers to both Enter and Escape.
 */
#include "ui/main/acercade.h"

#include "core/state/estado.h"
#include "importcontrol/control.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "frmSplash",
        .title = "TesselQN",
        .width = 5190,
        .height = 3630,
        .body = places({
            note({"lblTexto", 0}, "TesselQN", {.centred = true}).bold().at(240, 735, 4695, 375),
            note({"lblTexto", 1}, Estado.TextoVersion, {.centred = true}).bold().at(240, 1095, 4695, 375),
            note({"lblTexto", 2}).hidden().at(240, 1815, 4695, 375),
            note({"lblTexto", 3}, "import v" + ControlImportQN::version(), {.centred = true})
                .bold()
                .at(240, 2295, 4695, 375),
            button("Command1", "OK", {.standard = true, .cancel = true}).at(1920, 2895, 1332, 372),
        }),
        .margins = false,
    };
}

}  // namespace

AcercaDe::AcercaDe() : Editor(table()) {
    // Changes only the window and its text, white on black; the other colours stay as inherited.
    QPalette colours = palette();
    colours.setColor(QPalette::Window, Qt::black);
    colours.setColor(QPalette::WindowText, Qt::white);
    setPalette(colours);
    // Title bar without a close button, so the OK button is the visible way out.
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on(button("Command1"), [this] { unload(); });
}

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
        .height = 4455,
        .body = places({
            note({"lblTexto", 0}, "TesselQN", {.centred = true}).bold().at(240, 1560, 4695, 375),
            note({"lblTexto", 1}, Estado.TextoVersion, {.centred = true}).bold().at(240, 1920, 4695, 375),
            note({"lblTexto", 2}).hidden().at(240, 2640, 4695, 375),
            note({"lblTexto", 3}, "import v" + ControlImportQN::version(), {.centred = true})
                .bold()
                .at(240, 3120, 4695, 375),
            button("Command1", "OK", {.standard = true, .cancel = true}).at(1920, 3720, 1332, 372),
        }),
    };
}

}  // namespace

AcercaDe::AcercaDe() : Editor(table()) {
    QPalette colours = palette();
    colours.setColor(QPalette::Window, Qt::black);
    colours.setColor(QPalette::WindowText, Qt::white);
    setPalette(colours);
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on(button("Command1"), [this] { unload(); });
}

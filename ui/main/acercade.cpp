#include "ui/main/acercade.h"

#include "core/state/estado.h"
#include "core/window/header.h"

namespace {

const WindowTable table{
    .name = "frmSplash",
    .caption = "TesselQN",
    .width = 5190,
    .height = 4455,
    .controls =
        {
            {Kind::Label,
             "lblTexto",
             0,
             place(240, 1560, 4695, 375),
             0,
             {.caption = "TesselQN", .bold = true, .centred = true}},
            {Kind::Label, "lblTexto", 1, place(240, 1920, 4695, 375), 0, {.bold = true, .centred = true}},
            {Kind::Label, "lblTexto", 3, place(240, 3120, 4695, 375), 0, {.bold = true, .centred = true}},
            {Kind::Button,
             "Command1",
             -1,
             place(1920, 3720, 1332, 372),
             0,
             {.caption = "OK", .standard = true, .cancel = true}},
        },
};

}  // namespace

AcercaDe::AcercaDe() : Window(table) {
    setWindowIcon(programIcon());
    QPalette colours = palette();
    colours.setColor(QPalette::Window, Qt::black);
    colours.setColor(QPalette::WindowText, Qt::white);
    setPalette(colours);
    auto* banner = new HeaderBand(this);
    banner->setFixedWidth(width());
    label("lblTexto", 1).setText(Estado.TextoVersion);
    on("Command1", [this] { unload(); });
}

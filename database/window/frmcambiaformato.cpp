#include "database/window/frmcambiaformato.h"

#include "database/upgrade/formato.h"

namespace {

const WindowTable table{
    .name = "FrmCambiaFormato",
    .text = 832,
    .controls =
        {
            {Kind::Label, "Label3", -1, cell(0, 0, 1, 2), 284},
            {Kind::List, "Lista", -1, cell(1, 0, 1, 2)},
            {Kind::Label, "Label1", -1, cell(2, 0, 1, 2), 845},
            {Kind::Option, "Optversion", 0, cell(3, 0, 1, 2), 0, {.caption = "PLX 2.0.7 Euro"}},
            {Kind::Option, "Optversion", 1, cell(4, 0, 1, 2), 846},
            {Kind::Text, "Txteuro", -1, cell(5, 0), 0, {.caption = "1", .hidden = true}},
            {Kind::Text, "TxtDecimal", -1, cell(5, 1), 0, {.caption = "0", .hidden = true}},
            {Kind::Label, "Label2", -1, cell(6, 0, 1, 2)},
            {Kind::Button, "CmdAceptar", -1, cell(7, 0), 287, {.standard = true}},
            {Kind::Button, "CmdCancelar", -1, cell(7, 1), 288, {.cancel = true}},
        },
};

}  // namespace

FrmCambiaFormato::FrmCambiaFormato() : Window(table) {
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on("CmdAceptar", [this] { Aceptado = true; });
    on("CmdCancelar", [this] { Cancelado = true; });
}

void FrmCambiaFormato::load() {
    CambiarFormatoBase();
    unload();
}

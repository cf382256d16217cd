#include "ui/admin/login.h"

#include "admin/users/usuarios.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"

namespace {

const WindowTable table{
    .name = "frmusuario",
    .text = 1506,
    .controls =
        {
            {Kind::Label, "Label1", 0, cell(0, 0), 1504},
            {Kind::Text, "TxtNombre", -1, cell(0, 1, 1, 2), 0, {.characters = 26}},
            {Kind::Label, "Label1", 1, cell(1, 0), 1505},
            {Kind::Text, "TxtClave", -1, cell(1, 1, 1, 2), 0, {.password = true}},
            {Kind::Button, "CmdAceptar", -1, cell(2, 1), 287, {.standard = true}},
            {Kind::Button, "CmdCancelar", -1, cell(2, 2), 288, {.cancel = true}},
        },
};

}  // namespace

frmusuario::frmusuario() : Editor(table) {
    on("CmdAceptar", [this] { accept(); });
    on("CmdCancelar", [this] { cancel(); });
}

void frmusuario::activated() {
    if (text("TxtNombre").text().isEmpty()) text("TxtNombre").setFocus();
}

void frmusuario::accept() {
    Aceptado = Entrar(text("TxtNombre").text(), text("TxtClave").text());
    text("TxtClave").clear();
    if (Aceptado) return hide();
    showMessage(LeerTextoIdioma(769), Icon::Critical);
    text("TxtClave").setFocus();
}

void frmusuario::cancel() {
    UsuarioActual = {.Nombre = "NONE"};
    hide();
}

void frmusuario::closeRequested(CloseReason) { cancel(); }

bool PedirLogin() {
    if (isLoaded<frmusuario>() && form<frmusuario>().isVisible()) return false;
    frmusuario& window = form<frmusuario>();
    window.showAndWait(nullptr);
    const bool accepted = window.Aceptado;
    window.unload();
    return accepted;
}

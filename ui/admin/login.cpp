/*
 * Identifies the user through one shared window, which PedirLogin() shows, waits for and then
 * unloads. Wrong entries keep it open for as many tries as the user likes; acceptance or closing
 * hides it, which ends the wait.
 */
#include "ui/admin/login.h"

#include "admin/users/usuarios.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "frmusuario",
        .title = Txt::TituloIdentificacion,
        .body = grid({
            {label({"Label1", 0}, Txt::Usuario), text("TxtNombre", {.characters = 30, .enter = "TxtClave"})},
            {label({"Label1", 1}, Txt::Clave), text("TxtClave", {.password = true})},
        }),
        .buttons = {button("CmdAceptar", Txt::Aceptar, {.standard = true}),
                    closeButton("CmdCancelar", Txt::Cancelar)},
    };
}

}  // namespace

frmusuario::frmusuario() : Editor(table()) {
    on(button("CmdAceptar"), [this] { accept(); });
}

void frmusuario::activated() {
    // Activation also comes when the user returns from another window, and must not take the
    // cursor from the password once a name is there.
    if (name.text().isEmpty()) name.setFocus();
}

void frmusuario::accept() {
    Aceptado = Entrar(name.text(), password.text());
    password.clear();
    if (Aceptado) return hide();
    showMessage(LeerTextoIdioma(Txt::UsuarioOClaveIncorrectos), Icon::Critical);
    password.setFocus();
}

void frmusuario::closeRequested(CloseReason) {
    // Cancelling leaves nobody logged in, whoever was the current user before.
    UsuarioActual = {.Nombre = "NONE"};
    hide();
}

bool PedirLogin() {
    // Asks isLoaded() first, so that form() isn't called just to find out. A request made while
    // the window is already waiting is refused instead of waiting a second time.
    if (isLoaded<frmusuario>() && form<frmusuario>().isVisible()) return false;
    frmusuario& window = form<frmusuario>();
    window.showAndWait(nullptr);
    const bool accepted = window.Aceptado;
    // The answer is read before this, and the next request starts with empty boxes and no
    // acceptance.
    window.unload();
    return accepted;
}

/*
 * Asks for the password of a special account in a window made anew for each request, so neither an
 * earlier success nor earlier wrong tries carry over. The window hides itself when it is done,
 * which ends the wait in PedirClaveEspecial(), and the result is then read from it.
 */
#include "ui/admin/especial.h"

#include <QApplication>

#include "admin/users/cuentas.h"
#include "core/ending/fin.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

constexpr int tries = 3;

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmNewLogin",
        .title = "Admin",
        .body = row({label("Label1", Txt::Clave), text("TxtClave", {.characters = 30, .password = true})}),
        .buttons = {button("CmdAceptar", Txt::Aceptar, {.standard = true}),
                    closeButton("CmdCancelar", Txt::Cancelar)},
    };
}

}  // namespace

FrmNewLogin::FrmNewLogin() : Editor(table()) {
    on(button("CmdAceptar"), [this] { accept(); });
}

void FrmNewLogin::accept() {
    LoginEspecialAceptado = ClaveEspecialCorrecta(ElUsuario, password.text());
    // The box is emptied whatever the outcome.
    password.clear();
    if (LoginEspecialAceptado) return hide();
    showMessage(LeerTextoIdioma(Txt::UsuarioOClaveIncorrectos), Icon::Critical);
    // The first two wrong passwords lead back to the box; the third ends the program, after its
    // message.
    if (++wrong == tries) FinalizarPrograma(false);
    password.setFocus();
}

// Closing leaves the result false, since a right password has already hidden the window.
void FrmNewLogin::closeRequested(CloseReason) { hide(); }

bool PedirClaveEspecial(const QString& cuenta) {
    FrmNewLogin window;
    window.ElUsuario = cuenta;
    window.setWindowModality(Qt::ApplicationModal);
    window.showAndWait(QApplication::activeWindow());
    return window.LoginEspecialAceptado;
}

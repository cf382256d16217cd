#include "ui/admin/especial.h"

#include <QApplication>

#include "admin/users/cuentas.h"
#include "core/start/fin.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"

namespace {

constexpr int tries = 3;

const WindowTable table{
    .name = "FrmNewLogin",
    .caption = "Admin",
    .controls =
        {
            {Kind::Label, "Label1", -1, cell(0, 0), 1505},
            {Kind::Text, "TxtClave", -1, cell(0, 1, 1, 2), 0, {.password = true, .characters = 26}},
            {Kind::Button, "CmdAceptar", -1, cell(1, 1), 287, {.standard = true}},
            {Kind::Button, "CmdCancelar", -1, cell(1, 2), 288, {.cancel = true}},
        },
};

}  // namespace

FrmNewLogin::FrmNewLogin() : Editor(table) {
    on("CmdAceptar", [this] { accept(); });
    on("CmdCancelar", [this] { hide(); });
}

void FrmNewLogin::accept() {
    LoginEspecialAceptado = ClaveEspecialCorrecta(ElUsuario, text("TxtClave").text());
    text("TxtClave").clear();
    if (LoginEspecialAceptado) return hide();
    showMessage(LeerTextoIdioma(769), Icon::Critical);
    if (++wrong == tries) FinalizarPrograma(false);
    text("TxtClave").setFocus();
}

void FrmNewLogin::closeRequested(CloseReason) { hide(); }

bool PedirClaveEspecial(const QString& cuenta) {
    FrmNewLogin window;
    window.ElUsuario = cuenta;
    window.setWindowModality(Qt::ApplicationModal);
    window.showAndWait(QApplication::activeWindow());
    return window.LoginEspecialAceptado;
}

#include "ui/admin/seguridad.h"

#include "admin/users/cuentas.h"
#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "core/convert/teclas.h"
#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/settings/integridad.h"
#include "core/start/fin.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

const WindowTable table{
    .name = "FrmSeguridad",
    .text = 684,
    .controls =
        {
            {Kind::Check, "ChkSeguridad", -1, cell(0, 0, 1, 3), 1507, {.bold = true}},
            {Kind::Label, "LblClaveInicial", -1, cell(1, 0, 1, 3), 1513, {.wrap = true}},
            {Kind::Line, "Line1", -1, cell(2, 0, 1, 3)},
            {Kind::List, "LstUsuarios", -1, cell(3, 0, 5, 1), 0, {.characters = 16}},
            {Kind::Label, "Label1", 0, cell(3, 1), 552},
            {Kind::Text, "TxtNombre", -1, cell(3, 2)},
            {Kind::Label, "Label1", 1, cell(4, 1), 1505},
            {Kind::Text, "TxtClave", -1, cell(4, 2), 0, {.password = true}},
            {Kind::Label, "Label1", 2, cell(5, 1), 1508},
            {Kind::Text, "TxtSeccion", -1, cell(5, 2)},
            {Kind::Label, "Label1", 3, cell(6, 1), 1520},
            {Kind::List, "LstDerechos", -1, cell(7, 1, 1, 2), 0, {.characters = 56, .lines = 18}},
            {Kind::Frame,
             "",
             -1,
             cell(8, 0, 1, 3),
             0,
             {},
             {{Kind::Button, "CmdAnadir", -1, cell(0, 0), 550},
              {Kind::Button, "CmdModificar", -1, cell(0, 1), 36},
              {Kind::Button, "CmdBorrar", -1, cell(0, 2), 38},
              {Kind::Button, "CmdSalir", -1, cell(0, 3), 7, {.cancel = true}}}},
        },
};

int messageOf(FaltaUsuario fault) {
    switch (fault) {
        case FaltaUsuario::NombreRepetido:
            return 1510;
        case FaltaUsuario::Clave:
            return 1511;
        case FaltaUsuario::Administrador:
            return 1512;
        default:
            return 1509;
    }
}

bool told(FaltaUsuario fault) {
    if (fault == FaltaUsuario::Ninguna) return false;
    showMessage(LeerTextoIdioma(messageOf(fault)), Icon::Critical);
    return true;
}

// The launcher of several shops keeps the switch for all of them.
bool usersAreOn() {
    if (!Estado.ModoMultitienda || Estado.NumeroTienda != 0) return Parametros.UsuariosActivos;
    try {
        const QStringList lines = readTextLines(besideProgram("tesselmulti.ini"));
        const Integridad state = ComprobarIntegridad(readWritten(lines.value(0)).value(0));
        if (state == Integridad::ConUsuarios || state == Integridad::SinUsuarios)
            return state == Integridad::ConUsuarios;
        EscribirLog("tesselmulti.ini: line 1");
    } catch (const FileError& error) {
        EscribirLog(error.what());
    }
    return Parametros.UsuariosActivos;
}

}  // namespace

FrmSeguridad::FrmSeguridad() : Editor(table) {
    text("TxtNombre").rules.refuse = [](QChar key, const QString& text) {
        return key == ';' || BloquearTecla(key.unicode(), 8, text, false, false);
    };
    text("TxtSeccion").rules.refuse = [](QChar key, const QString& text) {
        return !key.isDigit() || BloquearTecla(key.unicode(), 3, text, true, false);
    };
    get<ListBox>("LstUsuarios").addItem("");
    for (size_t i = 0; i < DerechosUsuario().size(); ++i) get<ListBox>("LstDerechos").addItem("");
    captionsRefreshed();
    on("LstUsuarios", [this] { showUser(); });
    on("CmdAnadir", [this] { save({}); });
    on("CmdModificar", [this] { save(chosenUser().Nombre); });
    on("CmdBorrar", [this] { remove(); });
    on("CmdSalir", [this] { unload(); });
}

void FrmSeguridad::load() {
    former = usersAreOn();
    check("ChkSeguridad").setChecked(former);
    on("ChkSeguridad", [this] { switchUsers(); });
    attempt([this] { listUsers(Administrador); });
}

void FrmSeguridad::captionsRefreshed() {
    get<ListBox>("LstUsuarios").item(0)->setText(LeerTextoIdioma(1531));
    int row = 0;
    for (const LineaDerecho& right : DerechosUsuario())
        get<ListBox>("LstDerechos").item(row++)->setText(right.nombre());
}

void FrmSeguridad::unloading(CloseReason) {
    const bool changed = check("ChkSeguridad").isChecked() != former;
    if (changed && !Estado.ModoMultitienda) FinalizarPrograma(false);
}

void FrmSeguridad::switchUsers() {
    Parametros.UsuariosActivos = check("ChkSeguridad").isChecked();
    attempt([] {
        if (!Estado.ModoMultitienda) GuardarParametros();
        showMessage(LeerTextoIdioma(Parametros.UsuariosActivos ? 767 : 768), Icon::Information);
    });
}

void FrmSeguridad::listUsers(const QString& chosen) {
    users = LeerUsuarios();
    ListBox& list = get<ListBox>("LstUsuarios");
    while (list.count() > 1) delete list.takeItem(1);
    for (const Usuario& user : users) {
        list.addItem(user.Nombre);
        if (user.Nombre == chosen) list.setCurrentRow(list.count() - 1);
    }
    label("LblClaveInicial").setVisible(HayClaveInicialAdministrador());
}

Usuario FrmSeguridad::chosenUser() const { return users.value(get<ListBox>("LstUsuarios").currentRow() - 1); }

void FrmSeguridad::showUser() {
    const Usuario user = chosenUser();
    const bool known = !user.Nombre.isEmpty();
    text("TxtNombre").setText(user.Nombre);
    text("TxtClave").clear();
    text("TxtClave").setPlaceholderText(known ? "********" : "");
    text("TxtSeccion").setText(QString::number(user.SeccionUsuario));
    ListBox& rights = get<ListBox>("LstDerechos");
    int row = 0;
    for (const LineaDerecho& right : DerechosUsuario())
        rights.setTicked(row++, user.Derechos[right.derecho / 8] >> (right.derecho % 8) & 1);
    rights.setEnabled(user.Nombre != Administrador);
    button("CmdAnadir").setEnabled(!known);
    button("CmdModificar").setEnabled(known);
    button("CmdBorrar").setEnabled(known);
}

Usuario FrmSeguridad::enteredUser() const {
    Usuario user;
    user.Nombre = text("TxtNombre").text();
    user.Clave = text("TxtClave").text();
    user.SeccionUsuario = text("TxtSeccion").text().toInt();
    int row = 0;
    for (const LineaDerecho& right : DerechosUsuario()) {
        const int bit = 1 << (right.derecho % 8);
        unsigned char& byte = user.Derechos[right.derecho / 8];
        byte = get<ListBox>("LstDerechos").isTicked(row++) ? byte | bit : byte & ~bit;
    }
    return user;
}

void FrmSeguridad::save(const QString& formerName) {
    attempt([&] {
        const Usuario user = enteredUser();
        if (!told(GuardarUsuario(user, formerName))) listUsers(user.Nombre.trimmed().toLower());
    });
}

void FrmSeguridad::remove() {
    const QString name = chosenUser().Nombre;
    const QString question = LeerTextoIdioma(38).remove('&') + " : " + name + "\n" + LeerTextoIdioma(1010);
    if (name != Administrador && !askYesNo(question, Icon::Question, false)) return;
    attempt([&] {
        if (!told(BorrarUsuario(name))) listUsers(Administrador);
    });
}

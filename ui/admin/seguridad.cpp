#include "ui/admin/seguridad.h"

#include <QTimer>

#include "admin/users/cuentas.h"
#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "core/convert/teclas.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/settings/ficheroparametros.h"
#include "core/settings/integridad.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "langqn/txt/settings.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/forms/notation.h"
#include "platform/text/records.h"

namespace {

using namespace notation;

bool refuseNameKey(QChar key, const QString& name) {
    return key == ';' || BloquearTecla(key.unicode(), 8, name, false, false);
}

WindowTable table() {
    std::vector<Caption> rights;
    for (const LineaDerecho& right : DerechosUsuario()) rights.push_back(right.nombre());
    const Control user = grid({
        {label({"Label1", 0}, Txt::Nombre),
         text("TxtNombre", {.characters = 20, .rules = {.refuse = refuseNameKey}})},
        {label({"Label1", 1}, Txt::Clave), text("TxtClave", {.characters = 20, .password = true})},
        {label({"Label1", 2}, Txt::MostradorCeroTodos),
         text("TxtSeccion", {.characters = 4, .rules = EntryRules::digits(3)})},
        {label({"Label1", 3}, Txt::Derechos)},
        {list("LstDerechos", {.characters = 56, .lines = 18, .entries = rights})},
    });
    return {
        .name = "FrmSeguridad",
        .title = Txt::UsuariosYSeguridad,
        .body = column({
            check("ChkSeguridad", Txt::TrabajarConUsuarios).bold(),
            note("LblClaveInicial", Txt::AdminSinClavePropia, {.wrap = true}),
            line(),
            row({list("LstUsuarios", {.characters = 16, .entries = {Txt::UsuarioNuevo}}), user.grows()}),
        }),
        .buttons = {widget<ResultLine>("LblInfo").grows(), button("CmdAnadir", Txt::Anadir),
                    button("CmdModificar", Txt::Modificar), button("CmdBorrar", Txt::Borrar),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

TextId messageOf(FaltaUsuario fault) {
    switch (fault) {
        case FaltaUsuario::NombreRepetido:
            return Txt::UsuarioYaExiste;
        case FaltaUsuario::Clave:
            return Txt::IndiqueClave;
        case FaltaUsuario::Administrador:
            return Txt::AdminNoModificable;
        case FaltaUsuario::Comandos:
            return Txt::ComandosNoBorrable;
        default:
            return Txt::NombreUsuarioNoValido;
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

FrmSeguridad::FrmSeguridad() : Editor(table()) {
    fields.bind(name, user.Nombre);
    fields.bind(password, user.Clave);
    fields.bind(counter, user.SeccionUsuario);
    on(userList, [this] { chooseUser(); });
    on(rightList, &ListBox::itemChanged, [this] { heard(); });
    on(addButton, [this] { save(); });
    on(modifyButton, [this] { save(); });
    on(deleteButton, [this] { remove(); });
}

void FrmSeguridad::load() {
    former = usersAreOn();
    usersOn.setChecked(former);
    on(usersOn, [this] { switchUsers(); });
    attempt([this] { listUsers(Administrador); });  // users can be switched off without their file
}

bool FrmSeguridad::endsProgram() const { return usersOn.isChecked() != former && !Estado.ModoMultitienda; }

void FrmSeguridad::unloading(CloseReason) {
    if (endsProgram()) FinalizarPrograma(false);
}

void FrmSeguridad::switchUsers() {
    Parametros.UsuariosActivos = usersOn.isChecked();
    if (!Estado.ModoMultitienda) GuardarParametros();
    Caption news = Parametros.UsuariosActivos ? Txt::UsuariosActivados : Txt::UsuariosDesactivados;
    if (endsProgram()) news = news + "\n" + Txt::ProgramaTerminaAlSalir;
    showMessage(news.text(), Icon::Information);
}

void FrmSeguridad::listUsers(const QString& chosen) {
    users = LeerUsuarios();
    {
        const QSignalBlocker quiet(userList);
        while (userList.count() > 1) delete userList.takeItem(1);
        for (const Usuario& one : users) userList.addItem(one.Nombre);
    }
    mark(chosen);
    showUser();
    firstPasswordNote.setVisible(HayClaveInicialAdministrador());
}

void FrmSeguridad::mark(const QString& listed) {
    const QSignalBlocker quiet(userList);
    const auto found = std::ranges::find(std::as_const(users), listed, &Usuario::Nombre);
    userList.setCurrentRow(found == users.cend() ? 0 : int(found - users.cbegin()) + 1);
}

void FrmSeguridad::chooseUser() {
    const QString next = chosenUser().Nombre;
    if (!letsGo())  // a click still has to mark its row
        return QTimer::singleShot(0, this, [this] { mark(storedName); });
    mark(next);  // a store has made the list anew
    showUser();
}

Usuario FrmSeguridad::chosenUser() const { return users.value(userList.currentRow() - 1); }

QStringList FrmSeguridad::entries() const {
    QStringList all = fields.texts();
    for (int row = 0; row < rightList.count(); ++row) all.append(QString::number(rightList.isTicked(row)));
    return all;
}

void FrmSeguridad::showUser() {
    result.clear();
    user = chosenUser();
    storedName = user.Nombre;
    user.Clave.clear();
    fields.show();
    for (int row = 0; const LineaDerecho& right : DerechosUsuario())
        rightList.setTicked(row++, user.Derechos[right.derecho / 8] >> (right.derecho % 8) & 1);
    const bool known = !storedName.isEmpty();
    password.setPlaceholderText(known ? "********" : "");
    rightList.setEnabled(user.Nombre != Administrador);
    addButton.setEnabled(!known);
    modifyButton.setEnabled(known);
    deleteButton.setEnabled(known);
    entriesShown();
}

void FrmSeguridad::save() {
    const bool isNew = storedName.isEmpty();
    user = {};
    fields.read();
    for (int row = 0; const LineaDerecho& right : DerechosUsuario())
        if (rightList.isTicked(row++)) user.Derechos[right.derecho / 8] |= 1 << (right.derecho % 8);
    result.clear();
    if (told(GuardarUsuario(user, storedName))) return;
    listUsers(user.Nombre.trimmed().toLower());
    tell(isNew ? Txt::DatoGuardado : Txt::DatoModificado);
}

void FrmSeguridad::remove() {
    result.clear();
    const QString chosen = chosenUser().Nombre;
    const Caption question = withoutAccessKey(Txt::Borrar) + " : " + chosen + "\n" + Txt::DeseaContinuar;
    if (chosen != Administrador && !askYesNo(question.text(), Icon::Question, false)) return;
    if (told(BorrarUsuario(chosen))) return;
    listUsers(Administrador);
    tell(Txt::DatoBorrado);
}

// The pressed button may be off by now, and has passed the focus on to "Salir".
void FrmSeguridad::tell(TextId outcome) {
    result.done(outcome);
    userList.setFocus();
}

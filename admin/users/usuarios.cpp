#include "admin/users/usuarios.h"

#include <algorithm>

#include "admin/users/clave.h"
#include "admin/users/cuentas.h"
#include "admin/users/derechos.h"
#include "admin/users/ficherousuarios.h"
#include "core/log/log.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"
#include "platform/text/codepage.h"

namespace {

constexpr int longestName = 8;  // as remote messages carry it

void clearRights(Usuario& user) {
    std::ranges::fill(user.Derechos, 0);
    user.SeccionUsuario = 0;
}

Usuario withEveryRight(Usuario user) {
    std::ranges::fill(user.Derechos, 0xFF);
    return user;
}

auto findUser(QList<RegistroUsuario>& users, const QString& name) {
    return std::ranges::find(users, name.trimmed(), [](const auto& user) { return user.Nombre.trimmed(); });
}

QList<RegistroUsuario> knownUsers() {
    if (!HayFicheroUsuarios()) CrearUsuariosDefecto();
    return LeerFicheroUsuarios();
}

void setPassword(RegistroUsuario& record, const QString& password) {
    record.Cifrada = CifrarClave(password);
    record.Clave.clear();
}

}  // namespace

bool CargarUsuario(Usuario& usuario, bool sinClave) {
    const QString password = std::exchange(usuario.Clave, {});
    clearRights(usuario);
    try {
        QList<RegistroUsuario> users = knownUsers();
        const auto record = findUser(users, usuario.Nombre);
        if (record == users.end()) return false;
        if (!record->Integro)
            throw FatalError("violación de seguridad : fichero pass.sec modificado", {.shown = false});
        if (!sinClave && !ClaveCorrecta(password, record->Cifrada)) return false;
        std::ranges::copy(record->Derechos, usuario.Derechos);
        usuario.SeccionUsuario = record->SeccionUsuario;
        if (!sinClave && record->Nombre == Administrador) OlvidarClaveInicialAdministrador();
        return true;
    } catch (const FileError& error) {
        EscribirLog(error.what());
        return false;
    }
}

bool Entrar(const QString& nombre, const QString& clave) {
    // Who was entered as "margarita" is stored as "margarit".
    const QString name = nombre.trimmed().left(longestName).trimmed().toLower();
    Usuario user{.Nombre = name, .Clave = clave};
    if (!CargarUsuario(user, false)) {
        EscribirLog(LeerTextoIdioma(Txt::AccesoDenegado) + " : LOGIN = " + user.Nombre);
        return false;
    }
    UsuarioActual = user;
    return true;
}

void CrearUsuariosDefecto() {
    QList<RegistroUsuario> users;
    for (const Usuario& account :
         {Usuario{.Nombre = Administrador, .Clave = ClaveInicialAdministrador()}, CuentaComandos()}) {
        users.append({withEveryRight(account)});
        setPassword(users.last(), account.Clave);
    }
    GuardarFicheroUsuarios(users);
}

QList<Usuario> LeerUsuarios() {
    const QList<RegistroUsuario> users = knownUsers();
    return {users.begin(), users.end()};
}

FaltaUsuario GuardarUsuario(Usuario usuario, const QString& anterior) {
    usuario.Nombre = usuario.Nombre.trimmed().toLower();
    usuario.Clave = usuario.Clave.trimmed();
    const QString& name = usuario.Nombre;
    if (name.isEmpty() || name.size() > longestName || name.contains(';') || fromAnsi(toAnsi(name)) != name)
        return FaltaUsuario::Nombre;
    if (anterior == Administrador && name != Administrador) return FaltaUsuario::Administrador;

    QList<RegistroUsuario> users = knownUsers();
    auto record = findUser(users, anterior);
    if (const auto same = findUser(users, name); same != users.end() && same != record)
        return FaltaUsuario::NombreRepetido;
    const bool isNew = anterior.isEmpty() || record == users.end();
    if (usuario.Clave.isEmpty() && (isNew || !record->Integro)) return FaltaUsuario::Clave;
    if (isNew) record = users.insert(users.end(), RegistroUsuario());

    if (name == Administrador) usuario = withEveryRight(usuario);
    static_cast<Usuario&>(*record) = usuario;
    if (!usuario.Clave.isEmpty()) setPassword(*record, usuario.Clave);
    record->Integro = true;
    const bool isCommandAccount = CuentaComandos().Nombre == (isNew ? name : anterior);
    GuardarFicheroUsuarios(users);
    // The jobs of the night go on logging in.
    if (isCommandAccount) CambiarCuentaComandos(usuario);
    if (name == Administrador && !usuario.Clave.isEmpty()) OlvidarClaveInicialAdministrador();
    return FaltaUsuario::Ninguna;
}

FaltaUsuario BorrarUsuario(const QString& nombre) {
    if (nombre == Administrador) return FaltaUsuario::Administrador;
    if (nombre == CuentaComandos().Nombre) return FaltaUsuario::Comandos;
    QList<RegistroUsuario> users = knownUsers();
    const auto record = findUser(users, nombre);
    if (record == users.end()) return FaltaUsuario::Nombre;
    users.erase(record);
    GuardarFicheroUsuarios(users);
    return FaltaUsuario::Ninguna;
}

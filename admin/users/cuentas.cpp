#include "admin/users/cuentas.h"

#include "admin/users/clave.h"
#include "core/log/intentar.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

constexpr const char* commandUser = "linea_usuario";
constexpr const char* commandPassword = "linea_clave";
constexpr const char* factoryPassword = "fabrica";
constexpr const char* administratorPassword = "admin";

class AccountsFile {
  public:
    AccountsFile() {
        if (isPlainFile(path)) lines = readTextLines(path);
    }

    QString read(const char* name) const {
        for (const QString& line : lines)
            if (line.section('=', 0, 0).trimmed() == name) return line.section('=', 1).trimmed();
        return {};
    }

    // An empty value takes the entry away.
    void write(const char* name, const QString& value) {
        lines.removeIf([name](const QString& line) { return line.section('=', 0, 0).trimmed() == name; });
        if (!value.isEmpty()) lines.append(u"%1=%2"_qs.arg(name, value));
        makeFolder(folderOf(path));
        replaceTextLines(path, lines, true);
    }

    QString readOrMake(const char* name, const QString& preset = ClaveAleatoria()) {
        if (read(name).isEmpty()) write(name, preset);
        return read(name);
    }

  private:
    const QString path = besideProgram("etc/cuentas.ini");
    QStringList lines;
};

}  // namespace

QString ClaveInicialAdministrador() { return AccountsFile().readOrMake(administratorPassword); }

bool HayClaveInicialAdministrador() { return !AccountsFile().read(administratorPassword).isEmpty(); }

void OlvidarClaveInicialAdministrador() {
    IntentarConFicheros([&] {
        AccountsFile file;
        if (!file.read(administratorPassword).isEmpty()) file.write(administratorPassword, {});
    });
}

Usuario CuentaComandos() {
    AccountsFile file;
    file.readOrMake(factoryPassword);
    return {.Nombre = file.readOrMake(commandUser, "comandos"), .Clave = file.readOrMake(commandPassword)};
}

void CambiarCuentaComandos(const Usuario& cuenta) {
    AccountsFile file;
    file.write(commandUser, cuenta.Nombre);
    if (!cuenta.Clave.isEmpty()) file.write(commandPassword, cuenta.Clave);
}

QString SufijoFiscal() { return AccountsFile().readOrMake("sufijo_fiscal", "000000"); }

bool ClaveEspecialCorrecta(const QString& cuenta, const QString& clave) {
    if (cuenta != "FABRICA" || clave.trimmed().isEmpty()) return false;
    AccountsFile file;
    const QString known = file.readOrMake(factoryPassword);
    if (known.startsWith('$')) return ClaveCorrecta(clave, known);
    if (clave.trimmed().toLower() != known.toLower()) return false;
    file.write(factoryPassword, CifrarClave(clave));
    return true;
}

/*
 * Tests the user accounts from their file up to the rights that commands ask for. The fixture
 * writes the first passwords into etc/cuentas.ini before the default users are made from them,
 * then saves a user ana with a few rights. Loading, logging in and asking for a right all meet in
 * the global UsuarioActual, so the tests set it or log in first and then look at what is left in
 * it.
 */
#include "admin/users/usuarios.h"

#include "admin/users/cuentas.h"
#include "admin/users/derechos.h"
#include "core/settings/codificar.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

namespace {

class Usuarios : public InProgramFolder {
  protected:
    Usuarios() {
        CargarTextosIdioma();
        makeFolder(path("etc"));
        replaceTextLines(path("etc/cuentas.ini"),
                         {"admin=primera", "linea_clave=nocturna", "fabrica=taller"});
        CrearUsuariosDefecto();
        // Rights are bits spread over bytes: 0x02 and 0x01 set one bit each, so she has two
        // rights. The blank and the capitals in name and password are there to be ignored later.
        Usuario ana{
            .Nombre = "Ana ", .Clave = "Flor 7", .Derechos = {0x02, 0, 0, 0x01}, .SeccionUsuario = 12};
        EXPECT_EQ(GuardarUsuario(ana), FaltaUsuario::Ninguna);
    }

    // Counts the rights by asking for each number, from -1 up to 49. Numbers outside the real
    // range must be answered with no, or the sums of 2 and 40 that the tests expect would not come
    // out.
    int rightsOfCurrent() {
        int rights = 0;
        for (int right = -1; right < 50; ++right) rights += TienePermiso(right);
        return rights;
    }
    QString logText() { return readText(path("logtessel.txt")); }
};

TEST_F(Usuarios, AreAcceptedWithTheirPasswordOnly) {
    struct Case {
        const char *name, *password;
        bool skip, accepted;
    };
    // Case and outer blanks count neither in the name nor in the password. Skipping the password
    // lets ana in with an empty one, but does not make up a user: eva stays refused.
    for (const Case& c :
         {Case{"ana", "flor 7", false, true}, Case{" ana ", " FLOR 7 ", false, true},
          Case{"ana", "flor", false, false}, Case{"ana", "", false, false}, Case{"ana", "", true, true},
          Case{"eva", "flor 7", false, false}, Case{"eva", "", true, false},
          Case{"admin", "primera", false, true}, Case{"comandos", "nocturna", false, true}}) {
        SCOPED_TRACE(c.name + std::string("/") + c.password);
        // The record starts with sixteen rights and a section of its own, so a refusal passes only
        // if it clears them.
        UsuarioActual = {.Nombre = c.name, .Clave = c.password, .Derechos = {255, 255}, .SeccionUsuario = 3};
        EXPECT_EQ(CargarUsuario(UsuarioActual, c.skip), c.accepted);
        // The typed password does not stay in memory after the check, whether it was right or
        // wrong.
        EXPECT_EQ(UsuarioActual.Clave, "");
        const bool ana = QString(c.name).trimmed() == "ana";
        EXPECT_EQ(rightsOfCurrent(), !c.accepted ? 0 : ana ? 2 : 40);
        EXPECT_EQ(UsuarioActual.SeccionUsuario, c.accepted && ana ? 12 : 0);
    }
    UsuarioActual = {.Nombre = "ana"};
    CargarUsuario(UsuarioActual, true);
    EXPECT_TRUE(TienePermiso(DerechoVerArticulos) && TienePermiso(DerechoArticulos));
}

TEST_F(Usuarios, ATamperedRecordIsFatalForItsUserOnly) {
    QStringList lines = readTextLines(path("pass.sec"));
    ASSERT_EQ(lines.size(), 3);
    // The third line is ana's. One character near its end is swapped for another that surely
    // differs: a backtick, or an a where a backtick already stands.
    lines[2][lines[2].size() - 8] = lines[2][lines[2].size() - 8] == u'`' ? 'a' : '`';
    replaceTextLines(path("pass.sec"), lines);
    Usuario ana{.Nombre = "ana", .Clave = "flor 7"}, admin{.Nombre = "admin", .Clave = "primera"};
    EXPECT_TRUE(CargarUsuario(admin, false));
    // Another user's change keeps the damage.
    EXPECT_EQ(GuardarUsuario({.Nombre = "eva", .Clave = "x"}), FaltaUsuario::Ninguna);
    EXPECT_EQ(fatalText([&] { CargarUsuario(ana, false); }),
              "violación de seguridad : fichero pass.sec modificado");
}

TEST_F(Usuarios, FilesHideThePasswords) {
    // Qt reports the rights of the owner and of the current user separately, and for one's own
    // file both are set.
    const auto ownerOnly = QFile::ReadOwner | QFile::WriteOwner | QFile::ReadUser | QFile::WriteUser;
    CrearUsuariosDefecto();
    EXPECT_EQ(QFile::permissions(path("pass.sec")), ownerOnly);
    const QString file = DecodificarTexto(readText(path("pass.sec")));
    EXPECT_TRUE(file.contains("admin;$") && !file.contains("primera") && !file.contains("nocturna"));

    // The first password goes when it was used, and a lost users file brings a new one.
    EXPECT_TRUE(Entrar("Admin", "primera"));
    EXPECT_FALSE(HayClaveInicialAdministrador());
    EXPECT_EQ(QFile::permissions(path("etc/cuentas.ini")), ownerOnly);
    removeFile(path("pass.sec"));
    EXPECT_FALSE(Entrar("admin", "primera"));
    EXPECT_TRUE(Entrar("admin", ClaveInicialAdministrador()));

    EXPECT_FALSE(ClaveEspecialCorrecta("FABRICA", "primera"));
    EXPECT_FALSE(ClaveEspecialCorrecta("admin", "taller"));
    // Asked twice, because the password must go on working although the file no longer shows it in
    // plain text.
    for (int time = 0; time < 2; ++time) EXPECT_TRUE(ClaveEspecialCorrecta("FABRICA", "taller"));
    EXPECT_FALSE(ClaveEspecialCorrecta("FABRICA", ""));
    EXPECT_FALSE(readText(path("etc/cuentas.ini")).contains("taller"));
}

TEST_F(Usuarios, ARefusedLoginLeavesTheCurrentUserAndALogLine) {
    ASSERT_TRUE(Entrar("ana", "flor 7"));
    EXPECT_FALSE(Entrar("ADMIN", "flor 7"));
    // CargarUsuario clears the record it is given when it refuses. Entrar must not let that reach
    // UsuarioActual, so ana keeps her name and her two rights.
    EXPECT_EQ(UsuarioActual.Nombre, "ana");
    EXPECT_EQ(rightsOfCurrent(), 2);
    EXPECT_TRUE(logText().endsWith("Acceso denegado : LOGIN = admin\r\n"));
}

TEST_F(Usuarios, TheEditorKeepsTheFileSound) {
    using enum FaltaUsuario;
    // A new user needs a password. A semicolon is refused in a name because it ends the name in
    // the file, and eleven letters are too many. Names that differ only in case are the same. The
    // second argument is the name under which the record was stored, so the fifth call is an
    // attempt to rename the administrator.
    EXPECT_EQ(GuardarUsuario({.Nombre = "eva"}), Clave);
    EXPECT_EQ(GuardarUsuario({.Nombre = "a;b", .Clave = "x"}), Nombre);
    EXPECT_EQ(GuardarUsuario({.Nombre = "nombrelargo", .Clave = "x"}), Nombre);
    EXPECT_EQ(GuardarUsuario({.Nombre = "ANA", .Clave = "x"}), NombreRepetido);
    EXPECT_EQ(GuardarUsuario({.Nombre = "jefe", .Clave = "x"}, "admin"), Administrador);
    EXPECT_EQ(BorrarUsuario("admin"), Administrador);

    // Renamed, the password stays; the administrator keeps every right.
    EXPECT_EQ(GuardarUsuario({.Nombre = "anabel", .SeccionUsuario = 3}, "ana"), Ninguna);
    EXPECT_TRUE(Entrar("anabel", "flor 7"));
    // No rights are passed here, yet all 40 are there after the login.
    EXPECT_EQ(GuardarUsuario({.Nombre = "admin", .Clave = "segunda"}, "admin"), Ninguna);
    EXPECT_TRUE(Entrar("admin", "segunda"));
    EXPECT_EQ(rightsOfCurrent(), 40);

    // Unattended jobs find the account that the administrator has changed.
    EXPECT_EQ(GuardarUsuario({.Nombre = "noche", .Clave = "luna"}, "comandos"), Ninguna);
    // The returned record carries name and password, as it loads without the password being
    // skipped. The account is protected from deletion by its role, so that still holds under its
    // new name.
    Usuario jobs = CuentaComandos();
    EXPECT_TRUE(CargarUsuario(jobs, false));
    EXPECT_EQ(BorrarUsuario("noche"), Comandos);

    EXPECT_EQ(BorrarUsuario("anabel"), Ninguna);
    QStringList names;
    for (const Usuario& user : LeerUsuarios()) names.append(user.Nombre);
    // The refused eva and jefe have left nothing in the file.
    EXPECT_EQ(names, (QStringList{"admin", "noche"}));
}

TEST_F(Usuarios, CommandsAskForRightsOnlyWhileUsersAreOn) {
    EXPECT_TRUE(ComprobarPermiso(DerechoTotales) && ComprobarAdministrador());
    Parametros.UsuariosActivos = true;
    ASSERT_TRUE(Entrar("ana", "flor 7"));
    EXPECT_TRUE(ComprobarPermiso(DerechoArticulos));
    EXPECT_TRUE(person.messages.isEmpty());
    // The first question answers no, so the second is asked too, and each refusal gives its own
    // message in that order. The granted right above gave none.
    EXPECT_FALSE(ComprobarPermiso(DerechoTotales) || ComprobarAdministrador());
    ASSERT_EQ(person.messages.size(), 2);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::SinPermiso));
    EXPECT_EQ(person.messages[1].text, LeerTextoIdioma(Txt::SoloAdministrador));
    for (const LineaDerecho& right : DerechosUsuario()) EXPECT_FALSE(right.nombre().isEmpty());
}

}  // namespace

/*
 * Drives the login window and the one for special accounts against a small account file. Both
 * PedirLogin and PedirClaveEspecial return only when their window is done, so each test first
 * hands its typing and clicks to soon() and then makes the call that waits. The results show in
 * the return value, in UsuarioActual and in the messages kept by `person`.
 */
#include "ui/admin/login.h"

#include "admin/users/cuentas.h"
#include "admin/users/usuarios.h"
#include "platform/files/textfile.h"
#include "tests/support/languages.h"
#include "ui/admin/especial.h"

namespace {

class LoginWindows : public InProgramFolder {
  protected:
    LoginWindows() {
        speak(0);
        makeFolder(path("etc"));
        replaceTextLines(path("etc/cuentas.ini"), {"admin=primera", "fabrica=taller"});
    }
};

// Name and password are accepted in any case: \"Admin\" and \"PRIMERA\" match the stored
// admin=primera. The wrong password before them empties its box, leaves no user set and gives the
// only message.
TEST_F(LoginWindows, LoginAsksUntilAUserIsAccepted) {
    soon([&] {
        frmusuario& window = form<frmusuario>();
        EXPECT_FALSE(PedirLogin());  // it is there already
        type(window.text("TxtNombre"), "Admin");
        press(window.text("TxtNombre"), Qt::Key_Return);  // on to the password
        type(window.text("TxtClave"), "falsa");
        click(window.button("CmdAceptar"));
        EXPECT_TRUE(window.isVisible() && window.text("TxtClave").text().isEmpty());
        EXPECT_EQ(UsuarioActual.Nombre, "");
        type(window.text("TxtClave"), "PRIMERA");
        press(window.text("TxtClave"), Qt::Key_Return);
    });
    EXPECT_TRUE(PedirLogin());
    EXPECT_EQ(UsuarioActual.Nombre, "admin");
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::UsuarioOClaveIncorrectos));

    // Giving up is not the same as never having asked: the user becomes NONE, without the first
    // right.
    soon([] { press(form<frmusuario>(), Qt::Key_Escape); });
    EXPECT_FALSE(PedirLogin());
    EXPECT_EQ(UsuarioActual.Nombre, "NONE");
    EXPECT_EQ(UsuarioActual.Derechos[0], 0);
}

// Looks for the visible window anew at each use, since every request for a special password may
// show another one. It throws if none is up.
FrmNewLogin& specialLogin() {
    for (QWidget* window : QApplication::topLevelWidgets())
        if (auto* found = qobject_cast<FrmNewLogin*>(window); found && found->isVisible()) return *found;
    throw std::runtime_error("no special login");
}

TEST_F(LoginWindows, SpecialAccountsAreAskedEachTime) {
    soon([] {
        type(specialLogin().text("TxtClave"), "taller");
        click(specialLogin().button("CmdAceptar"));
    });
    EXPECT_TRUE(PedirClaveEspecial("FABRICA"));
    soon([] { click(specialLogin().button("CmdCancelar")); });
    EXPECT_FALSE(PedirClaveEspecial("FABRICA"));
    soon([] {
        for (int time = 0; time < 2; ++time) click(specialLogin().button("CmdAceptar"));
        // The third wrong try ends the program. Since the exception is caught here, the window is
        // still open and must be closed, or PedirClaveEspecial would not return.
        EXPECT_THROW(specialLogin().button("CmdAceptar").click(), ProgramEnded);
        specialLogin().close();
    });
    EXPECT_FALSE(PedirClaveEspecial("FABRICA"));
    EXPECT_EQ(person.messages.size(), 3);
}

}  // namespace

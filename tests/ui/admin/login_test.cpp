#include "admin/users/cuentas.h"
#include "admin/users/usuarios.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"
#include "ui/admin/especial.h"
#include "ui/admin/login.h"

namespace {

class AdminWindows : public InProgramFolder {
  protected:
    AdminWindows() {
        CargarTextosIdioma();
        captionSource() = LeerTextoIdioma;
        makeFolder(path("etc"));
        replaceTextLines(path("etc/cuentas.ini"), {"admin=primera", "fabrica=taller"});
    }
};

TEST_F(AdminWindows, LoginAsksUntilAUserIsAccepted) {
    soon([&] {
        frmusuario& window = form<frmusuario>();
        EXPECT_FALSE(PedirLogin());  // it is there already
        type(window.text("TxtNombre"), "Admin");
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
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(769));

    soon([] { press(form<frmusuario>(), Qt::Key_Escape); });
    EXPECT_FALSE(PedirLogin());
    EXPECT_EQ(UsuarioActual.Nombre, "NONE");
    EXPECT_EQ(UsuarioActual.Derechos[0], 0);
}

template <class W>
void look(const char* name, std::function<void(W&)> fill = {}) {
    for (int language = 0; language <= 3000; language += 1000) {
        Parametros.IdiomaActual = language;
        CargarTextosIdioma();
        W window;
        window.load();
        if (fill) fill(window);
        window.show();
        QTest::qWait(10);
        EXPECT_EQ(cutOff(window), QStringList()) << name << language;
        picture(window, u"%1-%2"_qs.arg(name).arg(language / 1000));
    }
}

TEST_F(AdminWindows, WordsFitInEveryLanguage) {
    look<frmusuario>("frmusuario", [](frmusuario& window) {
        window.text("TxtNombre").setText("admin");
        window.text("TxtClave").setText("secreto");
    });
    look<FrmNewLogin>("FrmNewLogin");
}

FrmNewLogin& specialLogin() {
    for (QWidget* window : QApplication::topLevelWidgets())
        if (auto* found = qobject_cast<FrmNewLogin*>(window)) return *found;
    throw std::runtime_error("no special login");
}

TEST_F(AdminWindows, SpecialAccountsAreAskedEachTime) {
    soon([] {
        type(specialLogin().text("TxtClave"), "taller");
        click(specialLogin().button("CmdAceptar"));
    });
    EXPECT_TRUE(PedirClaveEspecial("FABRICA"));
    soon([] { click(specialLogin().button("CmdCancelar")); });
    EXPECT_FALSE(PedirClaveEspecial("FABRICA"));
    soon([] {
        for (int time = 0; time < 2; ++time) click(specialLogin().button("CmdAceptar"));
        EXPECT_THROW(specialLogin().button("CmdAceptar").click(), ProgramEnded);
        specialLogin().close();
    });
    EXPECT_FALSE(PedirClaveEspecial("FABRICA"));
    EXPECT_EQ(person.messages.size(), 3);
}

}  // namespace

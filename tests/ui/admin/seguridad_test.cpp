/*
 * Drives the window that keeps users, their rights and the switch that turns user accounts on. The
 * tests change accounts by clicks and then log in with Entrar, so what counts is what was stored
 * and not what the window shows. The fixture saves the parameters and an account file first and
 * then opens the window.
 */
#include "ui/admin/seguridad.h"

#include "admin/users/derechos.h"
#include "admin/users/usuarios.h"
#include "core/settings/ficheroparametros.h"
#include "langqn/txt/settings.h"
#include "platform/files/textfile.h"
#include "tests/support/languages.h"

namespace {

class Seguridad : public InProgramFolder {
  protected:
    Seguridad() {
        speak(0);
        makeFolder(path("etc"));
        replaceTextLines(path("etc/cuentas.ini"), {"admin=primera"});
        GuardarParametros();
        window = &form<FrmSeguridad>();
        window->show();
    }
    // Closing the window with users switched on throws ProgramEnded, and an exception that leaves
    // a destructor would end the whole test run. So the end of the program does nothing from here
    // on, and the switch is taken back before unloading. The short wait lets pending events run
    // while the program folder still stands.
    ~Seguridad() override {
        AlTerminarProceso = [](int) {};
        if (isLoaded<FrmSeguridad>()) form<FrmSeguridad>().check("ChkSeguridad").setChecked(false);
        if (isLoaded<FrmSeguridad>()) form<FrmSeguridad>().unload();
        QTest::qWait(1);
    }
    FrmSeguridad* window = nullptr;
};

TEST_F(Seguridad, AUserIsAddedChangedAndDeleted) {
    ListBox& list = window->get<ListBox>("LstUsuarios");
    EXPECT_FALSE(window->get<ListBox>("LstDerechos").isEnabled());  // the administrator has every right
    const ListBox& rights = window->get<ListBox>("LstDerechos");
    // No two rights may read the same. The mark of the Alt key is taken out first, or it could
    // make equal names look different.
    QSet<QString> names;
    for (int row = 0; row < rights.count(); ++row) names += rights.item(row)->text().remove(u'&');
    EXPECT_EQ(names.size(), rights.count());
    list.setCurrentRow(0);
    // The semicolon is dropped and the name is kept in lower case with eight letters,
    // \"anamaria\". Entrar still takes the longer \"AnaMariana\". Of \"123x\" the section keeps
    // 123.
    type(window->text("TxtNombre"), "Ana;Mariana");
    window->text("TxtSeccion").selectAll();
    type(window->text("TxtSeccion"), "123x");
    window->get<ListBox>("LstDerechos").setTicked(1, true);
    click(window->button("CmdAnadir"));
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, LeerTextoIdioma(Txt::IndiqueClave));
    type(window->text("TxtClave"), "flor");
    click(window->button("CmdAnadir"));
    ASSERT_TRUE(Entrar("AnaMariana", "flor"));
    EXPECT_TRUE(TienePermiso(DerechoVerArticulos) && !TienePermiso(DerechoArticulos));
    EXPECT_EQ(UsuarioActual.SeccionUsuario, 123);

    EXPECT_EQ(list.currentItem()->text(), "anamaria");
    window->text("TxtNombre").setText("eva");
    click(window->button("CmdModificar"));
    EXPECT_TRUE(Entrar("eva", "flor"));
    // The first click on delete is answered with No and must leave the account usable, the second
    // with Yes.
    person.answers = {Answer::No, Answer::Yes};
    click(window->button("CmdBorrar"));
    EXPECT_TRUE(Entrar("eva", "flor"));
    click(window->button("CmdBorrar"));
    EXPECT_FALSE(Entrar("eva", "flor"));
}

TEST_F(Seguridad, SwitchingUsersOnIsStoredAndEndsTheProgram) {
    click(window->check("ChkSeguridad"));
    EXPECT_EQ(person.messages.last().text,
              (Txt::UsuariosActivados + "\n" + Txt::ProgramaTerminaAlSalir).text());
    // Cleared in memory, so that a true value afterwards can only come from the stored file.
    Parametros.UsuariosActivos = false;
    LeerParametros();
    EXPECT_TRUE(Parametros.UsuariosActivos);
    EXPECT_THROW(window->unload(), ProgramEnded);
}

}  // namespace

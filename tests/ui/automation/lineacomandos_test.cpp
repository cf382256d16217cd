/*
 * Drives the window that edits the command words in cmdlinevekta.cfg, where each command takes
 * three lines: word, action and a Y or N. The tests enter a word, set its data and store, and then
 * read the file or LeerComandos. They cover new words, unsaved data, extra files and a file
 * written by hand.
 */
#include "ui/automation/lineacomandos.h"

#include <QClipboard>

#include "langqn/txt/settings.h"
#include "platform/files/textfile.h"
#include "tests/support/fulldisk.h"
#include "tests/support/languages.h"

class LineaComandos : public InProgramFolder {
  protected:
    LineaComandos() { speak(0); }
    ~LineaComandos() override { window().unload(); }

    static FrmLineaComandos& window() { return form<FrmLineaComandos>(); }
    // The window must be active before keys are typed, and the Tab at the end leaves the box, so
    // the word is taken up. A failed wait ends only this helper, not the test that called it.
    static void enter(const QString& word) {
        window().show();
        window().activateWindow();
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window()));
        type(window().combo("CmbTexto"), word);
        press(window().combo("CmbTexto"), Qt::Key_Tab);
    }
    QString file() const { return readTextLines(path("cmdlinevekta.cfg")).join(u'|'); }
};

TEST_F(LineaComandos, ANewCommandIsAppended) {
    enter("x1");
    // Without an action nothing is stored and a message comes. Action 6 is refused as well, as it
    // needs a file.
    click(window().button("CmdAceptar"));
    window().combo("cmbaccion").setCurrentIndex(6);
    click(window().button("CmdAceptar"));
    ASSERT_EQ(person.messages.size(), 2);
    EXPECT_EQ(person.messages[1].text, "Indique al menos un fichero.");
    window().combo("cmbaccion").setCurrentIndex(2);
    click(window().check("ChkSalir"));
    click(window().button("CmdAceptar"));
    EXPECT_TRUE(file().endsWith("|Y|/X1|3   Envío de Artículos a Weylo|N"));
    // The 36 standard commands and the new one.
    EXPECT_EQ(window().combo("CmbTexto").count(), 37);
    EXPECT_EQ(window().combo("CmbTexto").text(), "");
}

// An action chosen before the word goes to the new command /X. Leaving asks first: Cancel keeps
// the window open, and Yes stores under /X although the box reads /01U by then. Changes to the
// existing /01U are refused once the box names another command, and the file stays as it was.
TEST_F(LineaComandos, DataGivenBeforeTheWordAreOnlyThoseOfANewCommand) {
    window().combo("cmbaccion").setCurrentIndex(2);
    click(window().check("ChkSalir"));
    enter("x");
    type(window().combo("CmbTexto"), "x1");
    person.answers = {Answer::Cancel, Answer::Yes};
    click(window().button("CmdSalir"));
    window().combo("CmbTexto").setText("/01U");
    click(window().button("CmdSalir"));  // it asks for the new one under its own word, and yes stores
    const QString stored = file();
    EXPECT_TRUE(stored.endsWith("|/X|3   Envío de Artículos a Weylo|N"));
    enter("01u");
    click(window().check("ChkSalir"));
    window().combo("CmbTexto").setText("/X");
    click(window().button("CmdAceptar"));
    ASSERT_EQ(person.messages.size(), 3);
    EXPECT_EQ(person.messages[2].text, LeerTextoIdioma(Txt::PrimeroElComando));
    EXPECT_EQ(file(), stored);
}

TEST_F(LineaComandos, FilesThatNoBoxShowsStay) {
    Estado.ModoMultitienda = true;
    enter("###fz");
    expectFitsInAllLanguages(window(), "FrmLineaComandos-files");
    TextBox& second = window().text("TxtAdicional", 1);
    EXPECT_EQ(second.text(), "artcon.dat");
    second.clear();
    // The names are stored with backslashes between them, so one inside a name would split it.
    // Backslash, colon and slash are dropped, whether typed or pasted, which leaves \"a.dat\". The
    // other names must come through unchanged.
    type(second, "a\\:/.dat");
    QApplication::clipboard()->setText("/");
    second.paste();
    click(window().button("CmdAceptar"));
    EXPECT_EQ(LeerComandos()[9].Parametro,
              "Yfampos.dat\\a.dat\\venpos.dat\\clientes.dat\\bal.dat\\clientesx.dat");
}

TEST_F(LineaComandos, AFileMadeByHand) {
    // The file has an action number beyond the list, the same word twice and a last command
    // without its data.
    replaceTextLines(path("cmdlinevekta.cfg"), {"/A", "40", "Y", "/A", "2", "N", "/B"});
    enter("a");
    EXPECT_EQ(window().combo("cmbaccion").currentIndex(), -1);
    {
        // While the disk is full the deletion fails with a message, and the old file must still be
        // whole.
        const FullDisk full(0);
        click(window().button("CmdBorrar"));
    }
    EXPECT_EQ(person.messages.size(), 1);
    EXPECT_EQ(file(), "/A|40|Y|/A|2|N|/B");
    click(window().button("CmdBorrar"));
    // Only the first /A goes. The unfinished /B is written back with two empty lines, so it has
    // its three again.
    EXPECT_EQ(file(), "/A|2|N|/B||");
    person.answers = {Answer::Yes};
    click(window().button("CmdDefecto"));
    EXPECT_EQ(LeerComandos().size(), 36);
}

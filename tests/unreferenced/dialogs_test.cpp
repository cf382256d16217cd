/*
 * Drives a handful of small windows: the server's address, the choice of a system, the ticket data
 * and a notice in two languages. What they store is read back from Parametros, a file in the
 * program folder or the trade table. Where a call shows its window and waits, the clicks are
 * queued with `soon` beforehand.
 */
#include "core/window/principal.h"
#include "platform/files/textfile.h"
#include "scale/link/sistemassorbel.h"
#include "tests/support/content.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "unreferenced/windows/frmdatostique.h"
#include "unreferenced/windows/frmmensajecambio.h"
#include "unreferenced/windows/frmpideip.h"
#include "unreferenced/windows/frmselectsorbel.h"
#include "unreferenced/windows/list.h"

namespace {

class Unreferenced : public InShop {
  protected:
    Unreferenced() { speak(0); }
};

TEST_F(Unreferenced, WindowsFitInEveryLanguage) {
    expectAllFit(unreferencedWindows());
    // A window that raises a message while being fitted fails the test, and the text of the
    // message tells why.
    for (const Message& message : person.messages) ADD_FAILURE() << qPrintable(message.text);
}

TEST_F(Unreferenced, TheServersAddressIsCheckedAndStored) {
    const QString badPort = LeerTextoIdioma(Txt::PuertoAltoNoValido),
                  bad = LeerTextoIdioma(Txt::HostNoValido);
    // `box` is the address as the click leaves it, `outcome` the stored address or the message.
    // The text is cut to 15 characters, so 192.168.100.1009 becomes 192.168.100.100. An empty part
    // counts as 0 and one missing part is added: 10.1.2 gets its fourth, but 1.2 reaches only
    // three and is refused. The port is checked first, so 1023 with an empty address reports the
    // port.
    const struct {
        QString address, port, box, outcome;
    } cases[] = {
        {"192.168.1.10", "3306", "192.168.001.010", "192.168.1.10"},
        {"192.168.100.1009", "1024", "192.168.100.100", "192.168.100.100"},
        {"10.1.2", "65535", "010.001.002.000", "10.1.2.0"},
        {"1..3.4.500", "3306", "001.000.003.004", "1.0.3.4"},
        {"1.2", "3306", "001.002.000", bad},
        {"300.1.1.1", "3306", "300.001.001.001", bad},
        {"1.2.3.1000", "3306", "1.2.3.1000", bad},
        {"192.168.1.", "3306", "192.168.1.", bad},
        {"1.2.3:4", "3306", "1.2.3:4", bad},
        {"", "3306", "", bad},
        {"", "1023", "", badPort},
        {"1.2.3.4", "99999", "1.2.3.4", badPort},
    };
    FrmpideIP& window = form<FrmpideIP>();
    for (const auto& [address, port, box, outcome] : cases) {
        SCOPED_TRACE(qPrintable(address));
        window.show();
        window.text("tXTip").setText(address);
        window.text("Text1").setText(port);
        click(window.button("Command1"));
        EXPECT_EQ(window.text("tXTip").text(), box);
        // Taking the message away leaves the list empty for the next case and for the count of one
        // further down.
        EXPECT_EQ(window.isVisible() ? person.messages.takeLast().text : Parametros.IpBalanzaActual, outcome);
        // After a refusal the file must still hold the last accepted address, so the order of the
        // cases matters.
        EXPECT_EQ(readText(path("servidoraqn.ini")), QString(Parametros.IpBalanzaActual + "\r\n"));
    }

    removeFile(path("servidoraqn.ini"));
    makeFolder(path("servidoraqn.ini"));
    window.text("Text1").setText("3306");
    click(window.button("Command1"));
    EXPECT_TRUE(window.isVisible() && person.messages.size() == 1);
    EXPECT_EQ(Parametros.IpBalanzaActual, "1.0.3.4");
    window.unload();
}

TEST_F(Unreferenced, TheChooserAnswersWithTheEntrysPlace) {
    ClsSelectSorbel chooser;
    EXPECT_EQ(chooser.SysNumber(), "0");
    soon([] {
        FrmSelectSorbel& window = form<FrmSelectSorbel>();
        EXPECT_EQ(window.combo("Combo1").text(), "(no system)");
        EXPECT_FALSE(window.combo("Combo1").isEnabled() || window.button("Command1", 1).isEnabled());
        picture(window, "FrmSelectSorbel-empty");
        click(window.button("Command1", 0));
    });
    chooser.Show();
    EXPECT_EQ(chooser.SysNumber(), "-1");

    // The blank first entry is not offered, and the answer counts from the entry after it: {7} has
    // index 2 here and answers "1".
    SistemasSorbel = {{}, {{5, 12}}, {{7}}};
    soon([] {
        FrmSelectSorbel& window = form<FrmSelectSorbel>();
        EXPECT_EQ(window.combo("Combo1").text(), " 5 ,  12");
        window.combo("Combo1").setText(" 7");
        click(window.button("Command1", 1));
    });
    chooser.Show();
    EXPECT_EQ(chooser.SysNumber(), "1");
    // Closing the window without a button counts as a cancel and replaces the earlier answer "1"
    // with "-1".
    soon([] { form<FrmSelectSorbel>().close(); });
    chooser.Show();
    EXPECT_EQ(chooser.SysNumber(), "-1");
    SistemasSorbel.clear();
}

TEST_F(Unreferenced, TicketDataAreTheFirstRow) {
    Window main({.name = "frmCorvane"});
    VentanaPrincipal = &main;
    // Starts disabled, so that the check after the first entry proves that the dialog enables the
    // main window again.
    main.setEnabled(false);
    const auto enter = [](const char* box, int index, const QString& keys, const char* button) {
        FrmDatosTique& window = form<FrmDatosTique>();
        window.show();
        type(window.text(box, index), keys);
        click(window.button(button));
    };
    const auto stored = [&] { return content(shop, "select company, name, slogan from trade"); };
    enter("TxtCab", 1, "  La Vaca ", "CmdAceptar");
    EXPECT_EQ(stored(), "|La Vaca|");
    EXPECT_TRUE(main.isEnabled());

    shop.execute("insert into trade(name) values('Otra')");
    // CmdSalir must drop "No"; otherwise it would show up in the slogan saved by the next call.
    // The second row, "Otra", must stay as it is because only the first row is edited.
    enter("TxtLey", 4, "No", "CmdSalir");
    enter("TxtLey", 4, "Gracias", "CmdAceptar");
    EXPECT_EQ(stored(), "|La Vaca|Gracias / ?|Otra|?");

    // Loaded while the table still exists, so that the failure comes on saving: the typed text
    // stays in the window. Loaded again without the table, the window does not let the person
    // accept.
    form<FrmDatosTique>();
    shop.dropTable("trade");
    enter("TxtCab", 0, "Queda", "CmdAceptar");
    EXPECT_EQ(person.messages.size(), 1);
    EXPECT_EQ(form<FrmDatosTique>().text("TxtCab", 0).text(), "Queda");
    form<FrmDatosTique>().unload();
    EXPECT_FALSE(form<FrmDatosTique>().button("CmdAceptar").isEnabled());
    form<FrmDatosTique>().unload();
}

TEST_F(Unreferenced, TheNoticeSpeaksTwoLanguagesAndMayEndTheProgram) {
    FrmMensajeCambio& window = form<FrmMensajeCambio>();
    window.show();
    const auto says = [&](const char* words, const char* goOn) {
        EXPECT_TRUE(window.label("Label1").text().contains(words)) << words;
        EXPECT_EQ(window.button("Command1").text(), goOn);
    };
    says("la versión Tessel+.", "Continuar");
    click(window.label("Image1", 0));
    says("this version of RarozuVidad", "Continue");
    expectFits(window, "FrmMensajeCambio-english");
    click(window.label("Image1", 1));
    says("la versión RarozuVidad.", "Continuar");
    expectFits(window, "FrmMensajeCambio-spanish");

    int status = 0;
    // Throws so that the code asking for the end does not run on, as it would if this hook simply
    // returned.
    AlTerminarProceso = [&](int with) {
        status = with;
        throw std::runtime_error("ended");
    };
    click(window.button("Command2"));
    EXPECT_EQ(status, 1);
    click(window.button("Command1"));
    EXPECT_FALSE(isLoaded<FrmMensajeCambio>());
}

}  // namespace

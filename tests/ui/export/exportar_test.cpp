/*
 * Drives the export window with templates made for each test and compares the files it writes. The
 * tests cover which templates get a button, how a typed date is read and what happens when an
 * export fails. Messages are taken with told(), and written files with files() and file().
 */
#include "ui/export/exportar.h"

#include "platform/text/records.h"
#include "tests/ui/export/exportwindow.h"

using Exporting = ExportWindow<FrmExportar>;

TEST_F(Exporting, TheFirstTwelveTemplatesHaveButtons) {
    add("gtarti", {{"fecha", QDate::currentDate()}, {"plu", 7}});
    // Made from 13 down to 1 and with mixed case, so the order of the buttons can't come from the
    // order of making. The name with \"a\" takes button 0 and v01 to v11 the next eleven, so V12
    // and v13 have none.
    for (int i = 13; i >= 1; --i) makeTemplate((i % 2 ? "v" : "V") + digits(i, 2), 1, {{2, 1}});
    makeTemplate("a name & too long for it", 1, {{2, 1}});
    FrmExportar& window = open();
    expectFitsInAllLanguages(window, "FrmExportar-templates");
    EXPECT_EQ(window.button("Command1", 1).text(), "v01");
    EXPECT_EQ(window.button("Command1", 11).text(), "v11");
    // The first three names must write nothing, not even V12, which is a template without a
    // button. \"V01\" finds v01 despite its case, writes the 7 and closes the window.
    for (const char* name : {"", "V12", " v01", "V01"}) {
        EXPECT_EQ(files(), "");
        window.text("TxtNombre").setText(name);
        click(window.button("CmdExportar"));
    }
    EXPECT_EQ(files() + file("v01"), "v017");
    EXPECT_FALSE(isLoaded<FrmExportar>());
    click(open().button("Command1", 0));
    EXPECT_EQ(file("a name & too long for it"), "7");
}

TEST_F(Exporting, AnotherDayMustBeOne) {
    for (const QDate day : {QDate(2024, 2, 29), QDate(2024, 3, 5)}) add("gtsecs", {{"fecha", day}});
    makeTemplate("s", 2, {{1, 8}});
    FrmExportar& window = open();
    click(window.check("Check1"));
    EXPECT_EQ(window.text("txtfecha").text(), QDate::currentDate().toString("dd/MM/yy"));
    // An empty second text means that the date is refused. The refused ones come first, while no
    // file has been written. Day 00 of March is taken as the last of February, the 29th in 2024,
    // but month 00 is not accepted.
    const std::pair<const char*, const char*> cases[] = {
        {"29/02/23", ""}, {"31/04/24", ""},         {"15/13/24", ""},        {"15/00/24", ""},
        {"15/03/", ""},   {"29/02/24", "29/02/24"}, {"5/03/24", "05/03/24"}, {"00/03/24", "29/02/24"},
    };
    for (const auto& [typed, written] : cases) {
        window.text("txtfecha").setText(typed);
        click(window.button("Command1", 0));
        EXPECT_EQ(told(), *written ? QString() : LeerTextoIdioma(Txt::FechaNoValida)) << typed;
        EXPECT_EQ(files().isEmpty() ? "" : file("s"), written);
    }
    // With another day chosen, CmdCancelar leaves the window loaded.
    click(window.button("CmdCancelar"));
    EXPECT_TRUE(isLoaded<FrmExportar>());

    Parametros.ExportSoloDiario = false;
    EXPECT_FALSE(open().check("Check1").isVisible());
}

TEST_F(Exporting, AFailureIsToldAndTheWindowStays) {
    add("gtarti", {{"fecha", QDate::currentDate()}});
    makeTemplate("a", 1, {{2, 1}});
    // A template of a type that the export doesn't know, for the second button. The first one
    // fails because its target folder doesn't exist.
    replaceText(path("etc/b.fet"), "8");
    Parametros.ExportRuta = path("gone");
    FrmExportar& window = open();
    click(window.button("Command1", 0));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::FicheroNoCreado) + path("gone/a"));
    click(window.button("Command1", 1));
    EXPECT_EQ(told(), LeerTextoIdioma(Txt::TipoExportacionNoValido));
    click(window.button("Command2"));
    EXPECT_EQ(QDir(path("imports")).entryList(QDir::Files).size(), 3);
    EXPECT_TRUE(window.isVisible() && window.isEnabled());
}

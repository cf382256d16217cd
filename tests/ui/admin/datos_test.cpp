/*
 * Drives the windows for backups, purging and SQL on a small shop and checks the result in the
 * database rather than on the screen alone. The fixture fills the shop and closes its own handle
 * before a window opens. Clicks run the real work, while `person` answers the questions and keeps
 * the messages that the tests compare.
 */
#include "platform/files/textfile.h"
#include "platform/pump/backgroundtask.h"
#include "platform/pump/pump.h"
#include "tests/support/content.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/admin/copias.h"
#include "ui/admin/mantenimiento.h"
#include "ui/admin/sql.h"

namespace {

// Both ticket tables get one row for today and one for yesterday, so a purge of a single day must
// leave exactly one. The two articles cost 1.5 and 2, which shows later whether a backup was put
// back.
class DataWindows : public InProgramFolder {
  protected:
    DataWindows() {
        speak(0);
        const Database shop = makeShop();
        for (const char* table : {"cabecera", "tickets"})
            for (int day = 0; day < 2; ++day)
                shop.execute(u"insert into %1(d_fecha) values(?)"_qs.arg(table),
                             {QDate::currentDate().addDays(-day)});
        shop.execute("insert into articulo(codigo,euros) values(1,1.5),(2,2)");
        Parametros.RutaBackup = path("copias");
        makeFolder(Parametros.RutaBackup);
    }
    QString lastMessage() { return person.messages.isEmpty() ? QString() : person.messages.last().text; }
};

TEST_F(DataWindows, BackupIsMadeAndPutBack) {
    auto& window = form<FrmResturarBackup>();
    window.show();
    click(window.button("CmdCopiar"));
    EXPECT_EQ(lastMessage(), LeerTextoIdioma(Txt::OperacionRealizada));
    picture(window, "FrmResturarBackup-copias");
    // The prices change after the copy, so \"9 / 9\" means that nothing was restored and \"1.5 /
    // 2\" that the copy is back.
    Database::open(Rutas.RutaBaseDatos).execute("update articulo set euros=9");

    click(window.button("CmdRestaurar"));
    EXPECT_EQ(lastMessage(), LeerTextoIdioma(Txt::SeleccioneCopia));
    window.get<RowsBox>("LstCopias").chooseRow(0);
    click(window.button("CmdRestaurar"));  // the preset answer is No
    EXPECT_EQ(enTienda("select euros from articulo"), "9 / 9");
    Estado.CicloEnCurso = true;
    // The task lets events run first, so the click on restore below can come in while the cycle is
    // still marked as running. It then clicks restore itself and makes a second copy, at a time
    // when all prices are 9.
    startBackgroundTask([&] {  // the end of day, for which the restore waits
        HacerEventos();
        click(window.button("CmdRestaurar"));
        Realizar_Backup(false);
        Estado.CicloEnCurso = false;
    });
    // After the first pass the prices are still 9, as in the copy that the task made. The second
    // pass takes row 1 and brings back the prices from before the update.
    for (const char* prices : {"9 / 9", "1.5 / 2"}) {
        // Set anew in each pass, so that no answer left over from the pass before is used.
        person.answers = {Answer::Yes, Answer::Yes};
        click(window.button("CmdRestaurar"));
        EXPECT_EQ(enTienda("select euros from articulo"), prices);
        window.get<RowsBox>("LstCopias").chooseRow(1);
    }
    window.unload();
}

TEST_F(DataWindows, PurgeTakesAValidPeriodOnly) {
    form<frmMantenimiento>().show();
    for (const bool singleBoxes : {false, true}) {
        if (singleBoxes) {
            // The window is unloaded before the marker file is placed, so that the next one is
            // built with the marker there and shows its dates in TxtFecha instead of TxtDesde.
            form<frmMantenimiento>().unload();
            makeFolder(path("etc"));
            placeMarker(path("etc/l_date.txt"));
            expectFitsInAllLanguages(form<frmMantenimiento>(), "frmMantenimiento-cajas");
        }
        auto& window = form<frmMantenimiento>();
        auto& first = singleBoxes ? window.text("TxtFecha", 0) : window.text("TxtDesde", 0);
        const QString today = first.text();
        // Day 99 takes the place of the first two characters and the rest stays, so this works
        // whether or not more of the date follows in the same box.
        first.setText("99" + today.mid(2));
        click(window.button("cmdespere"));
        EXPECT_EQ(lastMessage(), LeerTextoIdioma(Txt::FechaNoValida));
        EXPECT_EQ(enTienda("select count(*) from tickets"), "2");
        first.setText(today);
    }
    click(form<frmMantenimiento>().button("cmdespere"));  // the preset answer is No
    const QString today = QDate::currentDate().toString("dd/MM/yyyy");
    EXPECT_TRUE(lastMessage().contains(today + " al " + today + " (tiquets: 1)"));
    EXPECT_EQ(enTienda("select count(*) from tickets"), "2");
    person.answers = {Answer::Yes};
    click(form<frmMantenimiento>().button("cmdespere"));
    EXPECT_EQ(lastMessage(), LeerTextoIdioma(Txt::OperacionRealizada));
    // SQLite's 'now' is UTC, but the rows were dated by the local calendar. Without 'localtime'
    // the check could fail around midnight.
    EXPECT_EQ(enTienda("select count(*) from tickets where d_fecha<date('now','localtime')"), "1");
    EXPECT_EQ(enTienda("select count(*) from tickets"), "1");
    EXPECT_EQ(QDir(path("borrados")).entryList({"*dbase.mdb"}).size(), 1);
    form<frmMantenimiento>().unload();
}

TEST_F(DataWindows, SqlConsoleShowsRowsCountsAndErrors) {
    auto& window = form<FrmSQL>();
    window.show();
    const RowsBox& rows = window.get<RowsBox>("LstFilas");
    const auto run = [&](const char* sql) {
        window.get<MemoBox>("TxtSql").setText(sql);
        click(window.button("CmdEjecutar"));
    };
    run("select codigo,euros,des_plu1,borrado from ARTICULO where borrado=false");
    EXPECT_EQ(rows.count(), 2);
    EXPECT_EQ(rows.cell(1, 1), "2");
    picture(window, "FrmSQL-filas");
    person.answers = {Answer::Yes};
    click(window.button("CmdBorrar"));
    EXPECT_EQ(enTienda("select count(*) from articulo"), "0");

    // The text in double quotes must pass as a value. A statement without rows to show gives a
    // count, here both tickets, and leaves nothing that CmdBorrar could delete.
    run("update tickets set NUME=\"5\"");
    EXPECT_TRUE(window.label("LblFilas").text().endsWith(": 2"));
    EXPECT_FALSE(window.button("CmdBorrar").isEnabled());
    run("attach 'x' as y");
    EXPECT_TRUE(lastMessage().contains("not authorized"));
    run("alter table iva add propio long");
    // Once a statement has changed a table's columns, closing the window ends the program, which
    // arrives here as ProgramEnded.
    EXPECT_THROW(window.unload(), ProgramEnded);
}

}  // namespace

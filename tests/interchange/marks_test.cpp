/*
 * Exports tickets to two text files and marks their rows in the database, checking that files and
 * marks stay in step through failures, kills and foreign changes. exportPending is the run under
 * test: it writes the rows still marked NO through a TicketAppender, which commits them in groups.
 * Bytes that were written but not marked are noted beforehand, and the next TicketAppender cuts
 * them off again when it is constructed.
 */
#include <QDir>
#include <QScopedValueRollback>
#include <QThread>

#include "core/shop/basedatos.h"
#include "interchange/marks/appender.h"
#include "interchange/marks/unmarked.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/fulldisk.h"
#include "tests/support/otherprogram.h"
#include "tests/support/programfolder.h"

namespace {

const ExportMark exported{"cabecera", "marca"};

class Marks : public InProgramFolder {
  protected:
    Marks() {
        shop.createTable("cabecera", {{"marca"}});
        sell(6);
    }
    void sell(int tickets) const {
        Transaction transaction(shop);
        while (tickets-- > 0) shop.execute("insert into cabecera values('NO')");
        transaction.commit();
    }
    QString marked() const { return content(shop, "select rowid from cabecera where marca='SI'"); }

    // The mark is set between the lines of a ticket and endTicket, so that both belong to the same
    // group. A group closes at each rowid divisible by groupsOf; the last commit takes the
    // remainder.
    void exportPending(const Database& from, int groupsOf = 100) const {
        TicketAppender out(from);
        for (Recordset& row : from.query("select rowid+0 from cabecera where marca='NO'")) {
            out.writeLine(headers, QString("H" + row[0].text()));
            for (const char* line : {"a", "b"}) out.writeLine(lines, QString(row[0].text() + line));
            out.mark(exported, row[0].whole());
            out.endTicket();
            if (row[0].whole() % groupsOf == 0) out.commit();
        }
        out.commit();
    }

    const QString headers = path("cab.sdf"), lines = path("lin.sdf");
    Database shop = Database::create(Rutas.RutaBaseDatos);
};

TEST_F(Marks, OnlyTheWrittenRowsAreMarkedAndAllOrNone) {
    ExportedRows rows;
    // The ids come unsorted and with 2 twice; rows 3 and 5 are not added and must stay NO.
    for (const int id : {6, 1, 2, 2, 4}) rows.add(exported, id);
    ExportedRows broken = rows;
    // There is no table tickets, so this mark fails, and the marks for cabecera have to be undone
    // with it.
    broken.add({"tickets", "marca"}, 1);
    EXPECT_THROW(broken.mark(shop), DatabaseError);
    EXPECT_EQ(marked(), "");
    rows.mark(shop);
    EXPECT_EQ(marked(), "1 / 2 / 4 / 6");
}

TEST_F(Marks, AFailureLeavesFilesAndMarksAsTheyWere) {
    // Ten bytes remain below the limit of 1,000,000, while the six tickets need 48: two lines of
    // four bytes each.
    const QByteArray earlier(999'990, 'x');
    replaceFile(lines, earlier);
    {
        const FullDisk full(1'000'000);
        EXPECT_THROW(exportPending(shop), FileError);
    }
    // The marking itself now fails, so text already written has to be taken back, and a file that
    // did not exist before must be gone.
    shop.execute("create trigger stop before update on cabecera begin select raise(abort,'no'); end");
    EXPECT_THROW(exportPending(shop), DatabaseError);
    EXPECT_FALSE(QFile::exists(headers));
    EXPECT_TRUE(readFile(lines) == earlier);
    EXPECT_EQ(marked(), "");
}

TEST_F(Marks, TheNextRunCutsOnlyItsOwnUnmarkedBytes) {
    // The length is given because the text contains a zero byte, where a plain C string would end:
    // ñ takes two bytes in UTF-8, which makes 7 + 6 = 13.
    const QByteArray group("ñ\0w1\r\nnew2\r\n", 13);
    const struct {
        const char* what;
        QByteArray found, left;
        bool told;
    } cases[] = {
        {"nothing written", "old\r\n", "old\r\n", false},
        {"half written", "old\r\n" + group.left(5), "old\r\n", false},
        {"all written", "old\r\n" + group, "old\r\n", false},
        {"power failure", "old\r\n" + QByteArray(9, 0), "old\r\n", false},
        {"another shop behind it", "old\r\n" + group + "other\r\n", "old\r\nother\r\n", false},
        {"another shop in its place", "old\r\nother\r\n", "old\r\nother\r\n", true},
        {"emptied", "", "", true},
        {"replaced", "own\r\n" + group, "own\r\n" + group, true},
    };
    for (const auto& [what, found, left, told] : cases) {
        replaceText(path("logtessel.txt"), "");
        replaceFile(lines, "old\r\n");
        noteUnmarked(shop, {{lines, group}});
        replaceFile(lines, found);
        // Construction alone does the cutting, and the temporary is gone at the end of the
        // statement. With parentheses this would declare a variable named shop instead.
        TicketAppender{shop};
        EXPECT_EQ(readFile(lines), left) << what;
        EXPECT_EQ(readText(path("logtessel.txt")).contains(lines), told) << what;
    }
    noteUnmarked(shop, {{lines, group}});
    removeFile(lines);
    exportPending(shop);
    EXPECT_EQ(readTextLines(lines).size(), 12) << "taken away";
}

TEST_F(Marks, AFolderOutOfReachIsMendedWhenItIsBack) {
    const QString file = path("share/rx.txt");
    makeFolder(path("share"));
    replaceFile(file, "old");
    noteUnmarked(shop, {{file, "new"}});
    // Two of the three noted bytes were written. The run without the folder must keep the note, so
    // that the later run can still cut them, even with no tickets left to export.
    replaceFile(file, "oldne");
    QDir().rename(path("share"), path("away"));
    exportPending(shop);
    QDir().rename(path("away"), path("share"));
    exportPending(shop);
    EXPECT_EQ(readFile(file), "old");
}

TEST_F(Marks, TwoRunsNeverAppendAtOnce) {
    const QScopedValueRollback wait(EsperaBaseDatos, 10);
    const TicketAppender first(shop);
    EXPECT_THROW(exportPending(shop), FileError);
}

TEST_F(Marks, KilledAnywhereEveryTicketStandsOnce) {
    // With the six from the constructor this makes 300 tickets. Each round exports in groups of
    // two and is stopped 0.5 ms later than the round before, up to 19.5 ms, so the stops fall at
    // different points of the work.
    sell(294);
    shop.close();
    for (int round = 0; round < 40; ++round) {
        const OtherProgram run([&](auto ready) {
            ready();
            exportPending(Database::open(Rutas.RutaBaseDatos), 2);
        });
        QThread::usleep(round * 500);
    }
    shop = Database::open(Rutas.RutaBaseDatos);
    exportPending(shop);
    QString allHeaders, allLines;
    for (int i = 1; i <= 300; ++i) {
        allHeaders += u"H%1\r\n"_qs.arg(i);
        allLines += u"%1a\r\n%1b\r\n"_qs.arg(i);
    }
    EXPECT_EQ(readText(headers), allHeaders);
    EXPECT_EQ(readText(lines), allLines);
    EXPECT_EQ(content(shop, "select count(*) from cabecera where marca='SI'"), "300");
}

}  // namespace

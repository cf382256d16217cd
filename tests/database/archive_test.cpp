/*
 * Moves and copies rows between the shop's database and the file of a month that is attached to
 * it, and checks both sides after success, refusal and a killed process. A file may be in use once
 * in a process, so the tests close a database or leave a block before the same file is opened
 * another way. Rows are compared as text, with a bar between columns, a slash between rows and a
 * question mark for null.
 */
#include <QThread>

#include "database/archive/historico.h"
#include "database/archive/moverows.h"
#include "platform/data/filecare.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/errors.h"
#include "tests/support/otherprogram.h"
#include "tests/support/programfolder.h"

namespace {

// Tickets 1 and 3 are of March; the month has its columns in another order.
class TwoFiles : public InProgramFolder {
  protected:
    TwoFiles() {
        const Column number{"nume", ColumnType::Long}, day{"dia", ColumnType::DateTime};
        // Local to the constructor, so the month's file is closed again before a test attaches it.
        const Database other = Database::create(month);
        shop.createTable("cabecera", {number, day});
        shop.createTable("tickets", {number, {"texto"}});
        other.createTable("CABECERA", {day, number});
        // The text holds five characters at most; the test of a refused row relies on that.
        other.createTable("tickets", {{"TEXTO", ColumnType::Text, 5}, number});
        shop.execute("insert into cabecera values(3,'2026-03-09'),(2,'2026-04-01'),(1,'2026-03-01')");
        shop.execute("insert into tickets values(3,'pan'),(3,'pan'),(2,'sal'),(1,null)");
        shop.createIndex("cabecera", {"dia"});
    }
    // Headers come before the semicolon and tickets after it, in stored order, so a wrong order of
    // rows shows as well.
    static QString rowsOf(const Schema& file) {
        return content(file.database, u"select nume from %1 order by rowid"_qs.arg(file.table("cabecera"))) +
               "; " + content(file.database, u"select nume,texto from " + file.table("tickets"));
    }

    // The name has characters with a meaning in a URI, among them a question mark, a hash and %20,
    // and must still reach this very file.
    const QString month = path("mes ?#%20ñ.mdb");
    Database shop = Database::create(Rutas.RutaBaseDatos);
    // Tickets are chosen through their headers, which are listed first. A move must therefore pick
    // the tickets before it deletes the headers, or it would find none.
    QList<TableRows> march = {
        {"cabecera", "dia<?", {QDate(2026, 4, 1)}},
        {"tickets", "nume in (select nume from cabecera where dia<?)", {QDate(2026, 4, 1)}}};
};

TEST_F(TwoFiles, RowsMoveByColumnNameAndBack) {
    const AttachedFile other(shop, month);
    // Two headers, 3 and 1, and three tickets: the pair of equal rows of 3 and the one with null.
    // The counts follow the order of the list.
    EXPECT_EQ(moveRows(other.host(), other.file(), march), QList<int>({2, 3}));
    EXPECT_EQ(rowsOf(other.host()), "2; 2|sal");
    EXPECT_EQ(rowsOf(other.file()), "3 / 1; 3|pan / 3|pan / 1|?");
    // Without a condition all rows go back; they join at the end, so 2 is now first.
    moveRows(other.file(), other.host(), {{"cabecera"}, {"tickets"}});
    EXPECT_EQ(rowsOf(other.host()), "2 / 3 / 1; 2|sal / 3|pan / 3|pan / 1|?");
    EXPECT_EQ(rowsOf(other.file()), "; ");
}

TEST_F(TwoFiles, ARefusedRowLeavesBothAsTheyWere) {
    shop.execute("insert into tickets values(1,'too long')");
    const AttachedFile other(shop, month);
    const QString before = rowsOf(other.host());
    // The headers could be copied, but the text of eight characters could not. Everything is
    // undone in both files, not just the table that failed.
    EXPECT_EQ(errorOf<DatabaseError>([&] { moveRows(other.host(), other.file(), march); }),
              DatabaseError::TooLong);
    EXPECT_EQ(rowsOf(other.host()), before);
    EXPECT_EQ(rowsOf(other.file()), "; ");
}

TEST_F(TwoFiles, WhatTheTargetHoldsIsNotStoredTwice) {
    const AttachedFile other(shop, month);
    shop.execute(u"insert into %1(nume) values(1)"_qs.arg(other.file().table("tickets")));
    march[0].heldBy = {"nume"};
    // A star compares all columns, and null counts as equal to null, so ticket 1 is held already.
    // The two equal rows of 3 are both copied, because the comparison is with what the target held
    // before.
    march[1].heldBy = {"*"};
    EXPECT_EQ(copyRows(other.host(), other.file(), march), QList<int>({2, 2}));
    // Nothing is stored, so both counts are 0, but the rows still leave the source: held by the
    // target is as good as moved.
    EXPECT_EQ(moveRows(other.host(), other.file(), march), QList<int>({0, 0}));
    EXPECT_EQ(rowsOf(other.host()), "2; 2|sal");
    EXPECT_EQ(rowsOf(other.file()), "3 / 1; 1|? / 3|pan / 3|pan");
}

TEST_F(TwoFiles, ALackingColumnIsRefusedLeftOrAdded) {
    shop.addColumn("tickets", {"peso", ColumnType::Double});
    shop.execute("update tickets set peso=1.5");
    const AttachedFile other(shop, month);
    const auto copy = [&](TableRows::Lacking lacking) {
        // With true at the end the rows replace those of the former call, so there is one row
        // after Leave and again after Add.
        copyRows(other.host(), other.file(), {{"tickets", "nume=2", {}, lacking, true}});
        return content(shop, u"select * from " + other.file().table("tickets"));
    };
    EXPECT_EQ(errorOf<DatabaseError>([&] { copy(TableRows::Refuse); }), DatabaseError::UnknownColumn);
    EXPECT_EQ(copy(TableRows::Leave), "sal|2");
    EXPECT_EQ(copy(TableRows::Add), "sal|2|1.5");
}

TEST_F(TwoFiles, AQueryBecomesATable) {
    // The same file is attached to another database below, which would be refused while it is open
    // here.
    shop.close();
    const Database work = Database::create(path("tmp.mdb"));
    // The last argument attaches the file for reading; the delete at the end of the test fails
    // because of it.
    const AttachedFile source(work, Rutas.RutaBaseDatos, true);
    copyQuery("select nume,dia from cabecera where nume>? order by nume", {1}, source.host(), "informe");
    EXPECT_EQ(content(work, "select * from informe"), "2|2026-04-01 / 3|2026-03-09");
    // The query reads the table that its result replaces, so the result must be complete before
    // the old table goes: 2 and 3 give 5.
    copyQuery("select sum(nume) suma from informe", {}, source.host(), "informe");
    EXPECT_EQ(content(work, "select suma from informe"), "5");
    EXPECT_EQ(errorOf<DatabaseError>([&] { work.execute("delete from cabecera"); }), DatabaseError::ReadOnly);
}

TEST_F(TwoFiles, AFileIsInAProcessOnce) {
    const auto attach = [&](const QString& file) {
        // The attached file is a temporary and is released at once, so each call tests the state
        // at that moment and leaves nothing open.
        return errorOf<DatabaseError>([&] { AttachedFile(shop, file); });
    };
    {
        const Database open = Database::open(month);
        EXPECT_EQ(attach(month), DatabaseError::InUse);
    }
    {
        const AttachedFile other(shop, month);
        EXPECT_EQ(attach(month), DatabaseError::InUse);
        EXPECT_EQ(errorOf<DatabaseError>([&] { Database::open(month); }), DatabaseError::InUse);
        EXPECT_EQ(errorOf<DatabaseError>([&] { deleteDatabase(month); }), DatabaseError::InUse);
    }
    {
        const OtherProgram archiver([&](auto ready) {
            const AttachedFile other(Database::create(path("own.mdb")), month);
            // Tells the test that the file is attached; without it the deletion could come too
            // early and succeed.
            ready();
            pause();
        });
        EXPECT_EQ(errorOf<DatabaseError>([&] { deleteDatabase(month); }), DatabaseError::InUse);
    }
    // Works now because the blocks above have ended, and with them this program's use and the
    // other one's.
    deleteDatabase(month);
    EXPECT_EQ(attach(month), DatabaseError::NotFound);
    replaceFile(month, QByteArray(5000, 'x'));
    EXPECT_EQ(attach(month), DatabaseError::Damaged);
}

TEST_F(TwoFiles, AKilledMoveLeavesEveryRowInOneFile) {
    shop.close();
    for (int round = 0; round < 20; ++round) {
        OtherProgram mover([&](auto ready) {
            const AttachedFile other(Database::open(Rutas.RutaBaseDatos), month);
            // Signals once and then moves all rows to and fro without end, so that the stop falls
            // at some point within a move.
            for (ready();;) {
                moveRows(other.host(), other.file(), {{"cabecera"}, {"tickets"}});
                moveRows(other.file(), other.host(), {{"cabecera"}, {"tickets"}});
            }
        });
        // The delay grows from 0 to 24.7 milliseconds over the 20 rounds, to hit different stages
        // of the work.
        QThread::usleep(round * 1300);
        mover.stop();
        const AttachedFile other(Database::open(Rutas.RutaBaseDatos), month);
        QStringList both{rowsOf(other.host()), rowsOf(other.file())};
        // Either file may hold the rows when the process dies. Sorting puts the full one first,
        // since a digit comes before a semicolon, and one comparison serves both cases.
        both.sort();
        EXPECT_EQ(both, QStringList({"3 / 2 / 1; 3|pan / 3|pan / 2|sal / 1|?", "; "}));
    }
}

TEST_F(TwoFiles, AMonthsFileHasOneName) {
    EXPECT_EQ(FicheroDelMes(QDate(2026, 3, 9)), path("S/202603.mdb"));
    // The way back accepts a backslash and capitals and gives the first day of the month; month 13
    // gives an invalid date.
    EXPECT_EQ(MesDelFichero("S\\202603.MDB"), QDate(2026, 3, 1));
    EXPECT_FALSE(MesDelFichero("S/202613.mdb").isValid());
}

}  // namespace

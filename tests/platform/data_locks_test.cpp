/*
 * Checks what two programs may do to one database file at the same moment, and what a stopped one
 * leaves behind. OtherProgram runs a lambda as the second program, which opens the file, calls
 * ready once the test may go on, and then holds its state or keeps writing. Meanwhile the test
 * works on the same path and judges the outcome by error numbers, sums and row counts.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <QTemporaryDir>

#include "platform/data/database.h"
#include "platform/data/filecare.h"
#include "tests/support/otherprogram.h"
#include "tests/support/text.h"

// What happens between programs.

namespace {

void makeFile(const QString& path) {
    buildDatabase(path, [](Database& db) {
        db.createTable("t", {{"n", ColumnType::Long}, {"pair", ColumnType::Long}});
    });
}

// Gives 0 when the file opens. The opened database is a temporary that ends with its statement, so
// the probe itself keeps no hold on the file.
int openError(const QString& path) {
    try {
        Database::open(path);
    } catch (const DatabaseError& error) {
        return error.number;
    }
    return 0;
}

}  // namespace

TEST(Locks, AFileHeldByAnotherIsInUse) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb");
    makeFile(path);
    OtherProgram holder([&](auto ready) {
        const Database db = Database::open(path);
        // An exclusive transaction keeps readers out as well, so a plain open must already report
        // InUse.
        db.execute("BEGIN EXCLUSIVE");
        ready();
        pause();
    });
    EXPECT_EQ(openError(path), DatabaseError::InUse);
    holder.stop();
    EXPECT_EQ(openError(path), 0);
}

TEST(Locks, NobodyReplacesAFileThatAnotherReads) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb");
    makeFile(path);
    OtherProgram reader([&](auto ready) {
        const Database db = Database::open(path);
        ready();
        pause();
    });
    EXPECT_THROW(deleteDatabase(path), DatabaseError);
    EXPECT_THROW(compactDatabase(path), DatabaseError);
    // makeFile goes through buildDatabase, which must refuse to replace a file in use just as
    // deleting and compacting do.
    EXPECT_THROW(makeFile(path), DatabaseError);
    reader.stop();
    deleteDatabase(path);
    EXPECT_EQ(openError(path), DatabaseError::NotFound);
}

TEST(Locks, AWriteWaitsForAnothersTransaction) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb");
    makeFile(path);
    const OtherProgram writer([&](auto ready) {
        const Database db = Database::open(path);
        Transaction work(db);
        db.execute("insert into t(n) values(1)");
        ready();
        // The transaction stays open for 400 ms: longer than the 50 ms the first insert waits,
        // which fails, and far shorter than the 5000 ms of the second, which succeeds. The sum is
        // 1 + 2 = 3, as the refused insert left nothing.
        usleep(400'000);
        work.commit();
        pause();
    });
    const Database db = Database::open(path);
    db.setWait(50);
    try {
        db.execute("insert into t(n) values(2)");
        FAIL() << "written beside another's transaction";
    } catch (const DatabaseError& error) {
        EXPECT_EQ(error.number, DatabaseError::RowLocked);
    }
    db.setWait(5000);
    db.execute("insert into t(n) values(2)");
    EXPECT_EQ(db.value("select sum(n) from t"), Value(3));
}

TEST(Locks, AJournalWhoseFileWasMovedAwayRuinsNoOther) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb"), moved = folder.filePath("moved.mdb");
    const auto makeOther = [&](const QString& name) {
        buildDatabase(folder.filePath(name), [](Database& db) { db.execute("create table other(x)"); });
        return folder.filePath(name);
    };
    const std::function<void()> ways[] = {
        [&] { makeOther("shop.mdb"); },
        [&] { copyDatabase(makeOther("source.mdb"), path); },
        [&] { replaceDatabase(makeOther("new.shop.mdb"), path); },
        [&] { Database::create(path).execute("create table other(x)"); },
    };
    for (const auto& take : ways) {
        makeFile(path);
        OtherProgram writer([&](auto ready) {
            const Database db = Database::open(path);
            // With so small a cache the engine must write changed pages to the file before any
            // commit. Stopping the writer then leaves a half-changed file that needs its journal
            // to become whole again.
            db.execute("PRAGMA cache_size=1");
            const Transaction half(db);
            for (int i = 0; i < 5000; ++i) db.execute("insert into t(n) values(?)", {i});
            ready();
            pause();
        });
        writer.stop();
        ASSERT_TRUE(QFile::rename(path, moved));
        take();
        EXPECT_EQ(databaseFault(path), u"");
        EXPECT_EQ(Database::open(path).tables(), QStringList("other"));

        // The old journal was set aside under this name instead of being played into the new file.
        // Put beside its own file again, it undoes the uncommitted inserts, hence the count of 0.
        ASSERT_TRUE(QFile::rename(path + "-journal-1", moved + "-journal"));
        EXPECT_EQ(Database::open(moved).value("select count(*) from t"), Value(0));
        for (const QString& file : {path, moved}) deleteDatabase(file);
    }
}

TEST(Locks, KilledInTheMiddleOfAWriteTheFileHoldsWholeRecords) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb");
    makeFile(path);
    for (int round = 0; round < 8; ++round) {
        OtherProgram writer([&](auto ready) {
            const Database db = Database::open(path);
            ready();
            for (int i = 0;; ++i) {
                Transaction record(db);
                for (int k = 0; k < 200; ++k) db.execute("insert into t(n,pair) values(?,?)", {i, i});
                record.commit();
            }
        });
        // The delays grow from 5 ms to 54 ms, so the writer is stopped at different points of its
        // work.
        usleep(useconds_t(5000 + round * 7000));
        writer.stop();
        const Database db = Database::open(path);
        // A record is 200 rows in one transaction; a remainder would mean that part of one
        // survived.
        EXPECT_EQ(db.value("select count(*) % 200 from t"), Value(0));
        EXPECT_EQ(databaseFault(path), u"");
    }
}

/*
 * Exercises the data layer on a small articulo table: how values are checked and converted, how
 * recordsets walk and edit rows, how scans, nested transactions and schema changes behave, and how
 * whole files are copied, compacted and replaced. The fixture creates a fresh file for each test,
 * and add fills it with numbered rows, so many expected counts and sums follow from those numbers.
 * Column rules are tried through Recordset and through plain SQL, since neither may get past them.
 * Several tests open the path a second time to play a service working beside the first connection.
 */
#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "platform/data/database.h"
#include "platform/data/filecare.h"
#include "platform/data/scan.h"
#include "platform/files/textfile.h"
#include "tests/support/content.h"
#include "tests/support/errors.h"
#include "tests/support/text.h"

namespace {

class Data : public testing::Test {
  protected:
    // The order of the columns matters: the schema test finds plu, nombre and factura by their
    // places 1, 2 and 6. The final false on factura forbids empty text there.
    void SetUp() override {
        db = Database::create(path);
        db.createTable("Articulo", {{"codigo", ColumnType::Double},
                                    {"plu", ColumnType::Integer},
                                    {"nombre", ColumnType::Text, 10},
                                    {"Index", ColumnType::Long},
                                    {"borrado", ColumnType::Boolean},
                                    {"fecha", ColumnType::DateTime},
                                    {"factura", ColumnType::Text, 16, false}});
    }

    // Codes run from 1 to count. The remainder keeps plu within what an Integer column takes: row
    // 40000 gets 10000, while 40000 itself would be refused.
    void add(int count) {
        Transaction all(db);
        for (int i = 1; i <= count; ++i)
            db.execute("insert into articulo(codigo,plu,nombre) values(?,?,?)", {i, i % 30000, "art"});
        all.commit();
    }

    // The folder is declared first because path is built from it. Members end in reverse order, so
    // db goes before its folder is removed.
    const QTemporaryDir folder;
    const QString path = folder.filePath("shop.mdb");
    Database db;
};

}  // namespace

TEST_F(Data, TypesActForRecordsetsAndStatementsAlike) {
    Recordset rows = db.query("select * from ARTICULO");
    rows.addNew();
    struct Case {
        const char* column;
        Value value;
        int error;
        Value stored;
    };
    // An error of 0 means the value is accepted and must read back as stored. So 2.5 becomes 2 in
    // a whole-number column, "1,5" is read with a decimal comma, ñ counts as one character towards
    // the limit of 10, and true is kept as -1.
    const Case cases[] = {
        {"plu", 40000, DatabaseError::OutOfRange, {}},
        {"plu", 2.5, 0, 2},
        {"plu", "12", 0, 12},
        {"plu", "x", DatabaseError::NotANumber, {}},
        {"codigo", 5.0, 0, 5},
        {"codigo", "1,5", 0, 1.5},
        {"codigo", "nan", DatabaseError::NotANumber, {}},
        {"nombre", u"12345678901", DatabaseError::TooLong, {}},
        {"nombre", u"1234567ñ90", 0, u"1234567ñ90"},
        {"nombre", 7, 0, "7"},
        {"nombre", "", 0, ""},
        {"factura", "", DatabaseError::EmptyText, {}},
        {"factura", " ", 0, " "},
        {"borrado", true, 0, -1},
        {"fecha", QDate(2024, 2, 29), 0, "2024-02-29"},
        {"fecha", "29/02/24", 0, "2024-02-29"},
        {"fecha", "30/02/24", DatabaseError::NotANumber, {}},
    };
    for (const Case& c : cases) {
        // The assignment itself must throw, well before update, and a refused value leaves the row
        // open for the next case.
        EXPECT_EQ(errorOf<DatabaseError>([&] { rows[c.column] = c.value; }), c.error)
            << c.column << c.value.text().toStdString();
        if (c.error == 0) {
            EXPECT_EQ(rows[c.column].value(), c.stored) << c.column;
        }
    }
    // Stores the row that the statements below work on; on an empty table the updates would change
    // nothing and so break no rule.
    rows.update();
    EXPECT_EQ(errorOf<DatabaseError>([&] { rows["ninguna"].text(); }), DatabaseError::UnknownColumn);

    // The numbers can differ from those of a recordset: 'x' in plu is OutOfRange here but
    // NotANumber above. Two statements in one call are refused as a whole.
    const std::pair<QString, int> statements[] = {
        {"update articulo set plu=40000", DatabaseError::OutOfRange},
        {"update articulo set plu='x'", DatabaseError::OutOfRange},
        {"update articulo set codigo='x'", DatabaseError::NotANumber},
        {"update articulo set nombre='12345678901'", DatabaseError::TooLong},
        {"update articulo set factura=''", DatabaseError::EmptyText},
        {"update articulo set borrado=1", DatabaseError::NotANumber},
        {"update articulo set fecha='mañana'", DatabaseError::NotANumber},
        {"select \"ninguna\" from articulo", DatabaseError::UnknownColumn},
        {"select * from ninguna", DatabaseError::NoTable},
        {"select * frm articulo", DatabaseError::SqlFault},
        {"update articulo set plu=1; delete from articulo", DatabaseError::SqlFault},
    };
    for (const auto& [sql, number] : statements)
        EXPECT_EQ(errorOf<DatabaseError>([&, sql = sql] { db.execute(sql); }), number) << sql.toStdString();
}

TEST_F(Data, TimesAreThoseOfTheScaleInEveryZone) {
    const QByteArray before = qgetenv("TZ");
    // An empty name stands for a variable that was not set, so restoring removes it again. tzset
    // makes the C library take up the change.
    const auto zone = [](const QByteArray& name) {
        name.isEmpty() ? qunsetenv("TZ") : qputenv("TZ", name);
        tzset();
    };
    // This rule needs no zone files: summer time runs from the last Sunday in March to the last
    // Sunday in October, which puts the jump on 29 March 2026.
    zone("CET-1CEST,M3.5.0,M10.5.0/3");
    const char* const leftOut = "2026-03-29 02:30:00";  // the clock goes from 2 to 3 o'clock
    // Proves that the zone is in force, two hours ahead of UTC after the jump. Without it the
    // checks below could pass in a zone where 02:30 exists.
    ASSERT_EQ(QDateTime(QDate(2026, 3, 29), QTime(3, 30)).offsetFromUtc(), 2 * 3600);
    Recordset rows = db.query("select * from articulo");
    rows.addNew();
    rows["fecha"] = leftOut;
    EXPECT_EQ(rows["fecha"].value(), leftOut);
    // Date and time are taken apart and joined again without passing through local time, which has
    // no 02:30 that day and would have to shift it.
    EXPECT_EQ(Value(rows["fecha"].date(), rows["fecha"].time()), leftOut);
    // The zone belongs to the whole process, so later tests would inherit it.
    zone(before);
}

TEST_F(Data, SchemaIsKeptInTheFileAndChangesAtOnce) {
    db.setAllowEmpty("articulo", "FACTURA", true);
    db.setAllowEmpty("articulo", "nombre", false);
    db.addColumn("articulo", {"imagen2", ColumnType::Text, 250});
    EXPECT_EQ(errorOf<DatabaseError>([&] { db.addColumn("articulo", {"IMAGEN2"}); }), DatabaseError::Exists);
    // The rules need a row to act on, and this one is added before the empty texts are tried.
    add(1);
    db.execute("update articulo set factura=''");
    EXPECT_EQ(errorOf<DatabaseError>([&] { db.execute("update articulo set nombre=''"); }),
              DatabaseError::EmptyText);
    // After closing and reopening, the columns can come from nowhere but the file: the seven of
    // SetUp and imagen2 make eight.
    db.close();
    db = Database::open(path);
    EXPECT_EQ(databaseFault(path), u"");
    const QList<Column> columns = db.columns("ARTICULO");
    ASSERT_EQ(columns.size(), 8);
    EXPECT_EQ(columns[1].type, ColumnType::Integer);
    EXPECT_EQ(columns[2].size, 10);
    EXPECT_FALSE(columns[2].allowEmpty);
    EXPECT_TRUE(columns[6].allowEmpty);
    EXPECT_EQ(columns[7].name, u"imagen2");
    dropColumn(db, "articulo", "factura");
    EXPECT_FALSE(db.hasColumn("articulo", "factura"));
    // Dropping a column must leave no helper table behind.
    EXPECT_EQ(db.tables(), QStringList{"Articulo"});
}

TEST_F(Data, AQueryAskedAgainSeesNewColumns) {
    add(1);
    const QStringList queries = {"select * from articulo", "select distinct * from articulo"};
    // Each query runs once beforehand, so a statement or column list kept from that run would show
    // up as a missing nueva.
    for (const QString& sql : queries) db.query(sql);
    db.addColumn("articulo", {"nueva", ColumnType::Long});
    for (const QString& sql : queries) EXPECT_EQ(db.query(sql).columnNames().last(), "nueva");
}

TEST_F(Data, RowsMayChangeUnderTheWalk) {
    add(10);
    int met = 0;
    Recordset rows = db.query("select * from articulo where nombre='art'");
    for (; !rows.eof(); rows.moveNext()) {
        ++met;
        rows.edit();
        rows["nombre"] = u"visto";  // no longer what the query asked for
        rows.update();
        // Codes 4 and 5 vanish ahead of the walk, which must pass over them: 10 - 2 = 8 rows are
        // met. Row 6 is then removed after its change, which leaves 7 named visto.
        if (rows["codigo"].whole() == 3) db.execute("delete from articulo where codigo in (4,5)");
        if (rows["codigo"].whole() == 6) rows.remove();
    }
    EXPECT_EQ(met, 8);
    EXPECT_EQ(db.value("select count(*) from articulo where nombre='visto'"), Value(7));
    // The walk can still go back to row 10, although its new name no longer fits the query.
    rows.moveLast();
    EXPECT_EQ(rows["codigo"].value(), Value(10));
    EXPECT_EQ(rows["CODIGO"].whole(), 10);
}

TEST_F(Data, ARangeForStartsAtTheFirstRowEachTime) {
    add(3);
    Recordset rows = db.query("select * from articulo");
    for (Recordset& row : rows) EXPECT_FALSE(storeRow(row, {{"plu", row["plu"].whole() * 10}}));
    Values seen;
    // Had the second loop gone on from where the first one ended, it would see nothing. Instead it
    // reads the plu values 1, 2 and 3 multiplied by 10.
    for (Recordset& row : rows) seen += row["plu"].value();
    EXPECT_EQ(seen, (Values{10, 20, 30}));
}

TEST_F(Data, AScanKeepsItsMomentAndHoldsNoLock) {
    for (const int count : {0, 3, 60000}) {  // the last go through the temporary file
        add(count);
        // The columns cover a number, a fraction, null, empty text and accented text; null and
        // empty must stay apart on the way through. The condition lets every row of add pass while
        // still using a parameter.
        Scan scan(db,
                  "select codigo, codigo+0.5, null, '', 'Añejo '||codigo from articulo where plu is not ?",
                  {-1});
        EXPECT_EQ(scan.count(), count);
        EXPECT_EQ(scan.columnNames().size(), 5);
        // The rows are gone before the first one is read, so the scan must have taken them when it
        // was made. This also empties the table for the next count.
        db.execute("delete from articulo");
        db.execute("vacuum");  // refused while any statement is open
        int n = 0;
        // Codes start at 1, as n does here: the third row must be 3, 3.5, null, empty and "Añejo
        // 3".
        for (const Values& row : scan) {
            ++n;
            ASSERT_EQ(row, (Values{n, n + 0.5, Value(), "", u"Añejo %1"_qs.arg(n)}));
        }
        EXPECT_EQ(n, count);
    }
    // A scan takes a reading statement; one that changes rows is refused.
    EXPECT_EQ(errorOf<DatabaseError>([&] { Scan(db, "delete from articulo"); }), DatabaseError::SqlFault);
}

TEST_F(Data, NumbersBeyondTheWholeOnesStayWhatTheyAre) {
    // Converting a double beyond the range of qint64 is undefined in C++, so whole must stop at
    // the nearest limit.
    EXPECT_EQ(Value(1e300).whole(), std::numeric_limits<qint64>::max());
    EXPECT_EQ(Value(-1e300).whole(), std::numeric_limits<qint64>::min());
    // 0x1p63 is one more than the largest qint64, the first positive value that must stay a
    // double.
    for (const double number : {1e300, 0x1p63}) EXPECT_EQ(db.value("select ?", {number}), Value(number));
}

TEST_F(Data, AnEditWritesOnlyWhatWasSet) {
    add(1);
    Recordset rows = db.query("select * from articulo");
    rows.edit();
    rows["nombre"] = u"uno";
    // plu changes while the edit is open. Since the edit set nombre alone, update must not write
    // the old plu back over the 9.
    db.execute("update articulo set plu=9");
    rows.update();
    EXPECT_EQ(db.value("select plu from articulo"), Value(9));
    rows.edit();
    rows["nombre"] = u"dos";
    // Now the column being edited has itself changed. 'UNO' equals 'uno' when the database
    // compares texts, so the change is noticed just if the letters are compared exactly.
    db.execute("update articulo set nombre='UNO'");
    EXPECT_EQ(errorOf<DatabaseError>([&] { rows.update(); }), DatabaseError::ChangedByAnother);
    EXPECT_EQ(db.value("select nombre from articulo"), Value("UNO"));
}

TEST_F(Data, OneTransactionForAllUsersOfTheFile) {
    {
        Transaction outer(db);
        // A second connection to the same file joins the transaction already open. The inner
        // commit is therefore not final, and undone takes back its own insert alone: the sum is 1,
        // not 3.
        Database service = Database::open(path);
        {
            Transaction inner(service);
            service.execute("insert into articulo(codigo) values(1)");
            inner.commit();
        }
        {
            Transaction undone(service);
            service.execute("insert into articulo(codigo) values(2)");
        }
        EXPECT_EQ(db.value("select sum(codigo) from articulo"), Value(1));
    }
    // The outer transaction ended without a commit, which also undoes the insert that inner had
    // committed.
    EXPECT_EQ(db.value("select count(*) from articulo"), Value(0));
    EXPECT_FALSE(anyTransactionOpen());
}

// The engine rolls the whole transaction back by itself then.
TEST_F(Data, WhatFollowsAFullDiskIsNotStoredAlone) {
    add(1);
    // Limits the file to its present number of pages, so inserts succeed until the free space in
    // them is used up, and then fail as on a full disk.
    db.query("PRAGMA max_page_count=" + db.value("PRAGMA page_count").text());
    int refused = 0;
    {
        Transaction all(db);
        for (int i = 0; i < 200; ++i)
            refused += errorOf<DatabaseError>([&] {
                           Transaction one(db);
                           db.execute("insert into articulo(codigo,nombre) values(?,?)", {i, "0123456789"});
                           one.commit();
                       }) == DatabaseError::DiskFull;
        // The inserts made before the failure are already lost. Committing what came after would
        // store a part without the rest, so the outer commit must fail too.
        EXPECT_EQ(errorOf<DatabaseError>([&] { all.commit(); }), DatabaseError::DiskFull);
    }
    EXPECT_GT(refused, 0);
    // The one row left is that of add, stored before the transaction began.
    EXPECT_EQ(db.value("select count(*) from articulo"), Value(1));
    EXPECT_FALSE(anyTransactionOpen());
}

TEST_F(Data, RowsAreOrderedByThePlaceOrNameOfAColumn) {
    db.execute("insert into articulo(codigo,plu) values(3,1),(1,2),(2,1)");
    // The rows are 3, 1, 2 by code with plu 1, 2, 1. Ordered by plu alone, 3 and 2 tie and keep
    // their order of insertion, which gives 321; with the code as second key they become 231.
    for (const auto& [sql, expected] : {
             std::pair{"select codigo from articulo order by 1", "123"},
             {"select codigo,plu from articulo order by 2", "321"},
             {"select codigo,plu from articulo where plu>0 order by 2,1;", "231"},
             {"select codigo,plu from articulo order by plu desc, 1 desc", "132"},
             {"select codigo c from articulo order by c", "123"},
         }) {
        QString codes;
        for (Recordset& row : db.query(sql)) codes += row[0].text();
        EXPECT_EQ(codes, expected) << sql;
    }
    // remove takes the first row in the query's order, code 1, and leaves 2 as the smallest.
    db.query("select codigo from articulo order by 1").remove();
    EXPECT_EQ(db.value("select min(codigo) from articulo"), Value(2));
}

TEST_F(Data, TextsCompareAsAShopExpects) {
    for (const char16_t* name : {u"Zumo", u"árbol", u"Arroz", u"ÑAME", u"nata", u"arbol"})
        db.execute("insert into articulo(nombre) values(?)", {name});
    QStringList names;
    for (Recordset rows = db.query("select nombre from articulo order by nombre"); !rows.eof();
         rows.moveNext())
        names.append(rows[0].text());
    // Case and accents don't decide the order at first: ÑAME precedes nata because m comes before
    // t. An accent settles a tie, so arbol precedes árbol.
    EXPECT_EQ(names.join(u' '), u"arbol árbol Arroz ÑAME nata Zumo");
    EXPECT_EQ(db.value("select count(*) from articulo where nombre='ñame'"), Value(1));
    // Equality ignores case but not accents, so árbol is not counted.
    EXPECT_EQ(db.value("select count(*) from articulo where nombre='ARBOL'"), Value(1));
    // val reads the leading 12.5 and leaves the unit, and cdate takes the day first; joined, they
    // give the text expected here.
    EXPECT_EQ(db.value("select val('12.5 kg') || cdate('05/03/24')"), Value("12.52024-03-05"));
}

TEST_F(Data, TenThousandRowsChangedWhileAServiceUsesTheFileToo) {
    add(10000);
    // Lets the service find its row by code without reading the whole table 10,000 times.
    db.createIndex("articulo", {"codigo"});
    int met = 0;
    Transaction all(db);
    for (Recordset rows = db.query("select * from articulo where plu>0"); !rows.eof(); rows.moveNext()) {
        ++met;
        rows.edit();
        // Takes the row out of the query's own condition during the walk, which must still meet
        // every row once.
        rows["plu"] = 0;
        rows.update();
        const Database service = Database::open(path);
        Recordset other = service.query("select * from articulo where codigo=?", {rows["codigo"]});
        other.edit();
        // The service reads the uncommitted plu of 0 and stores 1. Had it seen the old values, the
        // sum at the end would be far above 10,000.
        other["Index"] = other["plu"].whole() + 1;
        other.update();
    }
    all.commit();
    EXPECT_EQ(met, 10000);
    EXPECT_EQ(db.value("select sum([index]) from articulo"), Value(10000));
}

TEST_F(Data, CopiesAndSmallerFiles) {
    add(5000);
    const QString copy = folder.filePath("copia.mdb");
    copyDatabase(path, copy);
    EXPECT_EQ(databaseFault(copy), u"");
    // The second argument opens the copy for reading, so the delete that follows is refused.
    EXPECT_EQ(Database::open(copy, true).value("select count(*) from articulo"), Value(5000));
    EXPECT_EQ(errorOf<DatabaseError>([&] { Database::open(copy, true).execute("delete from articulo"); }),
              DatabaseError::ReadOnly);
    db.execute("delete from articulo");
    const qint64 before = QFileInfo(path).size();
    // Compacting replaces the file, which is refused while db has it open; after the close below
    // it succeeds. Deleting rows alone need not make a file smaller.
    EXPECT_EQ(errorOf<DatabaseError>([&] { compactDatabase(path); }), DatabaseError::InUse);
    const QString damaged = folder.filePath("rota.mdb");
    replaceText(damaged, QString(5000, u'x'));
    EXPECT_EQ(errorOf<DatabaseError>([&] { compactDatabase(damaged); }), DatabaseError::Damaged);
    deleteDatabase(damaged);
    db.close();
    compactDatabase(path);
    EXPECT_LT(QFileInfo(path).size(), before / 2);
    replaceDatabase(copy, path);
    EXPECT_EQ(Database::open(path).value("select count(*) from articulo"), Value(5000));
    // The build fails before it is finished, so the file already at that path must keep its 5000
    // rows.
    EXPECT_THROW(buildDatabase(path, [](Database&) { throw DatabaseError(1, "no"); }), DatabaseError);
    EXPECT_EQ(Database::open(path).value("select count(*) from articulo"), Value(5000));
    // copia.mdb has become shop.mdb and rota.mdb was deleted. The .ldb files stay, but no
    // temporary file of a copy, a compaction or the failed build may.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files),
              QStringList({"copia.ldb", "rota.ldb", "shop.ldb", "shop.mdb"}));
}

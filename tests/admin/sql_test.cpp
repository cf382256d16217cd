/*
 * Checks that SQL typed in another dialect is rewritten into the engine's own, and that a typed
 * statement runs alone on the shop's database and nowhere else. The first test compares texts
 * only. The others share a shop filled by the fixture and read the outcome back through its own
 * connection, so a statement is judged by what it left behind as well as by its result.
 */
#include "admin/sql/consola.h"
#include "admin/sql/dialecto.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

namespace {

TEST(Dialecto, BecomesTheEnginesOwn) {
    // A date is taken in the order that gives a real day: 02/29/2024 can only be month first,
    // 31/12/25 only day first. A time alone gets the day 1899-12-30, and what is no date stays as
    // written, as does a date inside quotes.
    const std::pair<const char*, const char*> cases[] = {
        {"select * from articulo where borrado=true or baja = False",
         "select * from articulo where borrado=-1 or baja = 0"},
        {"select * from codbar where not isnull(numero_eqp) and (IsNull( trim(a) ))",
         "select * from codbar where not ((numero_eqp) is null) and ((( trim(a) ) is null))"},
        {"update a set b=\"true's \"\"x\"\"\", c='#1/2/26#'", "update a set b='true''s \"x\"', c='#1/2/26#'"},
        {"delete from log where fecha<#02/29/2024# and hora=#9:05#",
         "delete from log where fecha<'2024-02-29' and hora='1899-12-30 09:05:00'"},
        {"select #31/12/25#, #2025-12-31 10:00:05#, #no#",
         "select '2025-12-31', '2025-12-31 10:00:05', #no#"},
        {"select index, [index] from teclas", "select [index], [index] from teclas"},
        {"create index uno on teclas(codigo)", "create index uno on teclas(codigo)"},
        {"alter table iva add column texto long",
         "alter table iva add column [texto] LONG "
         "CHECK(-2147483648<=[texto] AND [texto]<=2147483647)"},
        {"create table t (a double not null, [b] text(20), primary key (a))",
         "create table t ([a] NUMBER CHECK(typeof([a])<>'text') not null, "
         "[b] TEXT(20) COLLATE NOCASE CHECK(length([b])<=20), primary key (a))"},
    };
    for (const auto& [written, engine] : cases) EXPECT_EQ(TraducirSql(written), engine);
}

class ConsolaSql : public InShop {
  protected:
    ConsolaSql() {
        // Codes 4 and 5 are marked as deleted, so three articles answer to borrado=false and two
        // to borrado=true.
        for (int code = 1; code <= 5; ++code)
            shop.execute("insert into articulo(codigo,borrado) values(?,?)", {code, code > 3});
    }
};

TEST_F(ConsolaSql, RunsOneStatement) {
    EXPECT_EQ(EjecutarSql("select * from ARTICULO where borrado=false").filas.count(), 3);
    ResultadoSql update = EjecutarSql("update articulo set des_plu1=\"Pan\" where codigo<3");
    EXPECT_EQ(update.cambiadas, 2);
    EXPECT_FALSE(update.estructura);
    EXPECT_TRUE(EjecutarSql("alter table articulo add propio text(5)").estructura);
    EXPECT_EQ(BorrarFilasSql("select codigo from articulo where borrado=true"), 2);
    // Rows 4 and 5 are gone. Article 3 was outside codigo<3 and never got a name.
    EXPECT_EQ(content(shop, "select codigo,des_plu1 from articulo"), "1|Pan / 2|Pan / 3|?");
    // A count stands for no row of the table that could be deleted.
    EXPECT_THROW(BorrarFilasSql("select count(*) from articulo"), std::exception);
}

TEST_F(ConsolaSql, ReachesNothingElse) {
    const QString other = path("otra.mdb");
    for (const QString& sql :
         {u"attach '%1' as y"_qs.arg(other), u"vacuum into '%1'"_qs.arg(other), QString("COMMIT"),
          QString("pragma writable_schema=1"), QString("pragma journal_mode=wal"), QString("begin"),
          QString("delete from iva; delete from articulo"), QString("select load_extension('x')")})
        EXPECT_THROW(EjecutarSql(sql), DatabaseError) << sql.toStdString();
    EXPECT_FALSE(QFile::exists(other));
    // Neither half of the double delete has run.
    EXPECT_EQ(content(shop, "select count(*) from articulo"), "5");
    EXPECT_EQ(EjecutarSql("pragma table_info(iva)").filas.count(), int(shop.columns("iva").size()));
    // What the program itself does is as free as before.
    Transaction own(shop);
    own.commit();
    EXPECT_EQ(content(shop, "select count(*) from articulo"), "5");
}

}  // namespace

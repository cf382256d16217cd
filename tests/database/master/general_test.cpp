/*
 * Runs MarcarOBorrarGeneral and BorrarDatosSeccion on a test shop and reads the tables back with
 * SQL. MarcarOBorrarGeneral is called with a mode number that picks a group of tables; its second
 * argument decides whether their rows are marked for sending (false) or the tables are emptied
 * (true). The tests share the global Estado.SistemaLibre, which has to be true again after a call,
 * and openMonitor, which notes that it was called and checks that the system is taken at that
 * moment.
 */
#include "database/master/general.h"

#include "database/master/datosseccion.h"
#include "tests/support/content.h"
#include "tests/support/shop.h"

class WholeGroups : public InShop {
  protected:
    void SetUp() override { Estado.SistemaLibre = true; }

    // Tables with a row that is to be sent, of those given.
    QStringList pending(const QList<std::pair<const char*, const char*>>& marks) {
        // Here an empty mark means "to be sent": a '*' does not count, and neither does null,
        // which SQL never finds equal to ''. The names come out in the order of marks, so the
        // expected lists have to keep that order too.
        QStringList tables;
        for (const auto& [table, mark] : marks)
            if (shop.value(u"select count(*) from %1 where %2=''"_qs.arg(table, mark)).whole())
                tables.append(table);
        return tables;
    }
    QStringList filled(const QStringList& of) {
        QStringList tables;
        for (const QString& table : of)
            if (shop.value(u"select count(*) from %1"_qs.arg(table)).whole()) tables.append(table);
        return tables;
    }
    bool monitor = false;
    std::function<void()> openMonitor = [this] {
        monitor = true;
        EXPECT_FALSE(Estado.SistemaLibre);
    };
};

TEST_F(WholeGroups, MarkedToBeSentAgain) {
    const QList<std::pair<const char*, const char*>> marks{
        {"seccion", "tran_sec"},  {"equipos", "tran_eqp"}, {"articulo", "tran_cb"},
        {"tramos", "tran_tramo"}, {"teclas", "tran_tec"},  {"vendedor", "tran_vend"}};
    // One live and one deleted row per table, because marking may treat the two differently; the
    // checks after the loop show which of them was reached.
    for (const auto& [table, mark] : marks)
        shop.execute(u"insert into %1(%2, borrado) values('*',0),('*',-1)"_qs.arg(table, mark));
    shop.execute("update teclas set prog_tec='VEKTA', tran_tecKD40='3'");
    // vendedor is in marks but in none of these groups, so its mark has to survive each mode,
    // while modes 3 and 25 touch no table at all.
    const QHash<int, QStringList> groups{
        {0, {"seccion", "equipos", "articulo", "tramos", "teclas"}},
        {2, {"articulo", "tramos", "teclas"}},
        {3, {}},
        {4, {"seccion", "equipos"}},
        {24, {"teclas"}},
        {25, {}},
    };
    for (const auto& [mode, tables] : groups.asKeyValueRange()) {
        // QHash gives its modes in no fixed order, so each round first puts '*' back everywhere
        // and cannot depend on the round before.
        for (const auto& [table, mark] : marks) shop.execute(u"update %1 set %2='*'"_qs.arg(table, mark));
        monitor = false;
        EXPECT_TRUE(MarcarOBorrarGeneral(mode, false, openMonitor));
        EXPECT_EQ(pending(marks), tables) << mode;
        EXPECT_TRUE(monitor && Estado.SistemaLibre);
    }
    // Which mode ran last in the loop is unknown, so mode 0 runs once more to give the rows below
    // a defined state.
    EXPECT_TRUE(MarcarOBorrarGeneral(0, false, openMonitor));
    // content() parts columns with | and rows with a slash. In articulo the live row is marked and
    // the deleted one keeps its '*'; in equipos it is the other way round.
    EXPECT_EQ(content(shop, "select borrado, tran_cb from articulo"), "0| / -1|*");
    EXPECT_EQ(content(shop, "select borrado, tran_eqp from equipos"), "0|* / -1|");
    EXPECT_EQ(content(shop, "select distinct tran_tecKD40 from teclas"), "3");
}

TEST_F(WholeGroups, Emptied) {
    const QStringList tables{"seccion", "equipos", "articulo",   "tramos",   "teclas",  "vendedor",
                             "codbar",  "text15",  "lintxt2040", "cabecera", "tickets", "gtsecs"};
    const QHash<int, QStringList> groups{
        {1, {"seccion", "articulo", "tramos", "codbar", "vendedor", "equipos", "teclas"}},
        {2, {"articulo", "tramos", "teclas", "lintxt2040"}},
        {3, {"vendedor"}},
        {4, {"equipos"}},
        {5, {}},
        {7, {"cabecera", "tickets"}},
        {9, {"codbar"}},
        {24, {"teclas"}},
        {6, {}},
    };
    for (const auto& [mode, emptied] : groups.asKeyValueRange()) {
        // A table that was spared in an earlier round gathers more rows, which does no harm since
        // filled() only asks whether there are some.
        for (const QString& table : tables) shop.execute(u"insert into %1 default values"_qs.arg(table));
        EXPECT_TRUE(MarcarOBorrarGeneral(mode, true, openMonitor));
        QStringList left = tables;
        for (const QString& table : emptied) left.removeOne(table);
        EXPECT_EQ(filled(tables), left) << mode;
    }
    // With the scales go their own formats, and those of the counters stay.
    shop.execute("delete from codbar");
    // Only the format of scale 5 goes with the scales. Null, shown as "?", and 0 name no scale and
    // stay.
    shop.execute("insert into codbar(numero_eqp) values(null),(0),(5)");
    EXPECT_TRUE(MarcarOBorrarGeneral(4, true, openMonitor));
    EXPECT_EQ(content(shop, "select numero_eqp from codbar"), "? / 0");
}

TEST_F(WholeGroups, ANewShopReplacesTheOldOneOnlyWhenNobodyUsesIt) {
    shop.execute("insert into articulo(codigo) values(1)");
    shop.execute("insert into seccion(codi_ident, borrado) values(5,0),(6,-1)");
    EXPECT_FALSE(MarcarOBorrarGeneral(0, true, openMonitor));
    EXPECT_EQ(person.messages.size(), 1);
    EXPECT_TRUE(Estado.SistemaLibre);
    EXPECT_EQ(content(shop, "select codigo from articulo"), "1");
    // The connection of the test itself was the user that stood in the way. Once it is closed the
    // same call succeeds, and the message count stays at 1.
    shop.close();
    EXPECT_TRUE(MarcarOBorrarGeneral(0, true, openMonitor));
    EXPECT_EQ(person.messages.size(), 1);
    shop = Database::open(Rutas.RutaBaseDatos);
    EXPECT_EQ(content(shop, "select count(*) from articulo"), "0");
    // The new file is not quite empty: live counter 5 is carried over, deleted counter 6 is not.
    EXPECT_EQ(content(shop, "select codi_ident from seccion"), "5");
}

TEST_F(WholeGroups, ASectionGoesFromTheScalesToo) {
    shop.execute("insert into seccion(codi_ident, secc_maqui, borrado) values(1,10,0),(2,10,-1),(3,30,0)");
    shop.execute("insert into equipos(numero_eqp, secc_maqui) values(5,10),(6,30)");
    shop.execute(
        "insert into articulo(codigo, secc_maqui, usatramos, tran_plu) "
        "values(1,10,-1,'*'),(2,10,0,'*'),(3,30,-1,'*')");
    shop.execute("insert into tramos(codigo, borrado) values(1,0),(1,-1),(2,0),(3,0)");
    shop.execute("insert into teclas(codigo, codi_ident, numero_eqp) values(1,1,0),(2,2,0),(3,9,5),(4,3,6)");
    shop.execute("insert into codbar(codi_ident, secc_maqui) values(1,10),(3,30)");
    // Records the order of the two callbacks. The second has to come after the monitor and outside
    // any transaction, when articles 1 and 2 are already deleted and their '*' is cleared.
    QStringList calls;
    BorrarDatosSeccion(
        10, {[&] { calls.append("monitor"); },
             [&] {
                 EXPECT_FALSE(anyTransactionOpen());
                 calls.append(content(shop, "select codigo, tran_plu from articulo where borrado<>0"));
             }});
    EXPECT_EQ(calls, (QStringList{"monitor", "1| / 2|"}));
    // Of the two rows of article 1 one deleted row remains. Article 2 goes as well, but its
    // usatramos is 0, so its row in tramos is left alone.
    EXPECT_EQ(content(shop, "select codigo, borrado from tramos"), "1|-1 / 2|0 / 3|0");
    // Key 1 goes through counter 1. Key 3 goes through scale 5, which is in section 10, although
    // its codi_ident is 9. Key 2 stays, as counter 2 was deleted before.
    EXPECT_EQ(content(shop, "select codigo from teclas where borrado<>0"), "1 / 3");
    EXPECT_EQ(content(shop, "select codi_ident from codbar where borrado<>0"), "1");
}

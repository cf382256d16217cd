/*
 * Checks what is erased on a scale and what has to happen first. ConTienda gives a shop and a
 * scale; the tests put tickets or orders on the scale, mostly collect them with LeeTickets or a
 * Recoger function, erase, and then ask the scale what is left. The rule behind most tests is that
 * sales go only after they are stored in the shop, and that a failed collection, dump or delete is
 * reported. Borrado covers tickets and master data, Pedidos the orders and stock that are written
 * to text files.
 */
#include "scale/collect/borrado.h"

#include "database/archive/moverows.h"
#include "platform/files/textfile.h"
#include "scale/collect/leetickets.h"
#include "scale/collect/pedidos.h"
#include "scale/link/sistemassorbel.h"
#include "tests/scale/collect/tienda.h"

namespace {

class Borrado : public ConTienda {
  protected:
    Borrado() {
        vender57();
        // Status S makes this the ticket that the log counts as parked, and LeeTickets leaves it
        // uncollected.
        vender(58, "2024-10-15 09:50:00", 3, {{77, 0.5, 0, 6, 3}}, "status='S',vendorcode=5");
    }
    void crear(const QString& marca) { placeMarker(path(marca)); }
};

const char* const tiques = "select number,vendorcode,status,ifnull(captured,'-'),netamount from htickets";

TEST_F(Borrado, TakesOnlyWhatWasCollected) {
    LeeTickets();
    vender(59, "2024-10-15 10:00:00", 3, {{77, 0.5, 0, 6, 3}});  // sold since
    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, false));
    EXPECT_EQ(enEscala(tiques), "58|5|S|-|3 / 59|4|F|-|3");
    // Lines and payments must go with their ticket, so the same two numbers are left in both
    // tables.
    EXPECT_EQ(enEscala("select distinct idhticket from ltickets"), "58 / 59");
    EXPECT_EQ(enEscala("select idhticket from paytickets"), "58 / 59");
    EXPECT_NE(enEscala("select count(*) from totalitems"), "0");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("1 tiquets aparcados"));

    // With this marker the parked ticket 58 goes too, although it was not collected. Ticket 59 is
    // a finished sale that the shop lacks, so it stays.
    crear("nopark");
    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, false));
    EXPECT_EQ(enEscala(tiques), "59|4|F|-|3");
}

TEST_F(Borrado, FindsTicketsInTheirMonthAndThoseOfOlderVersions) {
    vender(59, "2024-11-15 10:00:00", 3, {{77, 0.5, 0, 6, 3}});
    LeeTickets();
    QDir(folder.path()).mkdir("S");
    makeShop(path("S/202410.mdb"));
    {
        // In a block of its own, so that the month's file is let go before the erasing looks for
        // tickets in it.
        const AttachedFile mes(shop, path("S/202410.mdb"));
        moveRows(mes.host(), mes.file(), {{"cabecera", "nume='00057'"}, {"tickets", "nume='00057'"}});
    }
    // Without these rows, the collected tickets have to be recognised by what else the shop holds.
    shop.execute("delete from recibos");
    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, false));
    EXPECT_FALSE(Monitor.QuedanTiques);
    EXPECT_EQ(enEscala(tiques), "58|5|S|-|3");
}

TEST_F(Borrado, KeepsTheNumbersOrBeginsAgain) {
    LeeTickets();
    ASSERT_TRUE(Capa1A_GA_Erase_totals(1, false));
    // With 1 as the first argument the numbers live on in finished tickets of amount 0 that are
    // marked as captured: 57 for the erased one, and a second 58 beside the parked one.
    EXPECT_EQ(enEscala(tiques), "58|5|S|-|3 / 57|4|F|*|0 / 58|5|F|*|0");

    // Now the tickets of amount 0 go as well, and the count of invoices is back at 000000.
    Marcas.TiqueUnico = true;
    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, false));
    EXPECT_EQ(enEscala(tiques), "58|5|S|-|3");
    EXPECT_EQ(enEscala("select lastinvoiceno from invoiceoptions"), "000000");
}

TEST_F(Borrado, ErasesNothingThatItCouldNotDump) {
    Parametros.KD40BorrarTotales = true;  // asks for the dumps
    LeeTickets();
    // Without ssh the dump fails, and both tickets and the totals must still be there afterwards.
    // It is started again at once, as the second try needs it.
    atScale({"bench", "stop", "ssh"});
    EXPECT_FALSE(Capa1A_GA_Erase_totals(0, false));
    atScale({"bench", "start", "ssh"});
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_TRUE(Monitor.Error && Monitor.Motivo.contains("mysqldump"));
    EXPECT_EQ(enEscala("select count(*) from htickets"), "2");
    EXPECT_EQ(enEscala("select count(*)>0 from totalitems"), "1");

    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, false));
    EXPECT_EQ(QDir(path("mbdfiles")).entryList({"*.gz"}, QDir::Files).size(), 1);
    EXPECT_EQ(enEscala("select (select count(*) from htickets),(select count(*) from totalitems)"), "1|0");
}

TEST_F(Borrado, BringsAScaleBackToItsFirstDay) {
    enEscala("drop table pricerules");  // not every scale has all tables
    ASSERT_TRUE(Capa1A_GA_Erase_totals(0, true));
    enEscala("create table pricerules (code int not null primary key, itemcode int null default 0)");
    for (const char* tabla : {"htickets", "ltickets", "totalitems", "totalvats", "grandtotals"})
        EXPECT_EQ(enEscala(u"select count(*) from %1"_qs.arg(tabla)), "0") << tabla;
    // Article 0 and customer 0 are what is left of the two tables.
    EXPECT_EQ(
        enEscala("select (select group_concat(code) from items),(select group_concat(code) from customers)"),
        "0|0");
    EXPECT_EQ(enEscala("select serial,firstinvoiceno,lastinvoiceno from invoiceoptions"), "000|1|?");
    atScale({"bench", "reload"});
}

TEST_F(Borrado, OfArticlesComesAfterACollection) {
    person.answers = {Answer::No};
    BorrarArticulosBalanza();
    // One row would mean that just article 0 is left, as after a completed erasing.
    EXPECT_NE(enEscala("select count(*) from items"), "1");

    // A ticket with this date makes the collection fail, and the articles must then stay.
    vender(59, "xx", 3, {{77, 0.5, 0, 6, 3}});  // can't be stored
    BorrarArticulosBalanza();
    EXPECT_NE(enEscala("select count(*) from items"), "1");
    EXPECT_TRUE(Monitor.Visible && Monitor.Error && Monitor.PuedeSalir);
    SalirMonitor();
    enEscala("delete from htickets where id=59; delete from ltickets where idhticket=59");

    // The trigger makes any delete on items fail, so this time the collection works and the
    // erasing itself has to report the error.
    enEscala("create trigger fijos before delete on items for each row signal sqlstate '45000'");
    BorrarArticulosBalanza();
    EXPECT_TRUE(Monitor.Visible && Monitor.Error && Monitor.PuedeSalir);
    SalirMonitor();
    enEscala("drop trigger fijos");

    shop.execute("update articulo set tran_plu='*'");
    BorrarArticulosBalanza();
    EXPECT_FALSE(Monitor.Visible);
    EXPECT_EQ(content(shop, "select nume from cabecera"), "00057");
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'"), "0");  // to be sent again
    EXPECT_EQ(enEscala("select (select group_concat(code) from items),(select count(*) from families)"),
              "0|0");
    EXPECT_EQ(person.messages.last().text, "Familias Borradas.");
    BorrarTeclasBalanza();
    EXPECT_EQ(enEscala("select count(*) from itemkeys"), "0");
    atScale({"bench", "reload"});
}

TEST_F(Borrado, MasterDataGoAndSalesStay) {
    // Seller 5 must go and 8001 must stay. The second also gives min(code) a row to work on, since
    // without any it would be null.
    enEscala("replace into vendors(code) values(5),(8001)");
    shop.execute("update articulo set tran_plu='*'");
    Switch_mode();
    EXPECT_TRUE(BorrarDatosServidor());
    EXPECT_EQ(enEscala("select (select group_concat(code) from items),(select min(code)>=8000 from vendors),"
                       "(select count(*) from families),(select count(*) from htickets)"),
              "0|1|0|2");
    EXPECT_EQ(content(shop, "select count(*) from articulo where tran_plu='*'"), "0");
    atScale({"bench", "reload"});
}

TEST_F(Borrado, KillsrvErasesOnlyTheSystemsOfItsList) {
    enEscala("replace into families(code) values(77)");
    const QString quedan = "select count(*) from families where code=77";
    KILLSRV();
    EXPECT_EQ(enEscala(quedan), "1");
    // One entry with default values is enough to reach the scale of the tests. The list is global,
    // so it is emptied again right after the call.
    SistemasSorbel = {{}};
    KILLSRV();
    SistemasSorbel.clear();
    EXPECT_EQ(enEscala(quedan), "0");
    EXPECT_EQ(enEscala("select count(*) from htickets"), "2");
    atScale({"bench", "reload"});
}

class Pedidos : public ConTienda {
  protected:
    // Article 77 has saleform 0 and is written with W in thousandths, so 1.5 becomes 00001500.
    // Article 78 has saleform 1 and is written with U in whole units, so 2 becomes 00000002. Order
    // 2 has status O and is not ready to be collected.
    Pedidos() {
        enEscala(
            "insert into items(code,saleform,name,inventory) values(77,0,'JAMON',3.25),(78,1,'QUESO',0);"
            "insert into orders(id,kind,status) values(1,'R','C'),(2,'R','O'),(3,'P','C');"
            "insert into orderlines values(1,78,2),(2,78,9),(3,77,1.5)");
    }
    ~Pedidos() override { enEscala("delete from items where code in (77,78)"); }
    QString fichero(const QString& nombre) const { return readText(path(nombre)); }
};

TEST_F(Pedidos, AreWrittenOnce) {
    // The second round must add nothing, because the files are appended to and a repeated order
    // would show as a second line.
    for (int vez = 0; vez < 2; ++vez) {
        RecogerPedidosSolicitud();
        RecogerPedidosRecogida();
        EXPECT_EQ(fichero("pedido.txt"), "000078U00000002QUESO\r\n");
        EXPECT_EQ(fichero("recogida.txt"), "000077W00001500JAMON\r\n");
    }
    enEscala("update orders set status='C' where id=2");
    RecogerPedidosSolicitud();
    EXPECT_EQ(fichero("pedido.txt"), "000078U00000002QUESO\r\n000078U00000009QUESO\r\n");

    enEscala("rename table orders to former");
    // A scale without the orders table is no error.
    RecogerPedidosSolicitud();
    enEscala("rename table former to orders");
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
}

TEST_F(Pedidos, InventoryStaysOnTheScaleUnlessAsked) {
    const QString linea = "000077W00003250JAMON\r\n";
    // Without the key the article can stand in the table twice, and its stock must still be
    // written once.
    enEscala("alter table items drop primary key");
    enEscala("insert into items select * from items where code=77");
    RecogerInventarioStock();
    EXPECT_EQ(fichero("inventario.txt"), linea);
    EXPECT_EQ(fichero("stock.txt"), "");
    EXPECT_EQ(enEscala("select inventory from items where code=77"), "3.25 / 3.25");
    Parametros.BorrarInventarioRecogida = true;
    RecogerInventarioStock();
    // The call before it has written the stock and set it to 0, so this one finds nothing to add.
    RecogerInventarioStock();
    EXPECT_EQ(fichero("inventario.txt"), linea + linea);
    EXPECT_EQ(enEscala("select inventory from items where code=77"), "0 / 0");
}

}  // namespace

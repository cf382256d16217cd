/*
 * Sells small, hand-made tickets on the scale, collects them with LeeTickets() and compares the
 * shop's tables with literal values. A test writes tickets through vender(), runs recoger() and
 * reads the shop with content() and the scale with enEscala(). Totals add up over the runs within
 * a test, which is how a ticket counted twice would show. Several tests change rights, tables or
 * the server itself and put them back before they end.
 */
#include "platform/files/textfile.h"
#include "scale/collect/leetickets.h"
#include "tests/scale/collect/tienda.h"

namespace {

// Adds to the small shop a collection with a clear outcome and a picture of the totals.
class Recogida : public ConTienda {
  protected:
    // 1: failed, 2: tickets stay on the scale.
    int recoger() {
        // Both flags are global and would carry the outcome of an earlier run into this one. A
        // failure outranks tickets left behind, so 2 is given only when there was no error.
        Estado.ErrorComunicacion = 0;
        Estado.DetenerComunicacion = false;
        LeeTickets();
        return Estado.ErrorComunicacion == 0 && Monitor.QuedanTiques ? 2 : Estado.ErrorComunicacion;
    }
    // One text of the five tables of totals, so that a comparison before and after shows a change
    // in any column.
    QString totales() const {
        QString todo;
        for (const char* tabla : {"gtsecs", "gtarti", "gtvend", "gthora", "gtInfVen"})
            todo += content(shop, "select * from " + QLatin1String(tabla)) + '\n';
        return todo;
    }
};

// The null has to be asked for by itself, because null<>'*' is not true in SQL.
const char* const sinMarcar = "select count(*) from htickets where captured is null or captured<>'*'";

TEST_F(Recogida, StoresEveryColumnOfATicket) {
    vender57();
    ASSERT_EQ(recoger(), 0) << Monitor.Lineas.join('\n').toStdString();
    // The bar code follows the pattern 20TTTTIIIIII: 20, ticket 0057, 000725 cents, and the check
    // digit 4.
    EXPECT_EQ(content(shop,
                      "select nume,seccion,balanza,vended,numlin,lincan,importe,fecha,hora,d_fecha,d_hora,"
                      "onoff,stpetic,typtic,codbar,reserv2,reserv3,tipoPago,cantidadEntre,cambio,factura,"
                      "abono,abonado from cabecera"),
              "00057|1|2|4|2|0|7.25|15/10/24|09:07:33|2024-10-15|1899-12-30 09:07:33|Local|16|4|"
              "2000570007254|/|NO|0|10|2.75|               |0|0");
    // Base and tax add up to the amount at each rate: 2.79+0.28=3.07 at 10 and 3.46+0.72=4.18 at
    // 21.
    EXPECT_EQ(content(shop, "select base1,imp1,por1,base2,imp2,por2,base0,por0 from cabecera"),
              "2.79|0.28|10|3.46|0.72|21|0|0");
    EXPECT_EQ(content(shop,
                      "select date,hour,nume,numlin,code,plu,item,price,amount,codi_pes,weight,units,lincan,"
                      "iva,porcentaje,cliente,dpt,reserv3 from tickets"),
              "15/10/24|09:07:33|00057|1|77|7|JAMON|6|3.07|0|0.512|0|0|1|10|0|3|NO / "
              "15/10/24|09:07:33|00057|2|78|8|QUESO|2.09|4.18|1|0|2|0|2|21|0|4|NO");
    // QUESO was sold at 2.09 while the shop asks 2.1, hence modificado. Of the two names for
    // family 3 the one with position 1 is taken, not the one with 1525.
    EXPECT_EQ(content(shop, "select codigo,plu,des_plu1,precio,modificado,codi_fam,txt_fam from gtarti"),
              "77|7|JAMON|6|0|3|CERDO / 78|8|QUESO|2.1|-1|4|LACTEOS");
    EXPECT_EQ(content(shop, "select count(*) from descuentos"), "0");
    EXPECT_EQ(enEscala(sinMarcar), "0");
}

TEST_F(Recogida, TakesTheVatRateOfTheLinesWhereTheyAgree) {
    // Each case changes the two lines of a ticket of 24.20. A cancelled line has no say in the
    // rate. Where the others disagree, the header shows the shop's 10, but each line is still
    // split at its own rate; a line without one takes the shop's. So 21 and null give 12.1/1.21 +
    // 12.1/1.1 = 10 + 11 = 21.
    const struct {
        const char *lineas, *guardado;
    } casos[] = {
        {"percentage=21", "21|20|4.2"},  // the shop has 10
        {"percentage=if(linenumber=1,21,4),cancelled=linenumber=2,netamount=24.2", "21|20|4.2"},
        {"percentage=if(linenumber=1,21,4)", "10|21.64|2.56"},
        {"percentage=if(linenumber=1,21,null)", "10|21|3.2"},
        {"percentage=null", "10|22|2.2"},
    };
    int numero = 0;
    for (const auto& caso : casos) {
        vender(++numero, "2024-10-15 10:00:00", 24.2, {{77, 1, 0, 12.1, 12.1}, {77, 1, 0, 12.1, 12.1}});
        enEscala(u"update ltickets set %1 where idhticket=%2"_qs.arg(caso.lineas).arg(numero));
    }
    EXPECT_EQ(recoger(), 0);
    numero = 0;
    for (const auto& caso : casos)
        EXPECT_EQ(content(shop, "select por1,base1,imp1 from cabecera where val(nume)=?", {++numero}),
                  caso.guardado)
            << caso.lineas;
}

TEST_F(Recogida, AddsEachKindOfLineToItsSums) {
    vender57();
    vender58();
    ASSERT_EQ(recoger(), 0);
    // Family 3 gets 3.07+3-1.5=4.57 from three lines; the cancelled one of 6 is left out. The
    // returned piece makes its units -1.
    EXPECT_EQ(content(shop, "select codi_fam,tiquets,operacion,peso,unidades,pesetas from gtsecs"),
              "3|2|3|1.012|-1|4.57 / 4|1|1|0|2|4.18");
    // The seller's operations do include the cancelled line, 2+3=5, while the money does not:
    // 7.25+1.5=8.75.
    EXPECT_EQ(
        content(shop,
                "select nombre,tiquets,operacion,cancela,totcance,supertot,impor_neg,pesetas,total from "
                "gtvend"),
        "ANA|2|5|1|6|6|1.5|8.75|0");
    // Both tickets fall in the hour of 9 and share a row, which keeps the time of the first. Here
    // importe leaves the refund apart: 3.07+4.18+3=10.25.
    EXPECT_EQ(content(shop,
                      "select hora,tiquet,operaciones,operaciones_can,operaciones_neg,importe,importe_can,"
                      "importe_neg from gthora"),
              "1899-12-30 09:07:33|2|3|1|1|10.25|6|-1.5");
    // Sales by piece and by weight are net of refunds: 4.18-1.5=2.68 and 3.07+3=6.07.
    EXPECT_EQ(
        content(shop,
                "select imporCod,operCod,imporDir,operDir,imporCan,operCan,imporNeg,operNeg,imporuni,operuni,"
                "imporpeso,operpeso from gtInfVen"),
        "10.25|3|-1.5|1|6|1|1.5|1|2.68|2|6.07|2");
    EXPECT_EQ(content(shop, "select base1,base2,imp2 from cabecera where nume='00058'"), "2.73|-1.24|-0.26");
}

TEST_F(Recogida, ALineCountsForTheCounterOfItsTicket) {
    // Sections 5 and 6 both stand for counter 2 of the scale, so the counter alone does not settle
    // which one is meant.
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(5,2),(6,2)");
    for (const int seccion : {1, 2})
        vender(seccion, "2024-10-15 10:00:00", 6, {{77, 1, 0, 6, 6}}, u"countercode=%1"_qs.arg(seccion));
    ASSERT_EQ(recoger(), 0);
    shop.execute("update articulo set codi_ident=6");  // which shares the section
    vender(3, "2024-10-15 10:00:00", 6, {{77, 1, 0, 6, 6}}, "countercode=2");
    ASSERT_EQ(recoger(), 0);
    // The article's section decides only among those of the ticket's counter. Ticket 2 goes to 5,
    // as section 1 is not at counter 2, and ticket 3 goes to 6 after the move. The seller's sum
    // stays with 5 for both, 6+6=12, and the article keeps one row with 18.
    for (const auto& [tabla, sumas] :
         {std::pair{"gtsecs", "1|6 / 5|6 / 6|6"}, {"gtarti", "1|18"}, {"gtvend", "1|6 / 5|12"}})
        EXPECT_EQ(content(shop, u"select codi_ident,pesetas from %1"_qs.arg(tabla)), sumas) << tabla;
}

TEST_F(Recogida, AgreesWithTheTotalsOfTheScale) {
    atScale({"bench", "reload"});  // two days of sales with refunds, discounts, cancelled and parked tickets
    ASSERT_EQ(recoger(), 0);
    // The scale keeps its own totals by day and article, an independent sum to compare with.
    EXPECT_EQ(content(shop, "select fecha,codigo,round(sum(pesetas),2) from gtarti group by 1,2"),
              enEscala("select date,itemcode,netamount from totalitems order by 1,2"));
    EXPECT_EQ(content(shop, "select count(*) from cabecera where abonado and ticketabono=2216"), "1");
}

TEST_F(Recogida, KnowsWhatItHasStored) {
    vender57();
    vender58();
    recoger();
    const QString antes = totales();
    // Setting dattim to itself keeps a timestamp that updates itself from jumping to the present.
    enEscala("update htickets set captured=null,dattim=dattim");  // somebody asks for all tickets again
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(totales(), antes);
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "2");
    EXPECT_EQ(enEscala(sinMarcar), "0");

    // The archiver has moved the month away.
    QDir(folder.path()).mkdir("S");
    // The archive is named after year and month, so 202410 is where tickets of October 2024 are
    // looked up once they are gone from the main database.
    makeShop(path("S/202410.mdb"));
    shop.execute("attach ? as mes", {path("S/202410.mdb")});
    shop.execute("insert into mes.cabecera select * from main.cabecera");
    shop.execute("delete from main.cabecera");
    shop.execute("detach mes");
    enEscala("update htickets set captured=null,dattim=dattim");
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(totales(), antes);

    // A file of 2000 letters is no database at all, while SQLite opens an empty file as a database
    // without tables. Both must stop the collection, since nobody can tell from them what has been
    // counted.
    for (const QString& resto : {QString(2000, u'x'), QString()}) {
        replaceText(path("S/202410.mdb"), resto);
        // Removed on each round, so that the advice found below was written by this run.
        removeFile(path("logtessel.txt"));
        enEscala("update htickets set captured=null,dattim=dattim");
        EXPECT_NE(recoger(), 0);
        EXPECT_TRUE(readText(path("logtessel.txt")).contains("Saque 202410.mdb de la carpeta S"));
    }
    removeFile(path("S/202410.mdb"));  // as it says
    EXPECT_EQ(recoger(), 0);
}

TEST_F(Recogida, CountsOnceWhatItCannotMark) {
    vender57();
    // Goes through enBalanza(), because enEscala() works as corvMaster, the very user who loses
    // the rights. The ticket is sold before that for the same reason.
    enBalanza(
        "revoke all, grant option from corvMaster; grant select on *.* to corvMaster;"
        "grant all on mbd.workmodeop to corvMaster; grant all on mbd.paymethods to corvMaster;"
        "grant all on mbd.counters to corvMaster");
    // The ticket is stored in the first run although marking it fails; the second meets it
    // unmarked and must not add it again.
    for (int vez = 0; vez < 2; ++vez) {
        EXPECT_EQ(recoger(), 1);
        EXPECT_EQ(content(shop, "select count(*) from cabecera"), "1");
        EXPECT_EQ(content(shop, "select tiquets,pesetas from gtvend"), "1|7.25");
    }
    enBalanza("grant update(captured) on mbd.htickets to corvMaster");  // and not of a ticket's time
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(content(shop, "select tiquets,pesetas from gtvend"), "1|7.25");
    EXPECT_EQ(enEscala(sinMarcar), "0");
    // Grants live on the server and outlast this connection, so they are given back here.
    enBalanza("grant all on *.* to corvMaster with grant option");
}

TEST_F(Recogida, TellsTheTypesApart) {
    // With netstat N the type is workmode+1 and with L it is workmode+4. Status X and R are stored
    // as type 14 without a base.
    const struct {
        const char* columnas;
        const char* guardado;  // empty: stays on the scale
    } casos[] = {
        {"netstat='N',workmode=0", "1|16|1"},
        {"netstat='N',workmode=1", "2|16|1"},
        {"netstat='N',workmode=2", "3|16|1"},
        {"netstat='L',workmode=0", "4|16|1"},
        {"netstat='L',workmode=1", "5|16|1"},
        {"netstat='L',workmode=2", "6|16|1"},
        {"status='X'", "14|64|0"},
        {"status='R'", "14|64|0"},
        {"status='S'", ""},
    };
    int numero = 0;
    for (const auto& caso : casos)
        vender(++numero, "2024-10-15 10:00:00", 6, {{77, 1, 0, 6, 6}}, caso.columnas);
    EXPECT_EQ(recoger(), 0);
    numero = 0;
    for (const auto& caso : casos)
        EXPECT_EQ(content(shop, "select typtic,stpetic,base1>0 from cabecera where val(nume)=?", {++numero}),
                  caso.guardado)
            << caso.columnas;
    // Only the six ordinary tickets of 6 count, 6*6=36; types 14 are stored but add nothing.
    EXPECT_EQ(content(shop, "select sum(pesetas) from gtarti"), "36");
    EXPECT_EQ(content(shop, "select sum(tiquet) from gthora"), "6");
    // The ticket with status S stays unmarked, yet the run above gave 0: it does not count as one
    // left behind.
    EXPECT_EQ(enEscala(sinMarcar), "1");
}

TEST_F(Recogida, AddsOnlyToSectionsWhenAsked) {
    Marcas.SoloTotalesSeccion = true;
    vender57();
    recoger();
    // Lines and section totals are still written, two rows each; the other totals stay empty.
    EXPECT_EQ(content(shop,
                      "select (select count(*) from tickets),(select count(*) from gtsecs),(select count(*) "
                      "from gtarti),(select count(*) from gtvend),(select count(*) from gthora)"),
              "2|2|0|0|0");
}

TEST_F(Recogida, ABadTicketKeepsNoOtherBack) {
    // The unreadable tickets have the lower ids, so a collection that stopped at the first of them
    // would never reach 57.
    for (int numero = 1; numero <= 4; ++numero) vender(numero, "xx", 6, {{77, 1, 0, 6, 6}});
    vender57();
    EXPECT_EQ(recoger(), 2);
    EXPECT_EQ(content(shop, "select nume from cabecera"), "00057");
    EXPECT_EQ(enEscala(sinMarcar), "4");
    enEscala("update htickets set dattim='2024-10-15 11:00:00' where id<5");
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "5");
}

TEST_F(Recogida, ReadsTheTimeAsFarAsItGoes) {
    // As text the column takes forms that a date column would change or refuse.
    enEscala("alter table htickets modify dattim varchar(40)");
    const struct {
        const char *escala, *guardado;
    } casos[] = {
        {"2024-10-15 10:15", "15/10/24 10:15:00"},     {"2024-10-15 10:15:22.0", "15/10/24 10:15:22"},
        {"2024-10-15T10:15:22Z", "15/10/24 10:15:22"}, {"2024-10-15", "15/10/24 00:00:00"},
        {"2000-01-01 00:07:33", "01/01/00 00:07:33"},
    };
    int numero = 0;
    for (const auto& caso : casos) vender(++numero, caso.escala, 6, {{77, 1, 0, 6, 6}});
    EXPECT_EQ(recoger(), 0);
    numero = 0;
    for (const auto& caso : casos)
        EXPECT_EQ(content(shop, "select fecha||' '||hora from cabecera where val(nume)=?", {++numero}),
                  caso.guardado);
    EXPECT_EQ(Monitor.Lineas.filter("01/01/2000. Ponga su reloj en hora").size(), 1);
}

TEST_F(Recogida, WaitsForTheLinesAndPaymentsOfATicketThatIsBeingWritten) {
    int numero = 0;
    // Seconds between the server's clock and the ticket's time. A ticket in the making has to be
    // recognised without trusting that time, be it two hours ahead or a day behind.
    for (const int segundos : {0, 12, -60, 420, 7200, -86400}) {  // the scale's clock is off
        const int uno = ++numero, otro = ++numero;
        const QString ahora = enEscala(u"select now()+interval %1 second"_qs.arg(segundos)),
                      guardados = u"select numlin,tipoPago from cabecera where val(nume)>=%1"_qs.arg(uno);
        vender(uno, ahora, 9, {{77, 1, 0, 6, 6}});
        vender(otro, ahora, 0, {});  // something was given back
        // Written one after another, with a collection after each. The first ticket has lines for
        // 6 of its 9 until the second step adds 3. The other one totals 0 and so agrees with its
        // missing lines from the start; its payment row is what tells that it is finished.
        const QString escritos[] = {
            "delete from paytickets where idhticket>=%1",
            "insert into ltickets(idhticket,linenumber,itemcode,netamount,percentage) values"
            "(%1,2,77,3,10),(%2,1,77,6,10),(%2,2,77,-6,10)",
            "insert into paytickets(idhticket,paymethod,amount) values(%1,1,9),(%2,0,0)",
        };
        for (const QString& escrito : escritos) {
            EXPECT_EQ(content(shop, guardados), "") << segundos;
            // Plain replacement instead of arg(), because not every statement has a %2.
            enEscala(
                QString(escrito).replace("%1", QString::number(uno)).replace("%2", QString::number(otro)));
            // Waiting is no error and is not reported as tickets left behind: the result is 0, not
            // 2.
            EXPECT_EQ(recoger(), 0);
        }
        EXPECT_EQ(content(shop, guardados), "2|1 / 2|0") << segundos;
    }
}

TEST_F(Recogida, ATicketThatIsPaidMeanwhileHasAllItsLines) {
    vender(1, "2024-10-15 10:00:00", 6, {{77, 1, 0, 6, 6}});
    enEscala("rename table paytickets to pagos");
    // Two more lines arrive just before the payment is seen.
    escala.execute(
        "create function llegan() returns int begin insert into ltickets(idhticket,linenumber,netamount) "
        "values(1,2,5),(1,3,-5); return 1; end");
    // Reading payments through this view calls the function, which places the new lines exactly at
    // that moment.
    enEscala("create view paytickets as select * from pagos where llegan()");
    recoger();
    enEscala("drop view paytickets; drop function llegan; rename table pagos to paytickets");
    EXPECT_EQ(content(shop, "select numlin from cabecera"), "3");
}

TEST_F(Recogida, KeepsDiscountsAndRefunds) {
    vender(60, "2024-10-15 10:00:00", 9, {{77, 1.5, 0, 6, 9}}, "grossamount=10,discount=10");
    vender(61, "2024-10-15 10:05:00", -9, {{77, -1.5, 0, 6, -9}}, "originnumber=60");
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(content(shop, "select nume,importeBruto,importeNeto,descuentototal from descuentos"),
              "60|10|9|10");
    // The refund points to its ticket through originnumber, and the shop marks both: 61 as a
    // refund of 60, and 60 as refunded by 61. True is stored as -1.
    EXPECT_EQ(content(shop, "select nume,abono,ticketorigen,abonado,ticketabono from cabecera"),
              "00060|0|0|-1|61 / 00061|-1|60|0|0");
    EXPECT_EQ(content(shop, "select pesetas from gtvend"), "0");
}

TEST_F(Recogida, TakesTheBarCodeOfTheScale) {
    // Twelve digits get their check digit, here 5, after the blanks are cut off. Thirteen are kept
    // as they are, even if the last does not fit. A blank code is built from the shop's pattern:
    // 20, 0003, 000725 and the check digit 1.
    const struct {
        const char *escala, *guardado;
    } casos[] = {
        {"' 211111111111 '", "2111111111115"},
        {"'2111111111110'", "2111111111110"},
        {"'  '", "2000030007251"},
    };
    int numero = 0;
    for (const auto& caso : casos)
        vender(++numero, "2024-10-15 10:00:00", 7.25, {{77, 1, 0, 7.25, 7.25}},
               "barcode=" + QString(caso.escala));
    recoger();
    numero = 0;
    for (const auto& caso : casos)
        EXPECT_EQ(content(shop, "select codbar from cabecera where val(nume)=?", {++numero}), caso.guardado);
}

TEST_F(Recogida, EndsWithTheLink) {
    vender57();
    atScale({"bench", "stop", "db"});
    EXPECT_EQ(recoger(), 1);
    EXPECT_EQ(Estado.EstadoEnlace, 1000);
    atScale({"bench", "start", "db"});
    // The same ticket is collected once the server is back, with no trace of the failed run.
    EXPECT_EQ(recoger(), 0);
    EXPECT_EQ(content(shop, "select count(*) from cabecera"), "1");
}

}  // namespace

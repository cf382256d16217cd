/*
 * Makes the scale refuse single rows, by checks, triggers, narrow columns or missing tables, and
 * looks at what becomes of them and of their neighbours. A refused row must keep its mark in the
 * shop, be named in the log and set the error, while the rows beside it arrive. The tests also
 * tell refusals that wait for a change from faults that call for another send, which
 * HayPorEnviar() answers.
 */
#include "database/master/vacuno.h"
#include "platform/files/textfile.h"
#include "tests/scale/send/sendtest.h"

namespace {

class Refused : public SendTest {
  protected:
    Refused() {
        for (int code = 1; code <= 3; ++code) GuardarArticulo(article(code, "PAN"));
    }
    QString log() const { return readText(path("logtessel.txt")); }
};

TEST_F(Refused, RowsWaitAndKeepNoOtherBack) {
    // Emptied so that the later query for sellers shows just what this send brought.
    watcher.execute("delete from counterfamilies");
    watcher.execute("delete from vendors");
    watcher.execute("alter table counterfamilies add check(familycode<>71)");
    watcher.execute("alter table vendors add check(code<>71)");
    watcher.execute("alter table items add check(code<>2)");
    shop.execute("insert into fam_code(codi_fam,[index]) values(71,1),(72,2)");
    shop.execute("insert into vendedor(ident_vend,nombre,dpto,tec_vend) values(71,'A',1,1),(72,'B',1,2)");
    shop.execute("insert into fichavacuno(codigo,modificado) values('099999',-1),('000005',-1)");
    shop.execute("insert into teclas(prog_tec,codigo,tabla,codi_tec,tran_tec) values('VEKTA',2,1,1,'-')");
    // Notes the attempt before the send; the questions to HayPorEnviar() below tell new rows from
    // tried ones.
    AnotarIntento();  // as the cycle does
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    // Held back are family 71, seller 71, article 2 and beef number 099999.
    EXPECT_EQ(log().count("La balanza rechaza "), 4) << log().toStdString();
    EXPECT_EQ(scale("select code from items where code between 1 and 3"), "1 / 3");
    EXPECT_EQ(scale("select familycode from counterfamilies where familycode>70"), "72");
    EXPECT_EQ(scale("select code from vendors"), "72");
    EXPECT_EQ(content(shop, "select codigo from fichavacuno where modificado"), "099999");
    EXPECT_EQ(content(shop, "select ident_vend from vendedor where tran_vend<>'*'"), "71");
    // The key itself breaks no check, but it belongs to the refused article 2 and doesn't end as
    // sent.
    EXPECT_EQ(content(shop, "select tran_tec from teclas"), ")");
    // The refused rows are still pending, as the next line shows, but don't call for a send by
    // themselves; otherwise the same refusal would be repeated without end.
    EXPECT_FALSE(HayPorEnviar(Cambios::Nuevos) || HayPorEnviar(Cambios::Admisibles));
    EXPECT_TRUE(HayPorEnviar(Cambios::Intentados) && HayPorEnviar(Cambios::Todos));

    // The next send of anything tries them again.
    watcher.execute("alter table items drop constraint CONSTRAINT_1");
    sendChanges();
    EXPECT_EQ(scale("select code from items where code between 1 and 3"), "1 / 2 / 3");
}

TEST_F(Refused, WhatTheScaleMayTakeLaterCallsForASend) {
    // Both are faults of the moment, not of the row, so unlike after a failed check the articles
    // remain admissible. They also stay unsent, which gives the second round something to try.
    for (const char* fault : {"1194", "1062"}) {  // a broken table, a duplicate
        watcher.execute(
            u"create or replace trigger ill before insert on items for each row signal sqlstate '45000' set "
            "mysql_errno=%1"_qs.arg(fault));
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, 1);
        EXPECT_TRUE(HayPorEnviar(Cambios::Admisibles)) << fault;
    }
}

// Some scales keep the rows that came before the refused one in its statement.
TEST_F(Refused, NoRowIsDoubledWithoutKeysAndTransactions) {
    // MyISAM can't take back the first rows of a statement that fails at article 40, and without a
    // key the server would accept them again on a second try.
    watcher.execute("alter table items drop primary key, engine=myisam, add check(code<>40)");
    for (int code = 4; code <= 60; ++code) GuardarArticulo(article(code, "PAN"));
    // The first round inserts, the second updates. One group with 59 rows and 59 codes means that
    // no row is doubled and none has kept the old price.
    for (const char* price : {"1.5", "3"}) {
        shop.execute("update articulo set euros=?", {price});
        send();
        EXPECT_EQ(scale("select price,count(*),count(distinct code) from items where code between 1 and 60"
                        " group by price"),
                  price + QString("|59|59"));
        EXPECT_EQ(content(shop, "select codigo from articulo where tran_plu<>'*'"), "40");
    }
    EXPECT_EQ(log().count("La balanza rechaza "), 2);
    EXPECT_EQ(log().count("La balanza rechaza el artículo 40: "), 2);
}

// By itself a strict server refuses it; another one stores the highest price that fits.
TEST_F(Refused, APriceThatDoesNotFitIsTheSameBesideOthers) {
    watcher.execute("delete from items where code>0");
    // decimal(6,2) ends at 9999.99. In a statement for several rows of a MyISAM table, strict mode
    // refuses a bad first row but only adjusts a later one, so article 2 behind article 1 could be
    // stored with a wrong price unnoticed.
    watcher.execute("alter table items engine=myisam, modify price decimal(6,2)");
    for (const char* price : {"1.5", "3"}) {  // new ones, then changed ones
        shop.execute("update articulo set tran_plu='-',euros=?", {price});
        shop.execute("update articulo set euros=12345.67 where codigo=2");
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, 1);
        EXPECT_EQ(scale("select code,price from items where code>0 order by code"),
                  QString("1|%1 / 3|%1").arg(price));
        EXPECT_EQ(content(shop, "select codigo from articulo where tran_plu<>'*'"), "2");
    }
    // A global mode holds for connections opened afterwards, so the next send gets it. Without
    // strictness 12345.67 is cut to 9999.99 and counts as taken.
    watcher.execute("set global sql_mode=''");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(scale("select price from items where code=2"), "9999.99");
    watcher.execute("set global sql_mode=default");
}

TEST_F(Refused, ATextLongerThanThePacketKeepsNoOtherBack) {
    // Each zero byte gives two digits, so the texts have 10,000, 20,000 and 30,000 characters. The
    // third exceeds 24,576 by itself; the first two fit one by one but not together, so they need
    // separate statements.
    watcher.execute("set global max_allowed_packet=24576");
    shop.execute(
        "insert into text15(codigo,text1) select codigo,replace(hex(zeroblob(5000*codigo)),'0','x')"
        " from articulo");
    for (const char* price : {"1.5", "3"}) {
        shop.execute("update articulo set tran_plu='-',euros=?", {price});
        sendChanges();
        EXPECT_EQ(Estado.ErrorComunicacion, 1);
        EXPECT_EQ(scale("select code,length(text),price from items where code between 1 and 3"),
                  QString("1|10000|%1 / 2|20000|%1").arg(price));
    }
    // One refusal for each of the two sends, and none for the articles that merely didn't fit into
    // a common statement.
    EXPECT_EQ(log().count("La balanza rechaza "), 2);
    EXPECT_EQ(log().count("La balanza rechaza el artículo 3: "), 2);
    watcher.execute("set global max_allowed_packet=default");
}

TEST_F(Refused, AFullTableStillTakesTheChangesBefore) {
    // Puts articles 1 to 3 into the scale, so that they are changes later and 9 is the only new
    // one.
    send();
    GuardarArticulo(article(9, "PAN"));
    shop.execute("update articulo set euros=3,tran_plu='-'");
    // It fires before inserts, also those with "on duplicate key update", so the new prices get
    // through only as plain updates.
    watcher.execute(
        "create trigger full before insert on items for each row signal sqlstate '45000' set "
        "mysql_errno=1114");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(scale("select distinct price from items where code between 1 and 3"), "3");
    EXPECT_EQ(content(shop, "select codigo from articulo where tran_plu<>'*'"), "9");
}

TEST_F(Refused, AMissingPriceIsNotSentAs0) {
    send();
    shop.execute("update articulo set euros=null,tran_plu='-' where codigo=2");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    // The price from the first send stays; a null taken as a number would have offered the article
    // for nothing.
    EXPECT_EQ(scale("select price from items where code=2"), "1.5");
}

TEST_F(Refused, ABeefNumberThatNoScaleTakesFailsUntilItIsDeleted) {
    shop.execute("insert into fichavacuno(codigo,modificado) values('099999',-1)");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    ASSERT_TRUE(BorrarFichaVacuno(99999));
    // The articles went out with the first send, so the beef number was the last thing pending.
    EXPECT_FALSE(HayPorEnviar(Cambios::Todos));
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
}

TEST_F(Refused, PricesDoNotNeedTheListOfFamilies) {
    // A missing list of families is an error but doesn't hold up the articles, as a missing table
    // of customers does.
    watcher.execute("drop table counterfamilies");
    shop.execute("insert into fam_code(codi_fam,[index]) values(71,1)");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(scale("select code from items where code between 1 and 3"), "1 / 2 / 3");
}

TEST_F(Refused, ADeletionWaitsToo) {
    send();
    // The foreign key pins item 1, so the server refuses to delete it. Item 2 can go, and with it
    // its article in the shop; article 1 stays there to be tried again.
    watcher.execute("create table held(code int, foreign key(code) references items(code)) select 1 as code");
    shop.execute("update articulo set borrado=-1 where codigo<3");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(content(shop, "select codigo from articulo"), "1 / 3");
    // While it exists it would block later deletions of item 1.
    watcher.execute("drop table held");
}

TEST_F(Refused, AReloadedItemEndsAsANewOne) {
    send();
    const QString item = "select * from items where code=1", asNew = scale(item);
    // Columns that a plain change of the article wouldn't reset. With the marker in place the send
    // must bring the whole row back to what a new item has.
    watcher.execute("update items set nolabel=1,xmllabel='a',xmllabel2='0',familyorder=4,ean14='1',icon='i'");
    placeMarker(path("eliart"));
    send();
    EXPECT_EQ(scale(item), asNew);
    for (const char* line :
         {"Estado Conexión:1", "-->Short:PAN LEN:3\r", "-->desplu2\r", "-->PLU:1   maxplu:1\r"})
        EXPECT_TRUE(log().contains(line)) << line;
}

TEST_F(Refused, ACounterWithCode0IsACounter) {
    // The scale's reference moves along with the code, so 0 is a valid counter here and must not
    // be read as "none".
    watcher.execute("update counters set code=0 where code=1");
    watcher.execute("update scales set counter=0");
    shop.execute("insert into vendedor(ident_vend,nombre,dpto,tec_vend) values(71,'A',1,1)");
    shop.execute("insert into gen_sam(tipo,numero,txt01) values('eqpfree',1,'HOLA')");
    send();
    EXPECT_EQ(scale("select counter from vendorkeys where vendor=71"), "0");
    EXPECT_EQ(scale("select header1 from scales where number=1"), "HOLA");
}

}  // namespace

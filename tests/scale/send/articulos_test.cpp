/*
 * Sends articles from a shop database to the items table of a bench scale and reads the rows back.
 * The mark in tran_plu steers this: '-' asks for a send, '>' is seen while one is under way, and
 * '*' says that the article has arrived. The tests edit the shop, call send for a full send or
 * sendChanges for what is pending, and compare columns and marks. Most of them send several times
 * and build on the rows left by the step before, so the order of their steps matters.
 */
#include "core/texts/textos.h"
#include "langqn/txt/night.h"
#include "tests/scale/send/sendtest.h"

namespace {

class SendArticles : public SendTest {
  protected:
    SendArticles() {
        GuardarArticulo(article(50, "LOMO"));
        // With no type given, bcactive follows from the codes that are filled in.
        shop.execute("update articulo set art_cbtipo=''");
    }

    // Columns are joined by "|" and rows by " / "; when no row has the code the result is empty.
    QString item(const QString& columns, int code = 50) {
        return scale(u"select %1 from items where code=%2"_qs.arg(columns).arg(code));
    }
    // The '-' puts the article among the pending ones together with the edit. The values go into
    // the statement as SQL, so a quote inside them must be doubled.
    void change(const QString& values) const {
        shop.execute(u"update articulo set tran_plu='-',%1 where codigo=50"_qs.arg(values));
    }
};

TEST_F(SendArticles, EachColumnByItsRule) {
    struct Case {
        const char* shop;
        const char* column;
        const char* expected;
    };
    // One after the other: what a rule leaves alone stays from the case before.
    constexpr Case cases[] = {
        {"posicion=12", "orderkey", "12"},
        {"posicion=0", "orderkey", "?"},
        {"lmixlabel=-1", "nolabel", "1"},
        {"lmixlabel=0", "nolabel", "1"},
        {"codi_pes='W'", "saleform", "0"},
        {"codi_pes='w'", "saleform", "1"},
        {"prc100g=-1", "price100g", "1"},
        {"art_cb8='123'", "ean8,bcactive", "0000123|1"},
        {"art_cb8='12345678'", "ean8,bcactive", "1234567|1"},
        {"art_cb='0'", "ean8,ean13,bcactive", "1234567|?|1"},
        {"art_cb='8412345678905'", "ean13,bcactive", "841234567890|2"},
        {"art_cb='12345'", "ean13,bcactive", "000000012345|2"},
        {"art_cb='ABC'", "ean13,bcactive", "?|1"},
        {"art_cb128='WK12'", "code128,bcactive", "WK12|5"},
        {"art_cbtipo='2'", "bcactive", "5"},
        {"art_cbtipo=''", "bcactive", "5"},
        {"art_cb128='123456789012345678901234567'", "code128,bcactive", "12345678901234567890123456|5"},
        {"art_cbtipo='3'", "bcactive", "3"},
        {"art_cb='',art_cb8='',art_cb128='',art_cbtipo='2'", "ean13,bcactive", "?|2"},
        {"caducidad=5,pref=0", "expiring,prefconsumption", "5|?"},
        {"tara=50,tara_envasado=10", "tare,packingtare", "50|10"},
        {"label1=' a.xml '", "xmllabel", "a.xml"},
        {"label1=''", "xmllabel", "a.xml"},
        {"imagen='c:\\pictures\\lomo.png'", "icon", "lomo.png"},
        {"imagen=''", "icon,adimg", "lomo.png|?"},
        {"euros=2.35,precio=391", "price", "2.35"},
        {"codi_fam=7,onkey=0", "family,onkey", "7|0"},
        {"des_plu1='L''ALT & CIA 1234567890123456'", "name,shortname",
         "L´ALT   CIA 1234567890123|L´ALT   CIA 123456789012"},
        {"des_plu2='Largo; con ^ dos'", "name,text", "Largo; con ^ dos|Largo, con \n dos"},
    };
    for (const Case& one : cases) {
        change(one.shop);
        sendChanges(EnvioArticulos);
        EXPECT_EQ(item(one.column), one.expected) << one.shop;
    }
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    // An empty label left a.xml alone above, but a '0' on the scale is replaced by an empty text.
    watcher.execute("update items set xmllabel='0' where code=50");
    change("label1=' '");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("xmllabel"), "");
}

TEST_F(SendArticles, ThoseSentForAnUnknownVersionGoAgainOnce) {
    shop.execute("update articulo set posicion=12");
    shop.execute("insert into teclas(prog_tec,codigo,tabla,codi_tec) values('VEKTA',50,3,7)");
    // Each entry holds the version, an edit made on the scale itself, and the value after
    // sendChanges. Without a version both edits stay, as nothing is sent again. Once 3.7 is known
    // the article goes again and orderkey returns from 7 to the shop's 12; the price of 9 then
    // stays, because that happens only once.
    const std::tuple<const char*, const char*, const char*> sends[] = {
        {"", "orderkey=7", "7"}, {"", "price=9", "9"}, {"3.7", "orderkey=7", "12"}, {"3.7", "price=9", "9"}};
    Estado.VersionBalanza.clear();
    send();
    for (const auto& [version, onScale, expected] : sends) {
        Estado.VersionBalanza = version;
        watcher.execute(u"update items set %1 where code=50"_qs.arg(onScale));
        // Empties the monitor so that the notice is counted for this send alone.
        VaciarMonitor();
        sendChanges();
        EXPECT_EQ(Monitor.Lineas.count(LeerTextoIdioma(Txt::BalanzaSinVersion)), *version ? 0 : 1);
        EXPECT_EQ(item(QString(onScale).section(u'=', 0, 0)), expected) << version << onScale;
        EXPECT_EQ(item("family,onkey,familyorder"), "3|1|7") << version << onScale;
    }
    // The version is remembered, and then an older scale takes the place of this one.
    watcher.execute("alter table items drop column orderkey, drop column text2");
    change("euros=3");
    sendChanges();
    EXPECT_EQ(item("price"), "3");
}

TEST_F(SendArticles, LongTextsBecomeMarkup) {
    shop.execute(
        "insert into text15(codigo,text1,text2) values(50,'[Oferta] d''avui; x'||char(13,10)||'y','')");
    shop.execute("insert into lintxt2040(codigo,txt_21) values(50,'sobra')");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("text,text2"), "<b><u>Oferta</u></b> d'avui, x\ny|");
    shop.execute("update text15 set text1=' '");
    change("des_plu3=' tres '");
    sendChanges(EnvioArticulos);
    // With text15 blank, des_plu3 and the lines of lintxt2040 are trimmed and joined instead.
    EXPECT_EQ(item("text"), "tres sobra");

    const QString text = "INGREDIENTES: HARINA, LECHE ENTERA, AZUCAR Y SAL.";
    // Two lines are joined by a blank, except after ^, which already breaks the line, and after a
    // first line of exactly 25 or 30 characters. Such a line is full and may end inside a word:
    // the first 25 characters of the text end in "LEC", and "HE" must follow directly. The CERDO
    // line has 26 and gets its blank.
    const QString lines[][3] = {{"CARN D'ANYELL", "CONTIENE LECHE", "CARN D´ANYELL CONTIENE LECHE"},
                                {"CERDO, PIMENTON, AJO Y SAL", "SOJA", "CERDO, PIMENTON, AJO Y SAL SOJA"},
                                {"LINEA^", "OTRA", "LINEA\nOTRA"},
                                {text.left(25), text.mid(25), text},
                                {text.left(30), text.mid(30).leftJustified(30), text},
                                {text.mid(1, 25), text.mid(26), text.mid(1)},
                                {text.mid(4, 25), text.mid(29), text.mid(4)}};
    for (const auto& [first, second, sent] : lines) {
        shop.execute("update lintxt2040 set txt_21=?,txt_22=?", {first, second});
        change("des_plu3=''");
        sendChanges(EnvioArticulos);
        EXPECT_EQ(item("text"), sent);
    }
}

TEST_F(SendArticles, DeletedOnesLeaveScaleAndShop) {
    GuardarArticulo(article(101, "OTRO"));
    GuardarArticulo(article(102, "VIEJO"));
    shop.execute("insert into teclas(prog_tec,codigo,tabla,codi_tec) values('VEKTA',102,3,7)");
    send(EnvioArticulos);
    RegArticulo old = article(102, "");
    BorrarArticulo(old);
    // Article 102 is made again while its deletion is still pending. The new one must survive the
    // send and keep its key, while 101 leaves both scale and shop.
    GuardarArticulo(article(102, "NUEVO"));
    RegArticulo other = article(101, "");
    BorrarArticulo(other);
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("name", 101), "");
    EXPECT_EQ(item("name,family,onkey,familyorder", 102), "NUEVO|3|1|7");
    EXPECT_EQ(content(shop, "select codigo,tran_plu from articulo order by codigo"), "50|* / 102|*");
}

TEST_F(SendArticles, KeysPutThemOnTheirPage) {
    GuardarArticulo(article(51, "CHULETA"));
    // Key 7 on page 3 gives family 3, onkey 1 and familyorder 7. The key of 51 is deleted, so that
    // article stays in its own family 2. Of the other two, one names an article that doesn't exist
    // and one belongs to another program.
    shop.execute(
        "insert into teclas(prog_tec,codigo,tabla,codi_tec,tran_tec,borrado) values('VEKTA',50,3,7,null,0),"
        "('VEKTA',51,4,1,'',-1),('VEKTA',999,3,8,'-',0),('KD40',50,9,9,'',0)");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("family,onkey,familyorder"), "3|1|7");
    EXPECT_EQ(item("family,onkey,familyorder", 51), "2|0|0");
    // Null, '' and '-' were pending alike. The three VEKTA keys are marked as done, even the
    // deleted one and the one without an article; the KD40 key is not touched.
    EXPECT_EQ(content(shop, "select tran_tec from teclas"), "* / * / * / ");
    // Later keys by themselves; of two the last one counts.
    shop.execute("update teclas set tabla=5,tran_tec='-' where codigo=50 and prog_tec='VEKTA'");
    shop.execute(
        "insert into teclas(prog_tec,codigo,tabla,codi_tec,tran_tec,borrado) values('VEKTA',50,6,2,'-',0)");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("family,onkey,familyorder"), "6|1|2");
    EXPECT_EQ(content(shop, "select tran_tec from teclas where codigo=50 and prog_tec='VEKTA'"), "* / *");
    // A send that ends before it has marked the keys leaves no article to go without them.
    shop.execute("create trigger kept before update on teclas begin select raise(abort,'kept'); end");
    send(EnvioArticulos);
    shop.execute("drop trigger kept");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("family,onkey,familyorder"), "6|1|2");
}

TEST_F(SendArticles, AFullReloadKeepsOnlyTheShopsItems) {
    QFile marker(path("eliart"));
    ASSERT_TRUE(marker.open(QIODevice::WriteOnly));
    marker.close();
    // Sending changes neither uses up the marker nor removes items that only the scale has. The
    // full send does both, yet spares code 0.
    sendChanges(EnvioArticulos);
    EXPECT_TRUE(marker.exists());
    EXPECT_EQ(item("name", 101), "TERNERA DE PRIMERA");
    send(EnvioArticulos);
    EXPECT_FALSE(marker.exists());
    EXPECT_EQ(scale("select code from items order by code"), "0 / 50");
}

TEST_F(SendArticles, AChangeDuringTheSendStaysToBeSent) {
    // The scale is slow, and the shop goes on working meanwhile.
    watcher.execute("create trigger slow before insert on items for each row do sleep(0.3)");
    // The edit is made once the article is marked '>', that is, in the middle of the send. It sets
    // the mark back to '-', and the end of the send must not turn that into '*', or the new price
    // would never go out.
    when("select 1 from articulo where tran_plu='>'", [&] { change("euros=9.99"); });
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("price"), "1.5");
    EXPECT_NE(content(shop, "select tran_plu from articulo"), "*");
    sendChanges(EnvioArticulos);
    EXPECT_EQ(item("price"), "9.99");
}

TEST_F(SendArticles, ManyFitIntoSmallPackets) {
    watcher.execute("alter table items convert to character set utf8");
    watcher.execute("set global max_allowed_packet=16384");
    for (int code = 50; code < 110; ++code) GuardarArticulo(article(code, "CAÑA"));
    for (const char* text : {"é", "Ü"}) {  // new ones, then changed ones
        shop.execute("delete from text15");
        shop.execute(
            "insert into text15(codigo,text1) select codigo,replace(hex(zeroblob(1000)),'0',?) from articulo",
            {text});
        send(EnvioArticulos);
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        EXPECT_EQ(scale("select distinct text from items where code between 50 and 109"),
                  QString(text).repeated(2000));
    }
    // The setting is global on the server and would outlast this test.
    watcher.execute("set global max_allowed_packet=default");
}

TEST_F(SendArticles, ADoubledRowIsKeptAlike) {
    shop.execute("insert into fam_code(codi_fam,txt_fam) values(2,'CERDO')");
    send();
    for (const char* table : {"items", "families"}) {
        // Without the primary key the row can be there twice, and the send must keep both copies
        // equal instead of changing or removing one.
        watcher.execute(u"alter table %1 drop primary key"_qs.arg(table));
        watcher.execute(u"insert into %1 select * from %1 where code in (2,50)"_qs.arg(table));
    }
    watcher.execute("update families set name='x' where code=2 order by code desc limit 1");
    for (const char* price : {"2.5", "3"}) {
        change(u"euros=%1"_qs.arg(price));
        send();
        // In the second round one copy has the new price of 3 already and the other still 2.5;
        // both must end at 3.
        watcher.execute(
            "update items set price=3 where code=50 limit 1");  // and then only one of them differs
    }
    EXPECT_EQ(item("price"), "3 / 3");
    EXPECT_EQ(scale("select name from families where code=2"), "CERDO / CERDO");
}

TEST_F(SendArticles, AColumnMayTakeNoNull) {
    watcher.execute("delete from items");
    // Without a bar code ean13 shows '?' in the tests above. This column takes no null, so it must
    // get an empty text instead.
    watcher.execute(
        "alter table items modify ean13 varchar(13) not null default '',modify icon text not null");
    shop.execute("update articulo set imagen='lomo.png'");
    send();
    change("euros=2.5");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(item("ean13,icon,price"), "|lomo.png|2.5");
}

TEST_F(SendArticles, APriceReachesEachPluAndCounterOfAnArticle) {
    send();
    watcher.execute("alter table items drop primary key, add primary key(code,plu,counter)");
    watcher.execute("create temporary table twin select * from items where code=50");
    // The twin goes in first with plu 7 and counter 1, then with counter 7 as well. With the
    // original, 50|1, the article has three rows, and price and tare must reach each of them.
    for (const char* column : {"plu", "counter"}) {
        watcher.execute(u"update twin set %1=7"_qs.arg(column));
        watcher.execute("insert into items select * from twin");
    }
    change("euros=2.5,tara=1");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(item("plu,counter,price,tare"), "7|1|2.5|1 / 7|7|2.5|1 / 50|1|2.5|1");
    watcher.execute("delete from items where code=50 and plu=7 and counter=1");
    // A new PLU goes only to the row on counter 1, from 50 to 51, while the price goes to both.
    change("euros=3,plu=51");
    sendChanges();
    EXPECT_EQ(item("plu,counter,price"), "7|7|3 / 51|1|3") << "the row on the article's counter";
    // Now PLU 7 is taken by the row on counter 7, so the change from 51 to 7 is refused. The price
    // of 4 still has to arrive in both rows.
    watcher.execute("alter table items add unique(code,plu)");
    change("plu=7,euros=4");
    sendChanges();
    EXPECT_EQ(item("plu,counter,price"), "7|7|4 / 51|1|4") << "the other row keeps its PLU";
    EXPECT_EQ(Estado.ErrorComunicacion, 1) << "and that is told";
}

TEST_F(SendArticles, OneThatTheScaleRefusesStaysToBeSent) {
    for (int code = 51; code < 60; ++code) GuardarArticulo(article(code, "ARTÍCULO"));
    // The scale refuses this one type. The nine other articles must arrive and be marked all the
    // same, and only 55 stays pending.
    shop.execute("update articulo set art_cbtipo='x' where codigo=55");
    send();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_TRUE(Monitor.Error);
    EXPECT_EQ(content(shop, "select codigo from articulo where tran_plu<>'*'"), "55");
    // No '-' is set here: 55 never got its '*', so it is still among the pending ones.
    shop.execute("update articulo set art_cbtipo=''");
    sendChanges();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(scale("select count(*) from items where code between 50 and 59"), "10");
}

}  // namespace

/*
 * Checks how a scale's master data are taken over into the shop's database. A test prepares the
 * scale with onScale and the shop with shop.execute, runs single Captura functions or the whole
 * AbsorberDatosBalanza, and compares the stored rows as text through inShop. The single functions
 * work on the open ConexionBalanza, while AbsorberDatosBalanza leaves it closed, so a test that
 * goes back to the scale calls Switch_mode first. Captures are often run twice, because a repeat
 * must not add rows.
 */
#include "scale/capture/capturas.h"

#include <QTimer>

#include "database/master/mostradores.h"
#include "database/schema/tables.h"
#include "platform/files/textfile.h"
#include "scale/send/enviar.h"
#include "tests/support/besidescale.h"
#include "tests/support/content.h"
#include "tests/support/otherprogram.h"

namespace {

class Capture : public BesideScale {
  protected:
    Capture() {
        atScale({"bench", "reload"});
        CrearTablas(shop);
        // Opens the connection that onScale needs, so it has to come before the delete below.
        Switch_mode();
        Estado.VersionMayor = 3, Estado.VersionMenor = 5;
        // Three articles besides number 0 are left, which keeps the expected rows short. Article 0
        // is not taken over.
        onScale("delete from items where code not in (0,101,106,205)");
    }

    static void onScale(const QString& sql, const Values& values = {}) {
        ConexionBalanza.execute(sql, values);
    }
    QString inShop(const QString& sql) const { return content(shop, sql); }

    const Database shop = Database::create(Rutas.RutaBaseDatos);
};

TEST_F(Capture, FamiliesWithTheirPlaces) {
    onScale("insert into counterfamilies values (2,1,9)");
    shop.execute(
        "insert into fam_code(codi_fam,[index],posicion,visible0,txt_fam) values (2,7,1525,0,'old')");
    CapturaFamilias();
    // Rows come in stored order. Family 2 had one already, so it is first and keeps its [index] 7,
    // but takes the scale's name and position 2 instead of 1525. The new families get their own
    // number as [index].
    EXPECT_EQ(inShop("select codi_fam,[index],posicion,txt_fam,imagen,dpto,codi_ident,dpt1,dpt2,visible0 "
                     "from fam_code"),
              "2|7|2|CERDO|?|1|1|-1|0|-1 / 1|1|9|VACUNO|vacuno.png|1|1|-1|0|-1 / 3|3|3|AVES|?|1|1|-1|0|-1 / "
              "4|4|1|FRUTA Y VERDURA|?|1|1|0|-1|-1 / 5|5|2|BODEGA Y BOLSAS|?|1|1|0|-1|-1");

    // Some scales call these columns so. Families that look hidden here would be hidden there by the next
    // send.
    onScale("alter table families change availableinsale isavailableinsale tinyint");
    CerrarConexionBalanza();
    Switch_mode();
    // Zeros first, so that the -1 expected below can only come from the capture.
    shop.execute("update fam_code set visible0=0");
    CapturaFamilias();
    EXPECT_EQ(inShop("select distinct visible0 from fam_code"), "-1");

    onScale("delete from families");
    onScale("delete from counterfamilies");
    shop.execute("delete from fam_code");
    // A scale without families still gives the shop one, DPT. 1, and the second round must find
    // that row instead of adding another.
    for (int i = 0; i < 2; ++i) CapturaFamilias();
    EXPECT_EQ(inShop("select codi_fam,codi_ident,posicion,txt_fam from fam_code"), "1|0|0|DPT. 1");
}

TEST_F(Capture, AFamilyThatTakesADeletedOnesPlaceStays) {
    shop.execute(
        "insert into fam_code(codi_fam,codi_ident,posicion,txt_fam) values"
        " (2,1,1525,'CERDO'),(2,1,4,'QUESOS'),(3,2,1,'old')");
    CapturaFamilias();
    // Number 2 has two rows here and both stay as they were, although the scale has CERDO at
    // position 2. Family 3 has a single row and takes the scale's name and position.
    EXPECT_EQ(inShop("select codi_fam,codi_ident,posicion,txt_fam from fam_code where codi_fam in (2,3)"),
              "2|1|1525|CERDO / 2|1|4|QUESOS / 3|1|3|AVES");
}

TEST_F(Capture, SellersWithTheirKeysButNotTheScalesOwnAccounts) {
    // Without its outer spaces the name has 31 characters. The shop gets the first 30, so the á
    // stays and the é goes.
    onScale("update vendors set name=? where code=2", {QString("  " + QString(29, u'x') + "áé  ")});
    onScale("insert into vendorkeys values (1,2,2,9,0)");
    onScale("delete from vendorkeys where vendor=3");
    shop.execute(
        "insert into vendedor(ident_vend,nombre,tec_vend,dpto,fecha) values (3,'old',5,5,'2030-01-01')");
    CapturaVendedores();
    // Seller 3 passes the filter because the capture empties fecha. The scale has no key for this
    // seller any more, so the old dpto 5 and tec_vend 5 become 0.
    EXPECT_EQ(
        inShop("select ident_vend,nombre,imagen,codi_ident,secc_maqui,dpto,tec_vend,visible,tran_vend from "
               "vendedor where fecha is null"),
        "3|MARTA|?|0|0|0|0|0|* / 1|ANA|ana.png|2|2|2|9|0|* / 2|" + QString(29, u'x') + "á|?|1|1|1|2|-1|*");
}

TEST_F(Capture, ASellerWhoWasDeletedAndEnteredAgainGetsTheScalesKey) {
    onScale("insert into vendorkeys values (4,1,1,3,1)");
    onScale("insert into vendors(code,name) values (4,'EVA')");
    // The deleted row comes first, so a search by number alone would write key 3 there. It has to
    // reach the second row, and the deleted one keeps 2 and 7.
    shop.execute("insert into vendedor(ident_vend,tec_vend,dpto,borrado) values (4,7,2,-1),(4,7,2,0)");
    CapturaVendedores();
    EXPECT_EQ(inShop("select dpto,tec_vend,borrado from vendedor where ident_vend=4"), "2|7|-1 / 1|3|0");
}

TEST_F(Capture, EachTableGivesWhatItCan) {
    shop.execute("insert into vendedor(ident_vend,nombre) values (77,'only here')");
    // The scale has a key for seller 77 but no vendors row, and the key alone must reach the shop.
    onScale("insert into vendorkeys values (77,1,1,9,1)");
    CapturaVendedores();
    EXPECT_EQ(inShop("select tec_vend from vendedor where ident_vend=77"), "9");

    shop.execute("delete from vendedor");
    onScale("drop table vendorkeys, counterfamilies");
    for (const auto captura : {CapturaFamilias, CapturaVendedores}) {
        // Reset for each function, so that the 1 below is its own and not left by the one before.
        Estado.ErrorComunicacion = 0;
        captura();
        EXPECT_EQ(Estado.ErrorComunicacion, 1);
    }
    // A missing second table is an error, yet what the first table holds is stored: 5 families
    // without places and 3 sellers without keys.
    EXPECT_EQ(inShop("select (select count(*) from fam_code),(select count(*) from vendedor)"), "5|3");
}

TEST_F(Capture, VatTypes) {
    // Type 0 stays at 0 in the shop, whatever percentage the scale has for it.
    onScale("update vats set percent=4 where code=0");
    onScale("insert into vats values(4,'IVA/VAT 4(0)',0)");  // by a send, for an empty type
    CapturaIva();
    EXPECT_EQ(inShop("select tipo,valor,interno,descripcion,tran_iva from iva"),
              "0|0|0|EXENTO|- / 1|4|1|SUPERREDUCIDO|- / 2|10|2|REDUCIDO|- / 3|21|3|GENERAL|-");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("-->Añadir tipo IVA:2\r\n"));
}

TEST_F(Capture, AValueThatTheShopRefusesIsLeftOutAndLogged) {
    onScale("insert into families(code,name) values(40000,'GRANDE')");
    CapturaFamilias();
    // The number 40000 is accepted as codi_fam and refused as [index]. The row is stored without
    // that one value, and the log gets one error.
    EXPECT_EQ(inShop("select txt_fam,[index] from fam_code where codi_fam=40000"), "GRANDE|?");
    EXPECT_EQ(readText(path("logtessel.txt")).count("-->Err.:"), 1);
}

TEST_F(Capture, CustomersAreKnownByTheirTaxNumber) {
    onScale(
        "insert into customers(code,name,cif) values (7,'SIN NIF',''),(8,'OTRO',null),(9,'O''HARA',' x''1 "
        "')");
    // The live row 5 differs from the scale's tax number in case and spaces, and a deleted row has
    // the same number. The match must see past the first and pass over the second.
    shop.execute(
        "insert into cliente(cod_cli,nom_cli,data3,adc3,borrado) values (5,'gone','B00000001','',-1),"
        "(5,'old',' b00000001 ','kept',0),(8,'old','','',0),(3,'old','X''1','',0),"
        "(7,'old','B00000002','',0)");
    for (int i = 0; i < 2; ++i) CapturaClientes();
    // Row 5 becomes customer 1 by its tax number and keeps adc3, and row 3 becomes 9 in the same
    // way. Row 8 has no tax number on either side and is found by its code. Row 7 has the tax
    // number of customer 2 and becomes that one, so the scale's own customer 7, who has none,
    // needs a new row at the end.
    EXPECT_EQ(inShop("select cod_cli,nom_cli,data3,adc3,discount from cliente where borrado=0"),
              "1|BAR LA ESQUINA|B00000001|kept|5 / 8|OTRO|||0 / 9|O'HARA|x'1||0 / "
              "2|COLEGIO DEL RÍO|B00000002|600000003|0 / 7|SIN NIF||?|0");
}

TEST_F(Capture, CustomersWithTheSameTaxNumberStayApart) {
    onScale("insert into customers(code,name,cif) values (8,'NORTE','X1'),(9,'SUR','x1 '),(10,'ESTE','X1')");
    const QString onBoth = "8|NORTE / 9|SUR / 10|ESTE";
    // The first text is what the shop holds before the capture, with an empty one for nothing. In
    // the last case the three customers of the scale come out under their own numbers, and row 5
    // stays nameless although it shares their tax number.
    const std::pair<const char*, QString> cases[] = {
        {"", onBoth}, {"(9,'X1')", onBoth}, {"(5,'X1'),(9,'X1')", "5|? / " + onBoth}};
    for (const auto& [before, after] : cases) {
        shop.execute("delete from cliente");
        if (*before) shop.execute(u"insert into cliente(cod_cli,data3) values "_qs + before);
        for (int i = 0; i < 2; ++i) CapturaClientes();
        EXPECT_EQ(inShop("select cod_cli,nom_cli from cliente where cod_cli>2 order by 1"), after) << before;
    }
}

TEST_F(Capture, ACounterKeepsTheNameThatWaitsToBeSent) {
    RegSeccion counter = MostradorSinNombrar("1");
    GuardarMostrador(counter);
    // Switch_mode stands after the optional send, so the capture has a connection in either case.
    const auto named = [&](bool send) {
        if (send) EnviarDatosBalanza(false, 0, EnvioTodo);
        Switch_mode();
        CapturaMostradores();
        return inShop("select nombre from seccion where secc_maqui=1");
    };
    // The unnamed counter takes Carne. Aves, saved in the shop and not sent yet, must outlast the
    // capture. Once it has been sent, a different name on the scale counts as a change made there,
    // so Caza is taken.
    onScale("update counters set name='Carne' where code=1");
    EXPECT_EQ(named(false), "Carne");
    counter.nombre = "Aves";
    GuardarMostrador(counter);
    EXPECT_EQ(named(false), "Aves");
    EXPECT_EQ(named(true), "Aves");
    onScale("update counters set name='Caza' where code=1");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(named(false), "Caza");
    // A new scale, or an emptied one, has a name of the factory.
    OlvidarEnviado();
    // With nothing remembered as sent, a different name is no sign of a change at the scale, and
    // the shop keeps Caza.
    onScale("update counters set name='Counter 1' where code=1");
    EXPECT_EQ(named(false), "Caza");
}

TEST_F(Capture, TheShopGetsTheCountersThatItLacksAndItsArticlesTheirs) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(2,1)");
    shop.execute("insert into articulo(codigo,codi_ident,secc_maqui) values(205,2,2),(101,2,1)");
    onScale("update items set counter=9 where code=106");  // which the scale itself lacks
    for (int i = 0; i < 2; ++i) AbsorberDatosBalanza();
    EXPECT_EQ(inShop("select codi_ident,secc_maqui,nombre from seccion"), "2|1|CARNICERÍA / 3|2|FRUTERÍA");
    // Article 205 pointed to codi_ident 2, which belongs to counter 1; it moves to 3, the new row
    // of counter 2. Counter 9 has no row to point to, so 106 gets codi_ident 1 and keeps 9 as its
    // secc_maqui.
    EXPECT_EQ(inShop("select codigo,codi_ident,secc_maqui from articulo order by codigo"),
              "101|2|1 / 106|1|9 / 205|3|2");
}

TEST_F(Capture, ANewShopTakesTheNumberOfTheScalesCounter) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(1,1)");
    onScale("delete from counters where code=1");
    AbsorberDatosBalanza();
    // The shop's one nameless counter 1 does not stay beside the scale's: just 2 is left, with the
    // same number in both columns.
    EXPECT_EQ(inShop("select codi_ident,secc_maqui,nombre from seccion"), "2|2|FRUTERÍA");
}

TEST_F(Capture, ArticlesWithTheirTexts) {
    onScale("update items set family=0,price=null,plu=null where code=106");
    onScale("update items set family=77,nolabel=1 where code=205");
    onScale("update items set nolabel=2 where code=101");  // not the same as 1
    shop.execute(
        "insert into articulo(codigo,precio,imagen,borrado,tran_plu) values (106,3,'pollo.png',-1,'*')");
    shop.execute("insert into text15(codigo,text1,text2) values (101,'a','b')");
    CapturaArticulos();
    CapturaTextosArticulos();
    // Article 106 had a row and keeps its picture, its borrado and, as the scale has no price for
    // it, its precio 3. Family 0 becomes 1 and the missing plu becomes 0. In lmixlabel a nolabel
    // of 1 gives -1, while the 2 of article 101 gives 0.
    EXPECT_EQ(
        inShop("select codigo,plu,codi_ident,codi_fam,codi_pes,tipo_iva,euros,precio,tara,caducidad,des_plu1,"
               "des_plu2,art_cb,art_cbtipo,imagen,onkey,posicion,lmixlabel,nutri,borrado,tran_plu from "
               "articulo"),
        "106|0|1|1|U|2|0|3|0|2|POLLO ASADO|POLLO ASADO ENTERO|840000000106|2|pollo.png|-1|6|0|0|-1|* / "
        "101|1|1|1|W|2|18.9|?|0.01|5|TERNERA 1A|TERNERA DE PRIMERA|?|0|ternera.png|-1|1|0|1|0|* / "
        "205|5|1|77|U|3|4.6|?|0|?|VINO TINTO|VINO TINTO 75 CL|840000000205|2|?|-1|5|-1|0|0|*");
    // CapturaFamilias has not run, so the families that the articles name are made up here from
    // their numbers.
    EXPECT_EQ(inShop("select codi_fam,txt_fam,[index] from fam_code"), "1|FAM. 1|1 / 77|FAM. 77|77");
    EXPECT_EQ(inShop("select codigo,plu,mostrador,text1,text2 from text15"),
              "101|1|1|Origen: España|Conservar entre 0 y 4 ºC");
    // The stamp is the local time as a number, so 09:00 on 2 March 2026 is 2603020900. The
    // tolerance of 1 allows for a minute that turns between capture and check.
    EXPECT_NEAR(double(shop.value("select min(prc3) from articulo").whole()),
                double(QDateTime::currentDateTime().toString("yyMMddHHmm").toLongLong()), 1);
}

// Which sign a scale has for "'" or "&" depends on the version that sent the name.
TEST_F(Capture, ANameThatDiffersInItsSignsIsTheSame) {
    // The shop's two names come first, then the scale's name and the two names expected
    // afterwards; without a shortName the scale has the same text in both columns. "Côte d.agneau"
    // differs from the shop's "Côte d'agneau" in one sign, so the shop's stays. "Côte d´agnelle"
    // differs in its letters and "Vino 1.5" has a sign between digits, so those are taken.
    const struct {
        const char *first, *second, *onScaleNow, *expected, *shortName = nullptr;
    } cases[] = {
        {"", "", "Fish & Chips", "Fish & Chips|"},
        {"", "", "Côte d'agneau", "Côte d'agneau|"},
        {"Côte d'agneau", "", "Côte d.agneau", "Côte d'agneau|"},
        {"Fish & Chips", "Fish & Chips", "Fish   Chips", "Fish & Chips|Fish & Chips"},  // as it was typed
        {"Côte d'agneau", "", "Côte d´agnelle", "Côte d´agnelle|"},
        {"Côte d.agneau", "", "Côte d´agneau", "Côte d´agneau|"},
        {"Vino 1 5", "", "Vino 1.5", "Vino 1.5|"},
        {"Pan int", "Pan int.", "Pan int.", "Pan int|Pan int.", "Pan int"},  // which begins the label's text
        {"Pan d'or", "Pan d.or", "Pan d.or", "Pan d'or|Pan d.or"},
        {"Pan d'or", "Pan d´or", "Pan d´or", "Pan d'or|Pan d´or"},
    };
    for (const auto& [first, second, onScaleNow, expected, shortName] : cases) {
        shop.execute("delete from articulo");
        shop.execute("insert into articulo(codigo,des_plu1,des_plu2) values(101,?,?)", {first, second});
        onScale("update items set name=?,shortname=? where code=101",
                {onScaleNow, shortName ? shortName : onScaleNow});
        CapturaArticulos();
        EXPECT_EQ(inShop("select des_plu1,des_plu2 from articulo where codigo=101"), expected) << onScaleNow;
    }
    // The scale's text is the shop's third line with another sign for the apostrophe. It counts as
    // present already, so text1 stays empty instead of holding it twice.
    shop.execute("update articulo set des_plu2='',des_plu3='carn d''anyell&sal' where codigo=101");
    onScale("update items set text='carn d.anyell&sal',text2='' where code=101");
    CapturaTextosArticulos();
    EXPECT_EQ(inShop("select text1 from text15 where codigo=101"), "");
}

TEST_F(Capture, ASellerOfTheShopOnTheKeyOfOneFromTheScaleIsTold) {
    // Seller 2 of the scale has this same key in department 1.
    shop.execute("insert into vendedor(ident_vend,dpto,tec_vend) values(77,1,2)");
    AbsorberDatosBalanza();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_EQ(Monitor.Motivo, "la tecla 2 del departamento 1 es de varios vendedores: 2, 77");
    AbsorberDatosBalanza();
    // The clash is told once: a repeat with the same data ends without an error.
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
}

TEST_F(Capture, ALongTextOfACustomerOutlastsTheScalesBeginningOfIt) {
    const QString city = QString(49, u'x') + " Villa";
    shop.execute(
        "insert into cliente(cod_cli,nom_cli,data2,data3,adc1,tran_cli) values(9,'EVA',?,'X1','A','')",
        {city});
    EnviarDatosBalanza(true, 0, EnvioClientes);
    // The scale is changed at the end of a round. The first round therefore sees what the send
    // left there, a beginning of the 55 characters, and the shop keeps the whole. The second sees
    // "Villa", which is the end of the city and not its beginning, so it replaces the text.
    for (const QString& left : {city, QString("Villa")}) {
        Switch_mode();
        CapturaClientes();
        EXPECT_EQ(inShop("select data2 from cliente where cod_cli=9"), left);
        onScale("update customers set city='Villa' where code=9");
    }
}

TEST_F(Capture, AgainChangesNothingButTheChangeStamp) {
    const auto all = [&]() -> QString {
        QString found;
        for (const char* table : {"fam_code", "vendedor", "iva", "cliente", "text15"})
            found += inShop(u"select * from "_qs + table) + '\n';
        // The stamp in prc3 moves with the clock, so it is levelled before the articles are read
        // for the comparison.
        shop.execute("update articulo set prc3=0");
        return found + inShop("select * from articulo");
    };
    AbsorberDatosBalanza();
    EXPECT_FALSE(ConexionBalanza.isOpen());
    EXPECT_EQ(Monitor.Texto, "Fin de Comunicaciones");
    // Other tests rely on this order: a run that fails or stops at the articles has stored the
    // families and has not reached the customers.
    EXPECT_EQ(Monitor.Lineas.filter(" ...").join(','),
              "Familia ...,Vendedores ...,IVA ...,Artículos ...,Clientes ...");
    const QString first = all();
    AbsorberDatosBalanza();
    EXPECT_EQ(all(), first);
}

// What a send writes of the master data, row by row. A missing text is an empty one.
QString onTheScale() {
    Switch_mode();
    QString all;
    for (const char* table :
         {"items", "customers", "vats", "vendors", "vendorkeys", "families", "counters"}) {
        // Sorting by the first two columns makes two readings comparable even if a send has
        // written the rows in another order.
        const ServerRows rows = ConexionBalanza.query(u"select * from %1 order by 1,2"_qs.arg(table));
        for (const auto row : rows) {
            all += table;
            for (int i = 0; i < rows.columnNames().size(); ++i)
                all += u" %1=%2"_qs.arg(rows.columnNames()[i], row[i].text());
            all += '\n';
        }
    }
    return all;
}

TEST_F(Capture, AndASendLeaveTheScaleAsItWas) {
    onScale("alter table items modify onkey bit(1)");
    // These values have to come through a capture and a send unharmed. The nolabel 2 of article
    // 101 is a hard one, because the shop stores it as lmixlabel 0 and the scale must still have 2
    // afterwards.
    onScale(
        "update items set price100g=1,discount=7,expiring=8,prefconsumption=9,tare=0.02,packingtare=0.03,"
        "nolabel=if(code=101,2,1),counter=2,orderkey=12,nutinfo=2,stock=3,traceability=4,xmllabel='L1',"
        "xmllabel2='L2',"
        "icon='i.png',adimg='a.png',ean8='8400206',ean13='8400000001062',code128='ABC-12',bcactive=5,"
        "text='Sin gluten',text2='Frío',name=if(code=101,'LOMO',name),shortname=if(code=101,'LOMO',shortname)"
        " where code>0");
    onScale("update vendors set savedtare=3");
    onScale("update vendorkeys set counter=2 where vendor<3");
    onScale(  // if it takes a second key of a seller
        "insert ignore into vendorkeys select vendor,1,department,vendorkey,1 from vendorkeys where "
        "vendor<3");
    const QString before = onTheScale();
    // The second line of an article is its name too, the others are the text.
    shop.execute(
        "insert into articulo(codigo,des_plu1,des_plu3,tran_plu) values(101,'LOMO','Sin gluten','*')");
    for (const char* version : {"3.5", ""}) {
        Estado.VersionBalanza = version;
        // Closed so that the capture connects anew under the version just set.
        CerrarConexionBalanza();
        AbsorberDatosBalanza();
        // The send is tried with its first argument true and then false, and neither may alter a
        // row that came from the scale.
        for (const bool changes : {true, false}) {
            EnviarDatosBalanza(changes, 0, EnvioTodo);
            EXPECT_EQ(onTheScale(), before) << version << changes;
        }
    }
    // Nothing that was taken over stands in the way of a change.
    shop.execute(
        "update articulo set des_plu1='SOLOMILLO',des_plu3='Contiene gluten',tran_plu='' where codigo=101");
    EnviarDatosBalanza(true, 0, EnvioTodo);
    Switch_mode();
    // Sends that write nothing would pass the comparisons above, so one real change must get
    // through: des_plu1 fills both names and des_plu3 the text.
    const ServerRows changed = ConexionBalanza.query("select name,shortname,text from items where code=101");
    EXPECT_EQ(changed[0][0].text() + changed[0][1].text() + changed[0][2].text(),
              "SOLOMILLOSOLOMILLOContiene gluten");
}

TEST_F(Capture, ArticlesWithoutAPriceChangeNothing) {
    shop.execute("insert into articulo(codigo,euros) values(101,5)");
    onScale("alter table items drop column price");
    AbsorberDatosBalanza();
    EXPECT_TRUE(Monitor.Error);
    EXPECT_TRUE(Monitor.Motivo.contains("price")) << Monitor.Motivo.toStdString();
    // Families normally come before articles, yet none are stored: the missing column stops the
    // run before it writes anything.
    EXPECT_EQ(inShop("select euros,(select count(*) from fam_code) from articulo"), "5|0");
}

TEST_F(Capture, ThousandsOfArticlesAndAStopBetweenThem) {
    onScale(
        "insert into items(code,family,name,shortname,text,price) "
        "select 1000+seq,seq%40,concat('ARTICLE ',seq),'SHORT','text',1.5 from seq_1_to_10000");
    // The highest number, with an old price and marked '*', so a run stopped halfway has to leave
    // it in order too.
    shop.execute("insert into articulo(codigo,euros,tran_plu) values(11000,9,'*')");
    QTimer user;
    QObject::connect(&user, &QTimer::timeout, [&] {
        // The shop starts with one article, so a second one shows that the articles are under way.
        // The timer can fire because the capture lets events run.
        if (shop.value("select count(*) from articulo").whole() > 1) DetenerMonitor();
    });
    user.start(1);
    AbsorberDatosBalanza();
    user.stop();
    EXPECT_EQ(Monitor.Texto, "Comunicación suspendida por Usuario");
    EXPECT_LT(shop.value("select count(*) from articulo").whole(), 10'003);
    EXPECT_EQ(inShop("select count(*) from cliente"), "0");
    EXPECT_TRUE(Monitor.PuedeSalir && !Monitor.PuedeDetener);
    EXPECT_EQ(inShop("select count(*) from articulo where tran_plu is not '*'"), "0")
        << "an old price would go to the scale";

    AbsorberDatosBalanza();
    // The scale has 10,003 articles, and the last of them falls on the row that the shop had, so
    // the completed run gives exactly that many.
    EXPECT_EQ(inShop("select count(*),sum(tran_plu='-') from articulo"), "10003|10003");
}

TEST_F(Capture, AFailureIsToldAndTheNextTryWorks) {
    onScale("rename table items to sold");
    AbsorberDatosBalanza();
    EXPECT_TRUE(Monitor.Error);
    EXPECT_EQ(Monitor.Lineas.filter("Error en CapturaArticulos -->Err:1146").size(), 1);
    // The five families were stored before the articles failed and stay; the customers, which come
    // later, were not tried.
    EXPECT_EQ(inShop("select count(*) from fam_code"), "5");
    EXPECT_EQ(inShop("select count(*) from cliente"), "0");
    Switch_mode();
    onScale("rename table sold to items");

    OtherProgram other([&](const auto& ready) {
        const Transaction writing(shop);
        // The transaction is begun before ready() tells of it, so the shop is already held by the
        // other program.
        ready();
        pause();
    });
    // A short wait makes the capture give up on the held database soon.
    shop.setWait(10);
    CapturaClientes();
    EXPECT_EQ(Estado.ErrorComunicacion, 1) << "nothing could be written";
    EXPECT_TRUE(Monitor.Lineas.last().startsWith("Error en CapturaClientes -->Err:3260"));
    // The other program must let go before the next run, which has to write.
    other.stop();

    AbsorberDatosBalanza();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(inShop("select count(*) from cliente"), "2");
}

}  // namespace

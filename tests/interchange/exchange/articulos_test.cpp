/*
 * Checks how the article records of global.dat are read: the forms of the full record, the short
 * lines that set one value, deletions, and texts and nutrition cards. A test hands lines to import
 * or writes global.dat itself, then reads the shop's rows and the lists of refused and shown
 * lines. Lines are not handled in file order, since deletions go first, and several expectations
 * rest on that. Settings are global and stay changed for the rest of a test.
 */
#include "tests/interchange/exchange/exchangeshop.h"

using R = ResultadoGlobalDat;

class ImportArticles : public ExchangeShop {
  protected:
    // What one line stores of article 123.
    QString stored(const QString& line, const QString& columns) {
        // The article is deleted first, so an empty answer means that the line was refused and not
        // that an old value remained.
        shop.execute("delete from articulo");
        import({line});
        return rows("select " + columns + " from articulo where codigo=123");
    }
};

TEST_F(ImportArticles, TheFourFormsOfTheRecord) {
    const QString head = "50000123010045000000501250W0030", name = filled("PAN", 25);
    const QString rest = "000200040010060284123456789000";
    const QString columns =
        "plu,codi_sub,codi_fam,euros,codi_pes,trim(des_plu1),tara,tipo_iva,etq,fcb,art_cb,ning,onkey";
    EXPECT_EQ(stored(head + name + "00000", columns), "45|0|5|12.5|W|PAN|0|0|0|0||0|-1");
    // Here the tail has five digits and its last one sets onkey: 2 gives 0, while 0 gives -1. With
    // six digits, as in the next check, the sixth is the tax type and onkey stays -1.
    EXPECT_EQ(stored(head + name + "00002", "onkey"), "0");
    EXPECT_EQ(stored(head + name + "000002", columns), "45|0|5|12.5|W|PAN|0|2|0|0||0|-1");
    const QString middle = head + name + "00020" + "1" + "004" + "001" + "006" + "02" + "841234567890";
    // The twelve digits of the barcode get their check digit: 33 + 3 * 24 = 105, and 5 more make
    // 110. The final 12 is ning, and a third digit after it would be onkey.
    EXPECT_EQ(stored(middle + "12", columns), "45|0|5|12.5|W|PAN|20|1|6|2|8412345678905|12|-1");
    EXPECT_EQ(stored(middle + "122", columns), "45|0|5|12.5|W|PAN|20|1|6|2|8412345678905|12|0");
    const QString full =
        "52000123010045"
        "0012"
        "005"
        "01250"
        "P"
        "0030" +
        filled("PAN", 80) + "00000" + "00020" + "1" + "004" + "001" + "006" + "02" + "841234567890" + "12";
    EXPECT_EQ(full.size(), 147);
    // The long form has 80 characters for the name and starts with 52. It fills codi_sub with 12,
    // takes P as sold by weight like W, and keeps the barcode at twelve digits.
    EXPECT_EQ(stored(full, columns), "45|12|5|12.5|W|PAN|20|1|6|2|841234567890|12|-1");
    Estado.NumeroTienda = 999;
    // The shop number fills etq when the record brings none; the 006 of the full record wins over
    // it.
    EXPECT_EQ(stored(article(123), "etq"), "999");
    EXPECT_EQ(stored(full, "etq"), "6");
}

TEST_F(ImportArticles, PricesAndPicturesFollowTheSettings) {
    EXPECT_EQ(stored(article(123, "PAN", "12A50"), "euros"), "");
    EXPECT_EQ(stored(article(123, "PAN", "     "), "euros"), "0");
    // A blank price is accepted while the stored price is 0. Once the article costs 12.5 the same
    // kind of line is refused, and it changes neither the price nor the text.
    EXPECT_EQ(import({article(123, "SAL", "     ")}), R::Hecho);
    import({article(123)});
    EXPECT_EQ(import({article(123, "PAN", "     ")}), R::ConRechazos);
    EXPECT_EQ(rows("select euros,trim(des_plu1) from articulo"), "12.5|PAN");
    EXPECT_EQ(stored(article(123).replace(26, 1, "N"), "codi_pes"), "U");
    Parametros.MonedaEuro = false;
    // Without the euro the digits 1250 are taken as they stand, and one decimal divides them by
    // 10.
    EXPECT_EQ(stored(article(123), "precio"), "1250");
    Parametros.DecimalesMoneda = 1;
    EXPECT_EQ(stored(article(123), "precio"), "125");
    Marcas.ModoUpper = Marcas.ModoUpperJpg = true;
    EXPECT_EQ(stored(article(123), "imagen"), "000123.jpg");
    // This setting wins over the two set before it, which remain on.
    Marcas.EnlaceCorvane = true;
    EXPECT_EQ(stored(article(123), "imagen"), "123.png");
}

TEST_F(ImportArticles, AFaultyLineIsRefusedAndTheOthersStored) {
    const QString noCode = article(0), noTare = article(2).replace(61, 5, "     "),
                  deletion = QString(article(0)).replace(1, 1, "1"),
                  badDeletion = QString(article(0)).replace(1, 7, "10000x1");
    EXPECT_EQ(import({badDeletion, noCode, noTare, deletion, article(3)}), R::ConRechazos);
    // The deletions are handled before the other lines, so both refused ones lead the list
    // although one of them stood fourth in the file.
    EXPECT_EQ(refused(), QStringList({badDeletion, deletion, noCode, noTare}));
    EXPECT_EQ(rows("select codigo from articulo"), "3");
    EXPECT_EQ(shown[1], "NOK -->  - PLU. " + badDeletion.mid(1));
    EXPECT_EQ(shown[4], "NOK -->  + PLU. " + noTare.mid(1));
    EXPECT_EQ(shown[5], "OK -->  + PLU. " + article(3).mid(1));
}

TEST_F(ImportArticles, DeletionsComeFirst) {
    import({article(3)});
    import({article(3, "QUESO"), QString(article(3)).replace(1, 1, "1"),
            QString(article(4)).replace(1, 1, "1")});
    // In file order article 3 would end up deleted. Because the deletion runs first, the old row
    // is kept as deleted with its text and the new one is added beside it. Deleting the unknown
    // article 4 is no refusal.
    EXPECT_EQ(rows("select borrado,trim(des_plu1) from articulo"), "-1|PAN / 0|QUESO");
    EXPECT_EQ(refused(), QStringList());
}

TEST_F(ImportArticles, NothingOfADeletedOneOrItsFamilyStays) {
    import({"F001005002QUESO", article(3)});
    import({"F101005002"});
    shop.execute("insert into text15(codigo,text1) values(3,'leche')");  // not every deletion takes it along
    import({article(3, "PAN"), "T0000032trigo"});
    // The new article 3 must not inherit 'leche' from the deleted one; its own text line fills
    // only text2.
    EXPECT_EQ(rows("select text1,text2 from text15"), "?|trigo");
    // The family comes back with the article, under a made-up name and not as QUESO.
    EXPECT_EQ(rows("select codi_fam,txt_fam from fam_code where ifnull(posicion,0)<>1525"), "5|FAM. 5");
}

TEST_F(ImportArticles, SingleValuesOfAnArticle) {
    const struct {
        const char* line;
        const char* columns;
        const char* stored;
    } cases[] = {
        {"W0000123400638133393", "art_cb", "4006381333931"},
        {"X000123100001250", "tar10", "12.5"},
        {"U000123 pan.png ", "imagen", "pan.png"},
        {"U000123", "imagen", ""},
        {"E0000123 ABC|DEF|G", "label1,label2", "ABC|DEF|G"},
        {"E0000123|DEF", "label1,label2", "|DEF"},
        {"E0000123ABC", "label1,label2", "ABC|"},
        {"K0000123000007", "posicion", "7"},
    };
    import({article(123)});
    for (const auto& [line, columns, stored] : cases) {
        SCOPED_TRACE(line);
        // The mark is set again in each round, so that finding it empty afterwards is the work of
        // this one line.
        shop.execute("update articulo set tran_plu='*'");
        EXPECT_EQ(import({line}), R::Hecho);
        EXPECT_EQ(rows(u"select %1 from articulo"_qs.arg(columns)), stored);
        EXPECT_EQ(rows("select tran_plu from articulo"), "");
    }
    // Article 124 does not exist. The other lines name article 123 with tariff 11 or 00, a tariff
    // line that breaks off, a position that is no number or a text number 3, and one has the code
    // 0.
    const QStringList faulty{"W0000124400638133393", "X000123110001250", "X000123000001250", "X00012301",
                             "U000124a.png",         "E0000124A",        "K0000123    x7",   "K0000000000007",
                             "T0001233abc",          "T0001241abc"};
    EXPECT_EQ(import(faulty), R::ConRechazos);
    QStringList rest;
    for (const QString& line : faulty) rest.append(line.mid(1));
    QStringList inOrderOfKinds = refused();
    // Both lists are sorted, because the refused lines come grouped by kind and not in the order
    // of the file.
    inOrderOfKinds.sort(), rest.sort();
    EXPECT_EQ(inOrderOfKinds, rest);
}

TEST_F(ImportArticles, AFileThatEndsInsideATariffLeavesItAlone) {
    import({article(123), "X000123100001250"});
    // The amount has five of its seven digits. Read as it stands, 00013 would set the tariff to
    // 0.13.
    replaceText(path("global.dat"), "X0001231000013");
    EXPECT_EQ(ImportarGlobalDat(), R::ConRechazos);
    EXPECT_EQ(rows("select tar10 from articulo"), "12.5");
    replaceText(path("global.dat"), "X000123100001399");
    EXPECT_EQ(ImportarGlobalDat(), R::Hecho);
    EXPECT_EQ(rows("select tar10 from articulo"), "13.99");
}

TEST_F(ImportArticles, ALastLineWithoutItsEndDeletesWhenItsNumberIsWhole) {
    // "I100012" has five of the six digits and would read as card 12, which the setup stores. A
    // deletion of the wrong card would therefore show in the count.
    const std::pair<QString, bool> cases[] = {
        {QString(article(3)).replace(1, 1, "1"), true},
        {"F1010060060", true},
        {"P1034ESPAÑA              ", true},
        {"I1000123", true},
        {"I100012", false},
        {"G10101230", false},
    };
    const QString all =
        "select (select count(*) from articulo where borrado=0)+(select count(*) from fam_code where"
        " posicion<>1525)+(select count(*) from paises where borrado=0)+(select count(*) from nutrition where"
        " borrado<>'*')+(select count(*) from vendedor where borrado=0)";
    for (const auto& [deletion, deletes] : cases) {
        SCOPED_TRACE(deletion.toStdString());
        import({"F001006003QUESO", article(3), "P0034ESPAÑA              ", "I0000123ABC", "I0000012ABC",
                "G00101230001ANA"});
        const int before = rows(all).toInt();
        replaceText(path("global.dat"), "*x\r\n" + deletion);
        EXPECT_EQ(ImportarGlobalDat(), deletes ? R::Hecho : R::ConRechazos);
        // The flag counts as 1 or 0, so a whole number takes exactly one live row away and a cut
        // one takes none.
        EXPECT_EQ(rows(all).toInt(), before - deletes);
    }
}

TEST_F(ImportArticles, ANewOneThatSharesAPluIsToldWhenItComes) {
    const auto withPlu = [](int code, const QString& plu) { return article(code).replace(10, 4, plu); };
    const QString deletion = QString(article(1)).replace(1, 1, "1");
    import({withPlu(1, "0045"), withPlu(2, "0046"), withPlu(3, "0000"), withPlu(4, "0000")});
    // Article 5 is checked when it arrives, while article 1 still has PLU 45, although the next
    // line moves it to 60. Sent again, the same file passes, as article 5 is no longer new.
    EXPECT_EQ(import({withPlu(5, "0045"), withPlu(1, "0060")}), R::ConRechazos);
    EXPECT_EQ(refused(), QStringList("* el PLU 45 de la sección 1 es de varios artículos: 1, 5"));
    EXPECT_EQ(import({withPlu(5, "0045"), withPlu(1, "0060")}), R::Hecho);
    // PLU 46 is free by the time article 6 comes, because the deletion of article 2 is handled
    // first.
    EXPECT_EQ(import({withPlu(6, "0046"), deletion, QString(article(2)).replace(1, 1, "1")}), R::Hecho);
}

TEST_F(ImportArticles, NutritionCardsKeepTheirText) {
    const QString cards = "select card,cadena,borrado,tran_nutri from nutrition";
    import({"I0000123ABC", "J0000123XYZ"});
    EXPECT_EQ(rows("select card,cadena,borrado,tran_vita from vitamins"), "123|000123XYZ| | ");
    EXPECT_EQ(rows(cards), "123|000123ABC| | ");
    shown.clear();
    import({"I1000123", "I1000124", "I0000000", "I0000125" + QString(200, 'x')});
    // A deleted card keeps its row and its text and gets * in borrado. None of the other three
    // lines leaves a row.
    EXPECT_EQ(rows(cards), "123|000123ABC|*| ");
    EXPECT_EQ(refused().size(), 2);
    EXPECT_EQ(shown.size(), 3);
    import({"I0000123DEF"});
    // A new text for the card clears the deletion mark on the same row.
    EXPECT_EQ(rows(cards), "123|000123DEF| | ");
}

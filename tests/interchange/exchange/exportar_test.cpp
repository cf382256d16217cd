/*
 * Exports a shop to global.dat and checks the file, often by importing it again and comparing the
 * rows. Exports and imports share that one path, so file() shows whichever wrote last. Marks on
 * the articles say whether they were sent, and what a line can't hold goes beside the file in
 * TransferenciaGlobalDat. Exporting leaves the marks alone: DarPorTransferidos sets them
 * afterwards.
 */
#include "tests/interchange/exchange/exchangeshop.h"

class ExportFile : public ExchangeShop {
  protected:
    QStringList file() const { return readTextLines(path("global.dat")); }
};

TEST_F(ExportFile, AnEmptyShopBecomesTheSame) {
    QStringList lines{"F001005002PAN"};
    for (int code = 1; code <= 3; ++code) lines.append(article(code, "PAN Nº " + QString::number(code)));
    lines.append("Z000002" + filled(" DOS", 25) + filled(" TRES", 25));
    lines.append("Y000002" + filled("DOCE", 25));
    import(lines);
    const auto everything = [this] {
        return rows(
            "select "
            "codigo,codi_ident,plu,codi_sub,codi_fam,euros,codi_pes,caducidad,trim(des_plu1),des_plu2,"
            "des_plu3,des_plu11,tara,tipo_iva,grupo_conserv,pref,etq,fcb,art_cb,ning,onkey from articulo");
    };
    const QString before = everything();
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    // Exporta_globaldat_art writes three lines for an article, so three articles make nine.
    EXPECT_EQ(file().size(), 9);
    shop.execute("delete from articulo");
    EXPECT_EQ(ImportarGlobalDat(), ResultadoGlobalDat::Hecho);
    EXPECT_EQ(everything(), before);

    shop.execute("update articulo set tara=0.75,prc100g=-1 where codigo=1");
    EXPECT_TRUE(ExportarGlobalDatArticulos(shop));
    // The stored price is 12.50 for 100 g and the file has only the price of a kilo: 12.50 x 10 =
    // 125.00, written 12500. The five characters at 61 are the tare, sent as zeros because 0.75
    // has decimals.
    EXPECT_EQ(file(), QStringList(article(1, "PAN Nº 1", "12500").replace(61, 5, "00000")) + lines.mid(2, 2))
        << "the price of a kilo";
    shown.clear();
    EXPECT_EQ(ImportarGlobalDat(), ResultadoGlobalDat::Hecho);
    for (const QString& line : shown.mid(1)) EXPECT_TRUE(line.startsWith("OK -->")) << line.toStdString();
    EXPECT_EQ(rows("select tara,prc100g,euros from articulo where codigo=1"), "0.75|0|125");
    const QString log = readText(path("logtessel.txt"));
    for (const char* told :
         {"no lleva la marca de precio por 100 g del artículo 1\r",
          "no lleva la tara con decimales del artículo 1\r", "El artículo 1 pierde la marca"})
        EXPECT_EQ(log.count(told), 1) << told;
}

TEST_F(ExportFile, EverythingWithLongTextsAndFamilies) {
    import({"F001005002" + filled("PANADERÍA Y BOLLERÍA DEL DÍA 12", 31), "F001006003QUESO", article(1),
            article(2), article(3), "T0000011" + QString(250, 'a') + QString(300, 'b'), "T0000012unused",
            "T0000022short"});
    shop.execute("update text15 set text1='' where codigo=2");
    import({"F101006003"});
    shop.execute("update fam_code set dpt1=0,dpt2=-1,dpt3=-1");
    EXPECT_TRUE(ExportarGlobalDatCompleto());
    // A family's name has 30 places here, so the last 2 of DÍA 12 is cut. Of dpt2 and dpt3 only
    // the first is written, as F002. The deleted family 6 and the emptied text of article 2 give
    // no line.
    EXPECT_EQ(file(), QStringList({article(1), "T0000011" + QString(250, 'a') + QString(300, 'b'),
                                   "T0000012unused", article(2), "T0000022short", article(3),
                                   "F002005002PANADERÍA Y BOLLERÍA DEL DÍA 1"}));

    // Also in an empty shop they are the same again.
    shop.execute("update text15 set text1=? where codigo=1", {"one\r\n  two"});
    const std::function<void()> exports[] = {[] { ExportarGlobalDatCompleto(); },
                                             [this] { Exporta_globaldat_art(shop); }};
    for (const auto& write : exports) {
        write();
        shop.execute("delete from articulo");
        shop.execute("delete from text15");
        EXPECT_EQ(ImportarGlobalDat(), ResultadoGlobalDat::Hecho);
        EXPECT_EQ(rows("select codigo,text1,text2 from text15"), "1|one\n  two|unused / 2|?|short");
    }
}

TEST_F(ExportFile, ChangesCountAsSentOnlyInATransferToAllShops) {
    import({article(1), article(2), article(3)});
    shop.execute("update articulo set tran_plu='*' where codigo<3");  // as a send leaves them
    TransferenciaGlobalDat transfer;
    // Articles 1 and 2 count as sent, so only article 3 is written.
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 3);
    EXPECT_TRUE(Exporta_globaldat_art(shop, &transfer));
    EXPECT_EQ(file().size(), 9) << "the other shops lack them";
    transfer.soloEstePrograma = true;
    shop.execute("update articulo set prc100g=-1,euros=99.99 where codigo=1");
    shop.execute("update articulo set prc100g=-1,euros=100 where codigo=2");
    EXPECT_EQ(Exporta_globaldat_art(shop, &transfer), 0);
    // 99.99 for 100 g makes 999.90 a kilo, which just fits the five places as 99990. For article 2
    // it would be 100000, six digits, so its price goes beside the line and the result is still 0
    // left out.
    EXPECT_EQ(file()[0].mid(21, 5), "99990") << "somebody may import the file once more";
    EXPECT_EQ(transfer.fueraDeLinea[2].precio100g, 100);
    shop.execute("update articulo set tran_plu='-',prc100g=0");
    shop.execute("update articulo set tran_plu='*',tran_texto='*',tran_tx1='*' where codigo=1");
    import({QString(article(3)).replace(1, 1, "1")});
    // Article 1 carries all three sent marks, 2 is changed and 3 is deleted, so six lines come.
    // Exporting twice gives the same, as writing alone marks nothing as sent.
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 6);
    EXPECT_EQ(file()[3].left(8), "51000003");
    Estado.NumeroTienda = 999;
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 6);
    shop.execute("update articulo set tran_texto='-' where codigo=2");  // changed meanwhile
    // Article 2 changed after its export, so only article 3 is marked as sent here, and 2 is
    // written once more before the next call settles it.
    DarPorTransferidos(shop);
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 3);
    DarPorTransferidos(shop);
    EXPECT_TRUE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file().size(), 0);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("-->Número de artículos modificados:2\r\n"));
}

TEST_F(ExportFile, ATransferBringsTheTextsAndEmptiesNoneThatWasWrittenThere) {
    import({article(1)});
    shop.execute("insert into lintxt2040(codigo,txt_21,txt_40) values(1,'nuts','milk')");
    // sent is the text in the shop that exports, there and mark are what the importing shop holds,
    // after is its text and mark once imported, and resent tells whether the article loses its
    // sent mark *. A text marked - may be removed by an empty one; without that mark, Francia
    // stays.
    const struct {
        const char *sent, *there, *mark, *after;
        bool resent;
    } cases[] = {
        {"Irlanda", "", "", "Irlanda|-", true}, {"Irlanda", "España", "-", "Irlanda|-", true},
        {"", "España", "-", "|-", true},        {"Irlanda", "Francia", "", "Irlanda|-", true},
        {"", "Francia", "", "Francia|", false}, {"Irlanda", "Irlanda", "", "Irlanda|-", false},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.sent) + " to " + one.there + one.mark);
        const auto write = [&](const char* text, const char* mark) {
            shop.execute("delete from text15");
            if (*text)
                shop.execute("insert into text15(codigo,text1,tran_txt15) values(1,?,?)", {text, mark});
        };
        write(one.sent, "");
        TransferenciaGlobalDat transfer;
        EXPECT_EQ(Exporta_globaldat_art(shop, &transfer), 0);
        write(one.there, one.mark);
        // The file's own text lines have the article sent again; here only what comes beside them counts.
        replaceTextLines(path("global.dat"), file().first(1));
        shop.execute("update articulo set tran_plu='*'");
        EXPECT_EQ(ImportarGlobalDat(transfer.fueraDeLinea), ResultadoGlobalDat::Hecho);
        EXPECT_EQ(rows("select text1,tran_txt15 from text15"), one.after);
        EXPECT_EQ(rows("select tran_plu from articulo") != "*", one.resent);
    }
    TransferenciaGlobalDat transfer;
    shop.execute("update articulo set onkey=0");
    Exporta_globaldat_art(shop, &transfer);
    shop.execute("update lintxt2040 set txt_21='eggs',txt_22='more',txt_41='far'");
    shop.execute("update text15 set text1='old',text2='written here',tran_txt15=''");
    ImportarGlobalDat(transfer.fueraDeLinea);
    // txt_21 returns to what was sent and txt_22, which wasn't filled there, is emptied, while
    // txt_41 is left as this shop has it.
    EXPECT_EQ(rows("select txt_21,txt_22,txt_40,txt_41 from lintxt2040"), "nuts||milk|far");
    EXPECT_EQ(rows("select text1,text2,tran_txt15 from text15"), "Irlanda|written here|");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("sustituye al de esta tienda: old written here"));

    // The second list deletes article 1 and then brings it again; even so onkey keeps this shop's
    // value. Both lists are read before the loop writes over global.dat.
    const QStringList anew = QStringList(QString(article(1)).replace(1, 1, "1")) + file();
    for (const QStringList& lines : {file(), anew})
        for (const char* key : {"-1", "0"}) {
            shop.execute(u"update articulo set onkey=%1"_qs.arg(QLatin1String(key)));
            replaceTextLines(path("global.dat"), lines);
            ImportarGlobalDat(transfer.fueraDeLinea);
            EXPECT_EQ(rows("select onkey from articulo where borrado=0"), key) << "its keyboard is its own";
        }
}

TEST_F(ExportFile, WhatDoesNotFitIsLeftOutAndLogged) {
    import({article(1), article(2), article(3), article(4)});
    shop.execute("update articulo set euros=1000 where codigo=1");
    shop.execute("update articulo set tara=-1 where codigo=2");
    shop.execute("update articulo set art_cb='84123456',codi_pes='',ning=null where codigo=3");
    Estado.NumeroTienda = 999;
    // The result counts the articles left out: 1000 euros needs six digits, and a tare of -1 has
    // no form in the line. Zero is still a success, since a failure gives false.
    EXPECT_EQ(Exporta_globaldat_art(shop), 2);
    DarPorTransferidos(shop);
    ASSERT_EQ(file().size(), 6);
    EXPECT_EQ(file()[0], article(3).replace(26, 1, "U").replace(78, 12, "84123456    "));
    // Those left out never travelled, so they aren't marked and a later export tries them again.
    EXPECT_EQ(rows("select codigo from articulo where tran_plu<>'*'"), "1 / 2");
    EXPECT_TRUE(
        readText(path("logtessel.txt")).contains("GLOBAL.DAT Código:1: 100000 no cabe en la posición 22"));
}

TEST_F(ExportFile, AFailureLeavesTheFormerFile) {
    replaceTextLines(path("global.dat"), {"former"});
    // With the table gone both exports fail, and neither may touch the file that is already there.
    shop.execute("alter table articulo rename to other");
    EXPECT_FALSE(ExportarGlobalDatArticulos(shop));
    EXPECT_FALSE(Exporta_globaldat_art(shop));
    EXPECT_EQ(file(), QStringList("former"));
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("Error generando Global.dat --> 3078 Desc.:"));
}

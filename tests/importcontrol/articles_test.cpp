/*
 * Runs the article import on a test shop and checks outcome codes, log, trace and stored rows. A
 * layout string names the columns and their widths, and a line gives their values between bars;
 * rows() joins columns with a bar and records with " / ". In the outcomes, 1 is a reported change,
 * 4 none, 22 a refusal, 99 a deletion, and 96 an additional line whose article is not on sale.
 * After allSent() the tran_ columns hold "*", and a blank there means that something waits to be
 * sent. Steps within a test build on each other, so their order matters.
 */
#include <QTimer>

#include "database/articles/textos.h"
#include "tests/importcontrol/importshop.h"

using ImportedArticles = ImportShop;

TEST_F(ImportedArticles, ANewOneGetsEveryFieldAndTheSameLineChangesNothing) {
    const QString fields =
        "COD:6 PLU:4 MOS:2 SUB:2 FAM:3 PRC:6 WGH:1 CAD:3 PRE:3 TAR:5 ETQ:2 CBA:13 TLT9:1 GPC:2 IVA:1 NPR:2 "
        "MER:2 "
        "PRC100:1 IMAGE:10 TARIF.10:5 ONKEY:1 TXT0:5 TXT10:45";
    const QString line =
        "123|45|2|3|4|275|P|5|6|70|8|400638133393|2|9|1|10|11|1|a.png|199|0|PAN|" + QString(45, u'x');
    EXPECT_EQ(import(fields, {line}).Exito, ImportHecha);
    // What is stored differs from what is written: P becomes W, tare 70 fills both tare columns,
    // and the text of 45 is cut to 40. The barcode gains its check digit: the odd places of
    // 400638133393 add up to 20 and the even ones to 23, 20 + 3 * 23 = 89, and 1 is missing to 90.
    EXPECT_EQ(
        rows("select codigo,plu,codi_ident,secc_maqui,codi_sub,codi_fam,euros,precio,codi_pes,caducidad,pref,"
             "tara,tara_envasado,etq,art_cb,art_cbtipo,tip_let0,grupo_conserv,tipo_iva,ning,fcb,prc100g,"
             "imagen,"
             "tar10,onkey,des_plu1,length(des_plux),tran_plu,tran_textoel from articulo"),
        "123|45|2|2|3|4|2.75|1|W|5|6|70|70|8|4006381333931|2|2|9|1|10|11|-1|a.png|1.99|0|PAN  |40||*");
    EXPECT_TRUE(readText(path("art.log")).endsWith(" --> 1 Cambio de Precio\r\n"));
    EXPECT_TRUE(trace().contains("-->importar_background:art.dat\r\n"));

    // Without this the flags would still be blank from the first import, and the comparison below
    // could not show that the repeated line queues nothing.
    allSent();
    const QString before = rows("select * from articulo");
    import(fields, {line});
    EXPECT_TRUE(readText(path("art.log")).endsWith(" --> 4 Sin Modificación\r\n"));
    EXPECT_EQ(rows("select * from articulo"), before);
}

// The outcome and the flags are separate answers: a new barcode reports 4 and still queues the
// text, while SUB or PLU alone reports 4 and queues nothing. Numbers compare by value, so 5 and
// 5.0, or 1 and 1.00, are no change. PRC1 in a layout without TRM1 reports 1 even when 100 follows
// 100.
TEST_F(ImportedArticles, WhatChangesIsSentAndNothingElse) {
    const struct {
        const char *field, *first, *second, *outcome, *flags;  // flags: tran_plu and tran_texto
    } cases[] = {
        {"PRC:6", "275", "276", "1", "|"},      {"MOS:2", "1", "2", "1", "|"},
        {"TXT3:6", "pan", "PAN", "1", "|"},     {"CAD:3", "5", "0", "1", "|"},
        {"WGH:1", "W", "U", "1", "|"},          {"SUB:2", "1", "2", "4", "*|*"},
        {"PLU:4", "1", "2", "4", "*|*"},        {"TLarge:9", "uno", "dos", "1", "|*"},
        {"TLarge:9", "uno", "uno", "4", "*|*"}, {"TXT25:9", "uno", "dos", "1", "|*"},
        {"TXT25:9", "uno", "uno", "4", "*|*"},  {"IMAGE:9", "a.png", "b.png", "4", "|*"},
        {"CBA:13", " ", "12345678", "4", "|*"}, {"PRC1:5", "100", "100", "1", "|*"},
        {"CBA:13", "12345678", "", "4", "*|*"}, {"CBA:13", "123456789", "123456789", "4", "*|*"},
        {"CAD:3", "5", "5.0", "4", "*|*"},      {"PRE:5", "1095", "1.095", "4", "*|*"},
        {"IVA:4", "1", "1.00", "4", "*|*"},     {"TAR:5", "0", "0.000", "4", "*|*"},
    };
    for (const auto& change : cases) {
        SCOPED_TRACE(change.field + std::string(" ") + change.second);
        // With the table empty, the first import of each case creates article 7 and only the
        // second one is measured.
        shop.execute("delete from articulo");
        const QString fields = u"COD:3 TXT0:3 "_qs + change.field;
        import(fields, {u"7|PAN|"_qs + change.first});
        allSent();
        import(fields, {u"7|PAN|"_qs + change.second});
        EXPECT_EQ(outcomes(), change.outcome);
        EXPECT_EQ(rows("select tran_plu,tran_texto from articulo"), change.flags);
    }
}

TEST_F(ImportedArticles, RefusalsAndPriceChangesAreReported) {
    Parametros.RechazarPrecioCero = true;
    options = {.ActivarLog = true, .activarJ4COD = 1};
    // Six of the ten lines count as refused: 50, 14, 15 and three times 22. Code 0 gives 4 and is
    // not counted. The limits show in the data: MER 99 passes and 100 does not, SUB 40000 is
    // refused, and so is a negative code.
    const ResultadoImport result =
        import("COD:3 PLU:4 MOS:2 PRC:4 MER:3 SUB:5 TXT0:5",
               {"1|1|1|0|0|0|A", "2|7000|1|100|0|0|B", "3|3|2|100|0|0|C", "4|4|1|100|100|0|D",
                "0|5|1|100|0|0|E", "6|6|1|100|99|0|F", "6|9|1|275|99|0|F", "6|6|1|300|99|40000|F",
                "8|8|1|100|0|0|G", "-9|9|1|100|0|0|H"});
    EXPECT_EQ(outcomes(), "50 14 15 22 4 1 1 22 1 22");
    EXPECT_EQ(result.Exito, ImportHecha);
    EXPECT_EQ(result.Rechazadas, 6);
    // Article 6 keeps the 2.75 of its second line, because the third, with 300, is refused as a
    // whole.
    EXPECT_EQ(rows("select codigo,euros from articulo"), "6|2.75 / 8|1");
    // Only five of the six refusals get a record here: the refused line of article 6 adds to
    // Rechazadas alone.
    EXPECT_EQ(rows("select codigo,precio,trim(comentario) from rechazos"),
              "1|0| / 2|1|Falta código de Artículo / 3|1|Falta número de Mostrador / 4|1|Datos Incorrectos / "
              "-9|1|Datos Incorrectos");
    // Creating article 6 at 1 logs nothing; going from 1 to 2.75 does. The first twenty characters
    // of the text are left out of the comparison.
    EXPECT_EQ(rows("select plu,precio,comentario,substr(texto,21) from log"),
              "6|2.75|Cambio Precio|000006,000,001,0000275,F,01");
}

TEST_F(ImportedArticles, APriceArrivesAsWrittenOrNotAtAll) {
    const QString prices = "TXT0:6 PRC:6 TARIF.1:4";
    // Each line meets article 7 named PAN at a price of 1, so a refusal must leave "1|0" and PAN.
    // Whole cents are accepted, as 275 for 2.75; a comma, a point, a letter or a lone minus is
    // refused. Zeros are a price of zero, but a blank price is not: it is refused next to a name
    // and deletes when the name is blank too. With BAJA set to B, the price xxx does not matter.
    const struct {
        // JAMÃ“N is JAMÓN in UTF-8 read one byte at a time, a character longer than meant. At the
        // end of the line that shifts nothing and the name is repaired; before another column it
        // would move the values, so the line is refused.
        QString fields, line, outcome, stored, name = "PAN";
    } cases[] = {
        {prices, "JAMÓN|   275", "1", "2.75|0", "JAMÓN"},
        {prices, "A| 13.00", "22", "1|0"},
        {prices, "A|   13.", "22", "1|0"},
        {prices, "A|275|3.00", "22", "1|0"},
        {prices, "A|      ", "22", "1|0"},
        {prices, "A|     -", "22", "1|0"},
        {prices, "A|000000", "1", "0|0", "A"},
        {prices, "A|275|    ", "1", "2.75|0", "A"},
        {prices, "|      ", "99", "1|-1"},
        {prices, "|     -", "22", "1|0"},
        {prices, "A|2,75", "22", "1|0"},
        {prices, "A|1O250", "22", "1|0"},
        {prices, "A|9e300", "22", "1|0"},
        {prices, "|XXXXXX", "22", "1|0"},
        {prices, "A|275|2,50", "22", "1|0"},
        {prices, "A|002.75", "22", "1|0"},
        {prices, "A|275|2.50", "22", "1|0"},
        {"TXT0:3 TRM1:5 PRC1:5", "PAN|1000|02,75", "22", "1|0"},
        {"TXT0:3 TRM1:5 PRC1:5", "PAN|1000|13,00", "22", "1|0"},
        {prices, "JAMÃ“N 000275", "22", "1|0"},
        {"PRC:3 TXT0:5", "275|JAMÃ“N", "1", "2.75|0", "JAMÓN"},
        {"BAJA:1 PRC:3", "B|xxx", "99", "1|-1"},
        {"TXT0:6", "OTRO", "1", "1|0", "OTRO"},
        {"PRC:3 TXT0:6 WGH:1", "275|JAMÃ“N|W", "22", "1|0"},
        {"PRC:3 TXT0:6 IMAGE:5", "275|JAMÃ“N|a.png", "22", "1|0"},
        {"TXT0:3 PRC:6", "PAN|00127", "22", "1|0"},
        {"PRC:6", " ", "22", "1|0"},
        {"CAD:3 PRC:3", "5.0|275", "1", "2.75|0"},
        {"IVA:3 PRC:3", "1.0|275", "1", "2.75|0"},
        {"TXT0:3 PRC:6", "PAN|275", "1", "2.75|0"},
        {"TXT0:3 TARIF.1:6", "PAN|00127", "22", "1|0"},
        {"PRC:6", "", "99", "1|-1"},
    };
    for (const auto& price : cases) {
        SCOPED_TRACE(price.line.toStdString());
        // Some cases delete or rename the article, so it is built anew before the next one.
        shop.execute("delete from articulo");
        import(basicFields, {"7|1|1|100|PAN"});
        const ResultadoImport result = import("COD:3 MOS:1 " + price.fields, {"7|1|" + price.line});
        EXPECT_EQ(outcomes(), price.outcome);
        EXPECT_EQ(result.Rechazadas, price.outcome == u"22" ? 1 : 0);
        EXPECT_EQ(rows("select euros,borrado from articulo"), price.stored);
        EXPECT_EQ(rows("select trim(des_plu1) from articulo"), price.name);
    }
    // The trace still holds the earlier cases; the number is 1 because every case writes a file
    // with a single line.
    EXPECT_TRUE(trace().contains("art.dat, línea 1: campo PRC: \"2,75\" no es un precio"));

    // Outside euros and with three decimals a point can be valid: 275.5 is accepted, while 1.250
    // is still refused.
    Parametros.MonedaEuro = false;
    Parametros.DecimalesMoneda = 3;
    import("COD:3 PRC:6", {"7|1.250", "7|275.5"});
    EXPECT_EQ(outcomes(), "22 1") << "a tenth of a cent";
}

TEST_F(ImportedArticles, ABlankPriceIsNoneAndErasesNone) {
    const QString fields = "COD:3 PRC:6 TXT0:3";
    // These lines run in order on the same article. A blank price is accepted while the stored one
    // is 0, also when the name changes to SAL. Once 2.75 is stored the same line is refused and
    // SAL stays. With the name blank as well, the line deletes.
    const struct {
        const char *line, *outcome, *stored;
    } cases[] = {
        {"7||PAN", "1", "0|PAN"},     {"7||SAL", "1", "0|SAL"}, {"7|275|SAL", "1", "2.75|SAL"},
        {"7||PAN", "22", "2.75|SAL"}, {"7||", "99", ""},
    };
    for (const auto& [line, outcome, stored] : cases) {
        SCOPED_TRACE(line);
        import(fields, {line});
        EXPECT_EQ(outcomes(), outcome);
        EXPECT_EQ(rows("select euros,des_plu1 from articulo where borrado=0"), stored);
    }
}

TEST_F(ImportedArticles, BandsComeChangeAndGo) {
    Parametros.MonedaEuro = false;
    const QString fields = "COD:3 PRC:4 TXT0:3 TRM1:6 PRC1:6";
    const QString bands = "select codigo,tramo1,euros1,precio1,tramo2,borrado from tramos";
    import(fields, {"1|300|A|001500|000275", "2|400|B|0|0"});
    // 001500 is stored as a limit of 1.5 and 000275 as 2.75. Article 2 gives zeros and gets no
    // record at all.
    EXPECT_EQ(rows(bands), "1|1.5|2.75|2.75|0|0");
    import(fields, {"1|300|A|0|0", "2|400|B|2000|350"});
    EXPECT_EQ(rows(bands), "2|2|3.5|3.5|0|0");
    // The flag follows the bands: article 1 lost its band and has 0, article 2 gained one and has
    // -1.
    EXPECT_EQ(rows("select precio,usatramos from articulo"), "3|0 / 4|-1");
    // The band disappears behind the import's back. The same line as before must put it back,
    // although nothing in the article itself differs.
    shop.execute("delete from tramos");
    import(fields, {"2|400|B|2000|350"});
    EXPECT_EQ(rows(bands), "2|2|3.5|3.5|0|0");
}

TEST_F(ImportedArticles, AnAdditionalLineChangesOnlyWhatItGives) {
    for (const bool euros : {true, false}) {
        Parametros.MonedaEuro = euros;
        shop.execute("delete from articulo");
        import(
            "COD:3 MOS:1 FAM:2 PRC:4 WGH:1 IVA:1 IMAGE:5 ONKEY:1 TRM1:5 PRC1:4 TXT0:3 TXT1:3 TXT21:3 TXT22:3",
            {"7|2|9|1999|W|2|a.png|0|1500|275|PAN|uno|a|b"});
        mark("plrm.txt");
        // These columns are in none of the layouts here, so a line that resets them shows up in
        // the snapshot. Outside euros the euros column gets 1, a value that the import did not
        // write, to prove that it is left alone too.
        shop.execute("update articulo set lmix=-1, poid=3, tip_letx=2, euros=iif(?,euros,1)", {euros});
        const auto everything = [&]() -> QString {
            // Flags are levelled first, so that the snapshots differ only in data.
            allSent();
            return rows("select * from articulo") + rows("select * from tramos") +
                   rows("select * from lintxt2040");
        };
        QString expected = everything();
        const QString fields = "COD:3 TXT1:3 TXT22:3 PRC:4 WGH:1 IVA:1 CAD:3 IMAGE:5";
        // The lines stop after TXT22, and the columns after it, the price among them, keep their
        // stored values. Article 8 does not exist: that gives 96, not a refusal.
        EXPECT_EQ(import(fields, {"7|dos|c", "8|dos|c"}, "adicional.dat").Rechazadas, 0);
        EXPECT_EQ(outcomes("adicional.log"), "1 96");
        // Here the blank price stands before a text that is given, and that is refused, unlike a
        // price left off the end of the line.
        EXPECT_EQ(import("COD:3 PRC:4 TXT1:4", {"7||tres"}, "adicional.dat").Rechazadas, 1) << "no price";
        EXPECT_EQ(rows("select tran_plu,length(tran_ep) from articulo"), "|60");
        // The import has filled tran_ep with 60 characters, which would spoil the comparison with
        // the earlier snapshot.
        shop.execute("update articulo set tran_ep=' '");
        EXPECT_EQ(everything(), expected.replace("uno", "dos").replace("|b|", "|c|"));
        import("PRC:4 COD:3 TXT0:3", {"555|7|SAL"}, "adicional.dat");
        // The code need not be the first column, and 555 becomes 5.55 in both rounds, also where
        // the euros column had been set to 1.
        EXPECT_EQ(rows("select euros,des_plu1 from articulo"), "5.55|SAL");
        // The second round must create its article without the marker, as the first one did.
        removeFile(path("plrm.txt"));
    }
}

TEST_F(ImportedArticles, WhatTheLayoutLacksStaysAsItIsStored) {
    // With zero prices refused, a layout that has no price column at all must not be taken for one
    // that gives zero.
    Parametros.RechazarPrecioCero = true;
    import(
        "COD:3 PLU:1 MOS:1 FAM:2 PRC:4 WGH:1 IVA:1 TAR:2 ETQ:1 ONKEY:1 TRM1:4 PRC1:3 TRM2:4 PRC2:3 TXT0:4 "
        "TXT21:3 TXT22:3",
        {"7|6|2|9|1999|W|2|15|4|0|1500|275|3000|250|PAN|a|b"});
    // The packing tare is set to 18, unlike the tare of 15, so that a line repeating 15 would be
    // caught if it copied the tare over it again.
    shop.execute("update articulo set lmix=-1, poid=3, tip_letx=2, tara_envasado=18");
    const auto everything = [&]() -> QString {
        allSent();
        shop.execute("update articulo set tran_ep=' '");
        return rows("select * from articulo") + rows("select * from tramos") +
               rows("select * from lintxt2040");
    };
    // The lines build on each other: 19.99 becomes 20.5 in the first and 21 in the last, which
    // also leaves the name SAL because its own is blank. PRC1 alone changes the price of the first
    // band and keeps its limit. Empty before and after mean that the snapshot must not change.
    const struct {
        const char *file, *fields, *line, *before, *after;
    } cases[] = {
        {"art.dat", "PRC:4", "2050", "|19.99|", "|20.5|"},
        {"art.dat", "TXT0:4", "SAL", "|PAN |", "|SAL|"},
        {"art.dat", "TXT22:1", "c", "|b|", "|c|"},
        {"art.dat", "TAR:2 ETQ:1", "15|4", "", ""},
        {"art.dat", "PRC1:3", "299", "|2.75|", "|2.99|"},
        {"tramos.dat", "PRC1:3", "300", "|2.99|", "|3|"},
        {"art.dat", "TEC:1 JTEC:1", "5|1", "", ""},
        {"art.dat", "PRC:4 TXT0:4", "2100|", "|20.5|", "|21|"},
    };
    for (const auto& change : cases) {
        SCOPED_TRACE(change.fields);
        const QString expected = everything().replace(change.before, change.after);
        const ResultadoImport result =
            import(u"COD:3 "_qs + change.fields, {u"7|"_qs + change.line}, change.file);
        EXPECT_EQ(result.Rechazadas, 0);
        EXPECT_EQ(everything(), expected);
    }
    // The layout of the key had no counter, so the key went to counter 2, where the article lies.
    EXPECT_EQ(rows("select codi_ident,codi_tec from teclas"), "2|5");
}

TEST_F(ImportedArticles, LongLinesStayWithTheirArticle) {
    mark("tiendamt.txt");
    const ResultadoImport result = import("COD:3 PRC:3 TXT21:40 TXT22:5 TXT50:5",
                                          {"1|100|uno|x|lejos", "2|100|" + QString(35, u'x') + "|dos"});
    // The limit is 34 characters. The text of 35 counts as a refusal, yet the rest of its line is
    // stored: article 2 has "dos" and an empty first text.
    EXPECT_EQ(result.Rechazadas, 1);
    EXPECT_EQ(rows("select codigo,trim(txt_21),txt_22,trim(txt_50) from lintxt2040"),
              "1|uno|x|lejos / 2||dos|");
    EXPECT_TRUE(trace().contains("art.dat, línea 2: Supera 34 caracteres Código:2 xxx"));
    import("COD:3 PRC:3 TXT21:40 TXT22:5 TXT50:5", {"1|100|tres"});  // the others are empty
    // Columns that are in the layout but empty in the line erase what was stored, unlike columns
    // that the layout lacks.
    EXPECT_EQ(rows("select txt_21,txt_22,txt_50 from lintxt2040 where codigo=1"), "tres||");
}

TEST_F(ImportedArticles, IngredientsGoOnWhereTheirColumnEnds) {
    const QString text = "CONTIENE: HARINA DE TRIGO Y LECHE ENTERA";
    // The cut after 30 characters falls inside a word, "LE" and "CHE ENTERA", so a full column
    // must be joined to the next without a blank.
    const QString pieces = text.left(30) + u'|' + text.mid(30);  // the last one without its blanks
    import("COD:3 TXT0:3 TXT1:30 TXT2:30 TXT3:30", {"7|PAN|" + pieces});
    EXPECT_EQ(LeerTextoArticulo(7, TextoArticulo::Lineas), text);
    // A blank is added only where the line before has none at its end: once after LECHE, not
    // twice.
    EXPECT_EQ(UnirLineas({"CON LECHE ", "CONTIENE SOJA", "SIN HUEVO.", "SAL"}),
              "CON LECHE CONTIENE SOJA SIN HUEVO. SAL");
}

TEST_F(ImportedArticles, ANewOneWithALongTextGetsItsName) {
    // The first round creates the article as PAN. The second finds it there, and PANES does not
    // replace the name. TXT1 does not reach the second name in either round.
    for (const QString name : {"PAN", "PANES"})
        import("COD:3 TXT0:5 TXT1:5 TLarge:9", {"7|" + name + "|uno|largo"});
    EXPECT_EQ(rows("select trim(des_plu1),trim(des_plu2),text1 from articulo join text15 using(codigo)"),
              "PAN||largo");
}

TEST_F(ImportedArticles, ALongTextGoesWhereTheLineGivesNoneUnlessAMarkerKeepsIt) {
    // Without the marker an empty or blank long text erases "con soja" and reports 1. With
    // notext.txt both keep it and report 4, while a real text such as "sal" still replaces it.
    const struct {
        const char *marker, *text, *outcome, *after;
    } cases[] = {
        {"", "", "1", ""},
        {"notext.txt", "", "4", "con soja"},
        {"notext.txt", "  ", "4", "con soja"},
        {"notext.txt", "sal", "1", "sal"},
        {"", "  ", "1", ""},
    };
    import(basicFields, {"7|1|1|100|PAN"});
    for (const QString file : {"art.dat", "adicional.dat"})
        for (const auto& one : cases) {
            SCOPED_TRACE(std::string(one.marker) + " '" + one.text + "'");
            // Every case starts from the same stored text, whatever the one before left.
            shop.execute("delete from text15");
            shop.execute("insert into text15(codigo,text1) values(7,'con soja')");
            // Cases without a marker have an empty name, for which no file may be made or removed.
            if (*one.marker) mark(one.marker);
            import("COD:3 TXT0:3 TLarge:9", {u"7|PAN|"_qs + one.text}, file);
            EXPECT_EQ(outcomes(file.chopped(3) + "log"), one.outcome);
            EXPECT_EQ(rows("select trim(text1) from text15"), one.after);
            if (*one.marker) removeFile(path(one.marker));
        }
    import("COD:3 TLarge:9", {"0|otro"});
    EXPECT_EQ(outcomes(), "4") << "of no article";
}

TEST_F(ImportedArticles, Deletions) {
    const QString fields = "COD:6 MOS:3 PRC:3 BAJA:1 TEC:2 JTEC:2 TXT0:3";
    shop.execute("update seccion set secc_maqui=codi_ident, multiple=1, enviardatos='GA', tran_seckd40='*'");
    import(fields, {"1|1|100||1|1|A", "2|1|100||2|1|B", "3|1|100||3|1|C"});
    shop.execute("update articulo set balenv=-1 where codigo<3");
    // Article 3 lies on counter 1 and its line names counter 5, so it stays. One of the three
    // lines is refused, and article 9, which does not exist, is not created.
    EXPECT_EQ(import(fields, {"1|1|100|B|0|0|A", "3|5|100|B|0|0|C", "9|1|100|B|0|0|Z"}).Rechazadas, 1);
    // Article 2 still has balenv set after article 1 is gone, so the counter keeps its 1.
    EXPECT_EQ(rows("select multiple from seccion"), "1 / 1");
    import("COD:6 PRC:3", {"2|0"});  // on whichever counter it lies
    EXPECT_EQ(outcomes(), "99");
    // A price in an additional file does not revive a deleted article, and the line is not counted
    // as refused.
    EXPECT_EQ(import("COD:6 PRC:3", {"2|200"}, "adicional.dat").Rechazadas, 0);
    EXPECT_EQ(outcomes("adicional.log"), "96") << "not on sale again";
    EXPECT_EQ(rows("select borrado from articulo"), "-1 / -1 / 0");
    // Now both articles with balenv are deleted: the counter changes to -1 and its flag is cleared
    // for sending. The other counter is untouched.
    EXPECT_EQ(rows("select multiple,tran_seckd40 from seccion"), "-1| / 1|*");
    EXPECT_EQ(rows("select borrado from teclas"), "0 / -1 / 0");

    import(fields, {"999999|999|0||0|0|", "4|1|100||0|0|D"});
    // The wipe line writes no outcome of its own. It marks the old articles as deleted but removes
    // the key records altogether.
    EXPECT_EQ(outcomes(), "1");
    EXPECT_EQ(rows("select codigo,borrado,(select count(*) from teclas) from articulo"),
              "1|-1|0 / 2|-1|0 / 3|-1|0 / 4|0|0");
}

TEST_F(ImportedArticles, ALastLineWithoutItsEndDeletesWhenNothingIsMissing) {
    // A full line has 3 + 4 + 1 + 1 + 5 + 1 = 15 characters. A price of zero deletes, so "007 000"
    // might be the start of something else and is held back as cut off until WGH and IVA are there
    // as well. With a price of 300 the line may lack BAJA and is stored.
    const struct {
        const char *line, *outcome, *stored;
    } cases[] = {
        {"007 300U1PANES", "1", "7|3|U|1|PANES"},
        {"007 000", "", "7|1|W|2|PAN"},
        {"007 000W", "", "7|1|W|2|PAN"},
        {"007 000W1", "99", ""},
        {"007 300W1PANESB", "99", ""},
    };
    for (const auto& [line, outcome, stored] : cases) {
        SCOPED_TRACE(line);
        shop.execute("delete from articulo");
        import("COD:3 PRC:4 WGH:1 IVA:1 TXT0:5 BAJA:1", {"7|100|W|2|PAN"});
        replaceText(path("art.dat"), line);
        // Cortado must be set exactly in the cases that expect no outcome.
        EXPECT_EQ(Importar_Background("art.dat").Cortado, QString(outcome).isEmpty());
        EXPECT_EQ(outcomes(), outcome);
        EXPECT_EQ(rows("select codigo,euros,codi_pes,tipo_iva,trim(des_plu1) from articulo where borrado=0"),
                  stored);
    }
}

TEST_F(ImportedArticles, ANewOneThatSharesAPluIsToldWhenItComes) {
    const QString fields = "COD:6 PLU:4 MOS:3 PRC:6 TXT0:25";
    const QString shared = "art.dat: el PLU 45 de la sección 1 es de varios artículos: 1, 5",
                  plus = "select codigo,plu,codi_ident from articulo where borrado=0";
    import(fields, {"1|45|1|100|UNO", "2|45|2|100|DOS", "3|0|1|100|TRES", "4|0|1|100|CUATRO"});
    // The same PLU on two counters is no conflict, nor is PLU 0 twice on one counter.
    EXPECT_FALSE(trace().contains("el PLU"));
    const QStringList range{"5|45|1|900|CINCO", "1|60|1|100|UNO"};
    // Article 5 is stored all the same; the count only reports that it shares PLU 45. The second
    // import of these lines below reports nothing, because the article is no longer new.
    EXPECT_EQ(import(fields, range).Rechazadas, 1);
    EXPECT_TRUE(trace().contains(shared));
    EXPECT_EQ(rows(plus), "1|45|1 / 2|45|2 / 3|0|1 / 4|0|1 / 5|45|1");
    EXPECT_EQ(import(fields, range).Rechazadas, 0);
    // Moving article 2 to counter 1 brings its PLU 45 there, which is a new conflict even without
    // a PLU column.
    EXPECT_EQ(import("COD:6 MOS:2", {"2|1"}, "adicional.dat").Rechazadas, 1);
    // The same file takes the other one away, or gives it another number.
    EXPECT_EQ(import(fields, {"6|45|1|100|SEIS", "1|0|1|0|", "2|0|1|0|", "5|0|1|0|"}).Rechazadas, 0);
    EXPECT_EQ(import(fields, {"999999|0|999", "7|45|1|100|SIETE", "6|60|1|100|SEIS"}).Rechazadas, 0);
    EXPECT_EQ(rows(plus), "6|60|1 / 7|45|1");
    // Cancelled while it waits for the end of its file.
    writeImportFile("art.dat", fields, {"999999|0|999", "8|45|1|100|OCHO"});
    const auto isThere = [&] { return rows("select codigo from articulo where codigo=8") == u"8"; };
    // The import stops as soon as article 8 is stored. The wipe has not been completed, so article
    // 7 still has PLU 45 and the conflict is reported despite the cancellation.
    const ResultadoImport cancelled = Importar_Background("art.dat", {}, {.Detener = isThere});
    EXPECT_EQ(cancelled.Exito, ImportDetenida);
    EXPECT_EQ(cancelled.Rechazadas, 1);
}

TEST_F(ImportedArticles, AWipeTakesAwayWhatAWholeFileDoesNotName) {
    const QString fields = "COD:6 MOS:3 PRC:4 IVA:1 TXT0:5", wipe = "999999|999|0||";
    const QString all =
        "select codigo,borrado,euros,tipo_iva,(select txt_21 from lintxt2040 l where l.codigo=a.codigo)"
        " from articulo a order by codigo,borrado";
    import(fields + " TXT21:4", {"1|1|100|1|UNO|uno", "2|1|100|1|DOS|dos", "3|1|100|1|TRES|tres"});
    allSent();
    shop.execute("update articulo set des_plu2='sal'");

    writeImportFile("art.dat", fields, {wipe, "2|1|200||DOS", "3|1|300||TRES"});
    // This takes the price and the name of article 3 away. Article 2 was complete and is updated,
    // but the wipe must not delete article 1, since the missing rest might have named it.
    replaceText(path("art.dat"), readText(path("art.dat")).chopped(14));
    EXPECT_NE(Importar_Background("art.dat", options).Exito, ImportHecha);
    EXPECT_EQ(rows(all), "1|0|1|1|uno / 2|0|2|0|dos / 3|0|1|1|tres");
    // Articles 1 and 3 must not be queued either, as nothing in them changed.
    EXPECT_EQ(rows("select codigo from articulo where tran_plu<>'*'"), "2");
    EXPECT_EQ(rows("select des_plu2 from articulo"), "sal / sal / sal");

    // Cut off inside a name, or written without the end of its last line.
    writeImportFile("art.dat", fields, {wipe, "2|1|200||DOS"});
    replaceText(path("art.dat"), readText(path("art.dat")).chopped(2));
    EXPECT_EQ(Importar_Background("art.dat", options).Rechazadas, 1);
    EXPECT_EQ(rows(all), "1|0|1|1|uno / 2|0|2|0|dos / 3|0|1|1|tres");

    // Lines that are all as wide as their layout are whole.
    replaceText(path("art.dat"), "99999999900000     \r\n     3  1 3001TRES \r\n     2  1 2000DOS  ");
    EXPECT_EQ(Importar_Background("art.dat", options).Rechazadas, 0);
    EXPECT_EQ(rows(all), "1|-1|1|1|uno / 2|0|2|0|dos / 3|0|3|1|tres");
    // Brings back the state before the deletion, with article 2 left at its new price.
    shop.execute("update articulo set borrado=0,euros=1 where codigo<>2");

    // Its writer goes on while the import reads it.
    writeImportFile("art.dat", fields, {wipe, "2|1|200||DOS"});
    // The timer fires only if the import processes events while it waits for the file to stay
    // unchanged. The added "3" starts a line that is never finished, so the wipe is not carried
    // out.
    QTimer::singleShot(500, [&] { appendTextLine(path("art.dat"), "3"); });
    EXPECT_EQ(Importar_Background("art.dat", options).Rechazadas, 1);
    EXPECT_EQ(rows(all), "1|0|1|1|uno / 2|0|2|0|dos / 3|0|1|1|tres");

    import(fields, {wipe, "2|1|250||DOS", "3|1|x||TRES"});
    // The line of article 3 is refused for its price, but it names the article, which is enough to
    // save it from the wipe.
    EXPECT_EQ(rows(all), "1|-1|1|1|uno / 2|0|2.5|0|dos / 3|0|1|1|tres");
    import(fields, {"1|1|400||OTRO"});
    // A deleted article that returns gets a second record beside the old one, and the earlier long
    // line does not come back with it.
    EXPECT_EQ(rows(all), "1|-1|1|1|? / 1|0|4|0|? / 2|0|2.5|0|dos / 3|0|1|1|tres");
}

TEST_F(ImportedArticles, WhatIsWipedAndGivenAgainIsChanged) {
    const QString fields = "COD:6 MOS:3 PLU:4 TEC:2 JTEC:1 PRC:4 TXT0:3", wipe = "999999|999|0|0|0|0|";
    import(
        fields + " FAM:1 WGH:1 IVA:1 TAR:2 CAD:2",
        {"1|1|11|1|1|100|UNO|3|W|2|15|7", "2|1|12|2|1|200|DOS|3|W|2|15|7", "3|1|13|3|1|300|TRE|3|W|2|15|7"});
    allSent();
    shop.execute("update articulo set tara_envasado=18, label1='a.xml'");
    const QString before = rows("select * from articulo where codigo=1");
    import(fields, {wipe, "1|1|11|1|1|100|UNO", "2|1|13|4|1|200|DOS", "2|1|13|5|1|200|DOS"});
    // Article 1 is identical and gives 4, article 2 has a new PLU and gives 1, and its second line
    // only adds another key. PLU 13 belonged to article 3, which the wipe removes.
    EXPECT_EQ(outcomes(), "4 1 4");
    // The comparison includes the flags: a wipe followed by the same data must not send the
    // article again.
    EXPECT_EQ(rows("select * from articulo where codigo=1"), before);
    // Columns that the second layout lacks survive the wipe, the packing tare of 18 and the label
    // among them.
    EXPECT_EQ(
        rows("select codigo,plu,codi_fam,codi_pes,tipo_iva,tara,tara_envasado,caducidad,label1,tran_plu<>'*'"
             " from articulo where borrado=0 and codigo<>1"),
        "2|13|3|W|2|15|18|7|a.xml|1");
    // Key 2 is gone because article 2 comes back with 4 and 5, and a second line for the same
    // article adds a key instead of replacing the first.
    EXPECT_EQ(rows("select codigo,codi_tec from teclas where borrado=0 order by codi_tec"),
              "1|1 / 2|4 / 2|5");
}

TEST_F(ImportedArticles, WithoutACounterTheyLieOnTheFirstOneThatTheShopHas) {
    shop.execute("delete from seccion where codi_ident=1");
    import("COD:3 PRC:3", {"1|100"});
    // Counter 00 counts as none: article 1 stays where it is and article 2 goes to counter 2, the
    // first that is left.
    EXPECT_EQ(import("COD:3 MOS:2 PRC:3", {"1|00|200", "2|00|200"}).Rechazadas, 0);
    EXPECT_EQ(rows("select codigo,codi_ident,euros from articulo"), "1|2|2 / 2|2|2");
}

TEST_F(ImportedArticles, OneThatChangesItsCounterTakesNoKeyThatIsTakenThere) {
    import("COD:3 MOS:3 FAM:2 JTEC:2 TEC:2 PRC:3",
           {"1|1|7|7|5|100", "2|2|7|7|5|100", "3|1|7|7|6|100", "4|1|7|0|0|100", "5|2|7|0|0|100"});
    shop.execute("update articulo set posicion=9,onkey=-1 where codigo in (4,5)");
    import("COD:3 MOS:3", {"1|2", "3|2", "4|2"});
    // Key 5 is taken by article 2 on the new counter, so article 1 loses its key, while key 6 is
    // free and moves along with article 3.
    EXPECT_EQ(rows("select codigo,codi_ident,codi_tec from teclas where borrado=0"), "2|2|5 / 3|2|6");
    // Position 9 belongs to article 5 there, so article 4 gets 0, but its onkey stays.
    EXPECT_EQ(rows("select codigo,posicion,onkey from articulo where codigo>3"), "4|0|-1 / 5|9|-1");
}

TEST_F(ImportedArticles, Keys) {
    const QString keys =
        "select codi_ident,numero_eqp,tabla,codi_tec,codigo,desc_plu,tran_teckd40,borrado from teclas";
    import("COD:3 PLU:3 MOS:3 PRC:3 TEC:2 JTEC:2 TXT0:30",
           {"1|5|2|100|4|1|" + QString(30, u'x'), "2|6|100|100|4|1|B"});
    // The key holds only the first 25 characters of the name.
    EXPECT_EQ(rows(keys), "2|?|1|4|1|" + QString(25, u'x') + "|2|0 / 100|?|1|4|2|B||0");
    shop.execute("delete from teclas where codigo=1");
    shop.execute("update teclas set numero_eqp=0");

    // The article is found by PLU and counter here: PLU 5 on counter 2 is article 1. The repeated
    // line does not create a second key.
    EXPECT_EQ(import("PLU:3 MOS:3 TEC:2", {"5|2|9", "5|2|9", "77|2|8", "5|2|0"}, "tec.dat").Rechazadas, 2);
    EXPECT_EQ(rows("select codi_ident,numero_eqp,tabla,codigo from teclas where codi_tec=9"), "2|?|0|1");
    const QString waiting = "select codigo from articulo where tran_plu<>'*'";
    allSent();
    import("COD:3 MOS:3 TEC:2 JTEC:2", {"2|100|0|0"}, "ordtec.dat");
    // Key 0 takes the key away: its record stays, marked as deleted and with article 0.
    EXPECT_EQ(rows("select codigo,borrado from teclas"), "0|-1 / 1|0");
    EXPECT_EQ(rows(waiting), "2");
    allSent();
    import("COD:3 MOS:3 TEC:2 JTEC:2", {"2|2|9|0"}, "ordtec.dat");
    EXPECT_EQ(rows("select codigo from teclas where borrado=0"), "2");
    // Article 2 takes key 9 from article 1, and the one that lost it is queued.
    EXPECT_EQ(rows(waiting), "1");
}

TEST_F(ImportedArticles, MarkersChangeTheRules) {
    // Each case puts its marker files in place, several if blanks separate them, imports one line
    // and runs a query. Tare 1500, for example, gives 2 with bdp.txt and 0 with bdpnot.txt. The
    // order matters where a table is not emptied in between: fam_code must still be empty for the
    // count of 0, and the key must be kept by pathmaj.txt before clkeymaj.txt deletes it.
    const struct {
        const char *marker, *fields, *line, *query, *expected;
    } cases[] = {
        {"bdp.txt", "COD:3 TAR:5", "1|01500", "select tara from articulo where codigo=1", "2"},
        {"bdpnot.txt", "COD:3 TAR:5", "1|01500", "select tara from articulo where codigo=1", "0"},
        {"etc/ruvan.dat.fia", "COD:3 FAM:2", "1|7", "select codi_fam from articulo where codigo=1", "1"},
        {"numtiqueunico lunabe.cfg", "COD:3 FAM:2", "9|8", "select count(*) from fam_code", "0"},
        {"etc/modifica.bal.fia etc/articulo.bal.fia", "COD:3 PLU:4", "9|ABCD",
         "select max(plu) from articulo", "9"},
        {"pathmaj.txt", "COD:3 MOS:2 TEC:1 JTEC:1", "1|11|0|0", "select borrado from teclas", "0"},
        {"pathmaj.txt clkeymaj.txt", "COD:3 MOS:2 TEC:1 JTEC:1", "1|11|0|0", "select borrado from teclas",
         "-1"},
        {"plrm.txt", "COD:3 WGH:1", "1|1", "select codi_pes from articulo where codigo=1", "W"},
        {"BRANDEL.BRD", "COD:3 PLU:4", "9|2500", "select count(*) from articulo", "2"},
        {"NOTEXT.TXT", "COD:3 TXT0:4", "1|  ", "select des_plu1 from articulo where codigo=1", "UNO"},
        {"famplu.pos", "COD:3 PLU:4", "1|8", "select plu,posicion from articulo where codigo=1", "1|8"},
        {"ulmora.imp", "COD:3 MOS:2", "9|2", "select codi_ident from articulo where codigo=9", "11"},
        {"merlida.cfg", "COD:3 ETQ:2 TAR:3", "1|5", "select etq from articulo where codigo=1", "0"},
        {"vendrapix.exe", "COD:3 TXT0:3 TXT1:4", "1||^ABC",
         "select des_plu1,des_plu2 from articulo where codigo=1", "UNO|ABC"},
        {"numtiqueunico", "COD:3 MOS:2 FAM:2", "9|11|7", "select txt_fam,posicion,dpto from fam_code",
         "DPT. 7|7|11"},
        {"hiper/x", "COD:3 PLU:4 MOS:2", "9|1|1", "select codigo,plu from articulo", "1|3 / 2|2 / 9|1"},
    };
    shop.execute("insert into teclas(codi_ident,codigo) values(11,1)");
    for (const auto& rule : cases) {
        SCOPED_TRACE(rule.marker);
        shop.execute("delete from articulo");
        import(basicFields, {"1|1|11|100|UNO", "2|2|11|100|DOS"});
        const QStringList markers = QString(rule.marker).split(u' ');
        for (const QString& marker : markers) {
            makeFolder(folderOf(path(marker)));
            mark(marker);
        }
        EXPECT_EQ(import(rule.fields, {rule.line}).Exito, ImportHecha);
        EXPECT_EQ(rows(rule.query), rule.expected);
        // A marker left behind would change the rules for the cases after it.
        for (const QString& marker : markers) removeFile(path(marker));
    }
}

TEST_F(ImportedArticles, NoMarkerKeepsWhatAFileHasWipedAndGivesAgain) {
    const QString fields = "COD:6 MOS:3 PLU:1 FAM:1 CBA:8 TRM1:4 PRC1:3 PRC:3 TXT0:3 TXT1:6";
    import(fields, {"1|1|1|1|84000017|2000|90|100|UNO|sal"});
    // For an ordinary change some of these markers keep the stored family, PLU or name. All of
    // them stay in place together for the import below.
    for (const QString marker : {"vendrapix.exe", "ulmora.imp", "etc/ruvan.dat.fia", "hiper/x"}) {
        makeFolder(folderOf(path(marker)));
        mark(marker);
    }
    import(fields, {"999999|999|0|0||0|0|0||", "1|1|2|2||2000|80|200|DOS|gluten"});
    // After the wipe the new line wins throughout: PLU and family are 2, the blank barcode clears
    // the old one, and the band price 80 is stored as 0.8.
    EXPECT_EQ(rows("select a.plu,codi_fam,art_cb8,euros1,euros,des_plu1,des_plu2"
                   " from articulo a join tramos t using(codigo) where a.borrado=0"),
              "2|2| |0.8|2|DOS|gluten");
}

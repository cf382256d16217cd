/*
 * Exercises the import of text files whose columns have fixed places: customers, families,
 * sellers, tares, beef records, price bands, and articles from a chain or from several counters. A
 * test writes a file into the shop's folder, runs Importar_Background on it and compares the
 * result, the database rows and often the trace with expected text. In that text | parts the
 * columns and / the rows. The steps of a test build on each other, because the database keeps what
 * earlier imports left. Running one file twice, often as two nights, checks that a repeated import
 * settles on the same rows.
 */
#include <QTimer>

#include "database/master/vendedores.h"
#include "platform/text/utf8.h"
#include "tests/importcontrol/importshop.h"

class FixedFormats : public ImportShop {
  protected:
    // The file is written under the given name but asked for in capitals, so the import has to
    // find it whatever the case. Only Exito is returned; a test that wants Rechazadas calls
    // Importar_Background again, which imports the same file a second time.
    ExitoImport take(const QString& name, const QStringList& lines) {
        replaceTextLines(path(name), lines);
        return Importar_Background(name.toUpper(), options).Exito;
    }
};

TEST_F(FixedFormats, Customers) {
    // Code 5 exists only as a deleted row, 6 as a deleted and a live one. The import must add a
    // new 5 and update the live 6, so the count of deleted rows below stays 2.
    shop.execute(
        "insert into cliente(cod_cli,borrado,data2) values(5,-1,'muerto'),(6,-1,'muerto'),(6,0,'vivo')");
    // The columns take 5 + 100 + 25 + 100 + 25 + 25 characters, then four for the discount in
    // hundredths: 0750 is stored as 7.5.
    const QString line = "00005" + leftField(u" ANA", 100) + leftField(u"B123", 25) + QString(100, u'c') +
                         leftField(u"08001", 25) + leftField(u"555", 25) + "0750";
    // The blank line and the lone end mark are passed over. 00006LUIS ends with the name, and
    // columns that a line doesn't reach keep their values, hence data2 still says vivo.
    EXPECT_EQ(take("clientes.dat", {line, "  ", "00006LUIS", "\x1A"}), ImportHecha);
    EXPECT_EQ(
        rows("select nom_cli,data2,data3,length(data1),data4,adc2,discount,borrado,tran_cli from cliente "
             "where borrado=0 order by cod_cli"),
        "ANA| |B123|100|08001|555|7.5|0| / LUIS|vivo||0|||0|0|");
    EXPECT_EQ(rows("select count(*) from cliente where borrado<>0"), "2");

    const auto discounted = [&](const char* discount) -> QString { return line.chopped(4) + discount; };
    // The column holds hundredths, so decimals or a percent sign are refused and the 7.5 stays.
    // Zero is an exception: the 0,00 below is taken.
    take("clientes.dat", {discounted("7,50"), discounted("12.5"), discounted("12.00"), discounted("7 %")});
    EXPECT_EQ(Importar_Background("clientes.dat").Rechazadas, 4);
    EXPECT_EQ(rows("select discount from cliente where cod_cli=5 and borrado=0"), "7.5");
    const std::pair<const char*, const char*> taken[] = {
        {" 1000 ", "10"}, {"0,00", "0"}, {"+0750;A.", "7.5"}};
    for (const auto& [discount, stored] : taken) {
        take("clientes.dat", {discounted(discount)});
        EXPECT_EQ(rows("select discount from cliente where cod_cli=5 and borrado=0"), stored) << discount;
    }
}

TEST_F(FixedFormats, ACutLastLineChangesNothing) {
    // seller has 6 + 30 + 2 characters, so the 37 that left() keeps below end in the 0 of key 03.
    // The stored key must remain 3, which is why that query counts other keys and expects none.
    const QString customer = "00120" + leftField(u"ANA", 275) + "0750",
                  family = "01120" + leftField(u"PAN", 35), seller = "010120" + leftField(u"ANA", 30) + "03";
    // The last line is judged by those before it: 00121LUIS alone is taken, after a full customer
    // 00122LUIS is refused, and after 00120ANA, which ends with its name too, 00124LUIS is taken.
    // Where an earlier discount is 750, a last 0 passes but 75 doesn't, as it may be the start of
    // 750. Rows of earlier cases remain, so a query that counts a whole table has to stand first
    // for its file.
    const struct {
        const char* file;
        QString before, last;
        bool taken;
        const char* query;
    } cases[] = {
        {"clientes.dat", "", "0012", false, "select count(*) from cliente"},
        {"clientes.dat", "", "00121LUIS", true, "select count(*) from cliente where cod_cli=121"},
        {"clientes.dat", customer, "00122LUIS", false, "select count(*) from cliente where cod_cli=122"},
        {"clientes.dat", customer, "00123" + QString(275, u' ') + "07", false,
         "select count(*) from cliente where cod_cli=123"},
        {"clientes.dat", "00120ANA", "00124LUIS", true, "select count(*) from cliente where cod_cli=124"},
        {"clientes.dat", customer.chopped(4) + "750", "00125" + QString(275, u' ') + "0", true,
         "select count(*) from cliente where cod_cli=125"},
        {"clientes.dat", customer.chopped(4) + "750", "00126" + QString(275, u' ') + "75", false,
         "select count(*) from cliente where cod_cli=126"},
        {"clientes.dat", customer + "\r\n" + customer.chopped(4) + "750", "00127" + QString(275, u' ') + "50",
         false, "select count(*) from cliente where cod_cli=127"},
        {"clientes.dat", customer.chopped(4) + "0", "00128" + QString(275, u' ') + "75", false,
         "select count(*) from cliente where cod_cli=128"},
        {"fampos.dat", "", "0112", false, "select count(*) from fam_code"},
        {"fampos.dat", family, "01121QUE", false, "select count(*) from fam_code where codi_fam=121"},
        {"fampos.dat", family + "pan.png", "01122" + leftField(u"QUESO", 35), true,
         "select count(*) from fam_code where codi_fam=122"},
        {"venpos.dat", "", "01012", false, "select count(*) from vendedor"},
        {"venpos.dat", seller, seller.left(37), false, "select count(*) from vendedor where tec_vend<>3"},
    };
    for (const auto& file : cases) {
        SCOPED_TRACE(file.last.toStdString());
        // No line end is written after the last line; that is what makes it look cut.
        replaceText(path(file.file), file.before.isEmpty() ? file.last : file.before + "\r\n" + file.last);
        const ResultadoImport result = Importar_Background(file.file);
        EXPECT_EQ(result.Exito, file.taken ? ImportHecha : ImportDatosErroneos);
        EXPECT_EQ(rows(file.query), file.taken ? "1" : "0");
    }
}

// Of the last line nothing counts or all, wherever a transfer broke off.
TEST_F(FixedFormats, NoCutSetsAWrongPriceOrRemovesAnything) {
    // The shop has no tipotara of its own, and without it taras.dat fails as a whole, as
    // TaresNeedTheirTable shows.
    shop.execute("create table tipotara(tipo LONG, valor LONG, tran_el TEXT)");
    replaceTextLines(path("olmerashop.txt"), {"7", "1"});
    const QString articles = "select codigo,euros,codi_pes,tipo_iva,prc100g,borrado from articulo",
                  customer = leftField(u"ANA", 275);
    // before is imported whole, after first in ever shorter pieces and then whole. Where fields is
    // empty, the file needs no description of its columns. The third case opens with a 999999
    // line, which announces a complete list, so a cut could remove articles there as well as
    // misprice them.
    const struct {
        QString file, fields;
        QStringList before, after;
        QString query;
    } cases[] = {
        {"art.dat",
         "COD:1 MOS:1 PRC:6 WGH:1 IVA:1 TXT0:5",
         {"1|1|275|W|2|PAN", "2|1|300|W|1|SAL"},
         {"1|1|285|W|2|PAN", "2|1|310|W|1|SAL"},
         articles},
        {"art.dat",
         "COD:1 TXT0:5 PRC:6 PRC100:1",
         {"1|PAN|000275|0", "2|SAL|000300|1"},
         {"1|PANES|000285|0", "2|SALES|000310|1"},
         articles},
        {"art.dat",
         "COD:6 MOS:3 PRC:6 TXT0:5",
         {"1|1|000275|PAN  ", "2|1|000300|SAL  "},
         {"999999|999|000000|     ", "1|1|000285|PAN  ", "3|1|000310|AJO  "},
         articles},
        {"adicional.dat",
         "COD:1 PRC:6 TXT0:5",
         {"1|275|PAN", "2|300|SAL"},
         {"1|285|PAN", "2|310|SAL"},
         articles},
        {"tramos.dat",
         "COD:1 TRM1:5 PRC1:6",
         {"1|01500|000275", "2|01500|000250"},
         {"1|02500|000285", "2|02500|000260"},
         "select codigo,tramo1,euros1 from tramos"},
        {"clientes.dat",
         "",
         {"00001" + customer + "0750", "00002" + customer + "0500"},
         {"00001" + customer + "0850", "00002" + customer + "0600"},
         "select cod_cli,discount from cliente"},
        {"taras.dat", "", {"011500", "021600"}, {"011700", "021800"}, "select tipo,valor from tipotara"},
        {"fart.sec",
         "",
         {"\"200001@xx05@c@0@PAN@N@2.75@", "\"200002@xx05@c@0@SAL@N@3.00@"},
         {"\"200001@xx05@c@0@PAN@N@2.85@", "\"200003@xx05@c@0@AJO@N@3.10@"},
         articles},
    };
    import(basicFields, {"1|1|1|100|PAN", "2|2|1|100|SAL"});
    for (const auto& one : cases) {
        SCOPED_TRACE(one.file.toStdString() + ' ' + one.fields.toStdString());
        // fart.sec is looked for in the folder that olmera.txt names and is converted by the
        // columns of fart.dat, so both must be there before its first import.
        if (one.file == u"fart.sec") {
            replaceTextLines(path("olmera.txt"), {path(""), "ESP"});
            writeImportFile("fart.dat", "MOS:2 PLU:4 COD:6 FAM:2 TXT0:25 PRC:7 WGH:1", {});
        }
        const auto taken = [&](const QStringList& lines, int lacking) {
            one.fields.isEmpty() ? replaceTextLines(path(one.file), lines)
                                 : writeImportFile(one.file, one.fields, lines);
            // The line end takes two characters, so lacking = 3 takes the first one off the last
            // line itself. For 021800 the loop below runs from 3 to 7 and leaves five characters
            // down to one.
            replaceText(path(one.file), readText(path(one.file)).chopped(lacking));
            Importar_Background(one.file);
            return rows(one.query).split(" / ");
        };
        // known gets the rows of the old state here and those of the new one after the loop. A row
        // seen after a cut must be among them: a price of 310 cut to 31 would give one that is in
        // neither.
        QStringList known = taken(one.before, 0), seen;
        // This has to be read after the first import and before the cuts, since it is the state to
        // which no cut may add a deletion.
        const QString removed = "select codigo from articulo where borrado<>0", gone = rows(removed);
        // More than the end of the line, less than the line.
        for (int lacking = 3; lacking < std::min<qsizetype>(20, one.after.last().size() + 2); ++lacking) {
            seen += taken(one.after, lacking);
            EXPECT_EQ(rows(removed), gone) << lacking;
        }
        known += taken(one.after, 0);
        for (const QString& row : std::as_const(seen)) EXPECT_TRUE(known.contains(row)) << row.toStdString();
    }
}

TEST_F(FixedFormats, ALineInUtf8IsRefusedUnlessItsFileSaysSo) {
    // IÑAKI is filled up to 30 characters, which are 31 bytes in UTF-8. Key 12 is found only if
    // the columns are counted after decoding.
    const struct {
        const char* file;
        QString line;
        const char* query;
    } cases[] = {
        {"clientes.dat", "00007" + leftField(u"PEÑA Łódź", 275) + "0750", "select count(*) from cliente"},
        {"fampos.dat", "01012PANADERÍA", "select count(*) from fam_code where txt_fam='PANADERÍA'"},
        {"venpos.dat", "010007" + leftField(u"IÑAKI", 30) + "12",
         "select count(*) from vendedor where nombre='IÑAKI' and tec_vend=12"},
    };
    for (const auto& file : cases) {
        SCOPED_TRACE(file.file);
        // The unmarked file has to come first: it expects no row, and the marked one then adds the
        // row that is counted.
        for (const bool marked : {false, true}) {
            replaceFile(path(file.file),
                        (marked ? utf8Mark.toByteArray() : "") + file.line.toUtf8() + "\r\n");
            EXPECT_EQ(Importar_Background(file.file).Rechazadas, marked ? 0 : 1);
            EXPECT_EQ(rows(file.query), marked ? "1" : "0");
        }
        EXPECT_TRUE(trace().contains(file.file + u", línea 1: la línea está en UTF-8"_qs));
    }
    // É and ® are the bytes C9 AE in Windows-1252, a pair that is valid UTF-8 as well. Valid UTF-8
    // alone must therefore not be enough to refuse a line.
    take("clientes.dat", {"00008NESCAFÉ®"});  // whose last two bytes are a letter there, too
    EXPECT_EQ(rows("select nom_cli from cliente where cod_cli=8"), "NESCAFÉ®");
}

TEST_F(FixedFormats, TaresNeedTheirTable) {
    // Two digits give the type and up to four the value: 051500 and 051600 both concern type 5 and
    // the later one holds, 0820 gives 8 and 20. 0612000 has a digit too many, and 00250, 07 and
    // 0x12 leave no row either.
    const QStringList lines{"051500", "00250", "0612000", "07", "0x12", "051600", "0820"};
    options.MuestraMensajes = true;
    EXPECT_EQ(take("taras.dat", lines), ImportFallida);
    // ASSERT ends the test here if there is no message, because the next line would read beyond
    // the end of the list.
    ASSERT_EQ(person.messages.size(), 1);
    EXPECT_EQ(person.messages[0].text, "Fallo en la lectura del archivo taras.dat");
    shop.execute("create table tipotara(tipo LONG, valor LONG, tran_el TEXT)");
    EXPECT_EQ(take("taras.dat", lines), ImportHecha);
    EXPECT_EQ(rows("select * from tipotara"), "5|1600|  / 8|20| ");
    // Unusable tares go into the trace but aren't counted as refused, unlike the bad discounts in
    // Customers.
    EXPECT_EQ(Importar_Background("taras.dat").Rechazadas, 0);
    EXPECT_TRUE(trace().contains("taras.dat, línea 3: tara no válida: 0612000"));
}

TEST_F(FixedFormats, Families) {
    mark("pan.png");
    const auto with = [](const QString& start, const QString& picture) -> QString {
        return leftField(start, 40) + picture;
    };
    take("fampos.dat", {with("01012PAN", path("pan.png")), with("02013QUESO", path("pan.png"))});
    // Two characters give the counter, three the code, 35 the name, and the picture follows. NO
    // IMAGE leaves the picture of 12 alone, while no.png, which doesn't exist, clears that of 13.
    // The heading is skipped, and -1 is refused as a counter.
    EXPECT_EQ(take("fampos.dat", {"MOSFAMILIA", with("01012PANES", "NO IMAGE"), with("02013QUESO", "no.png"),
                                  "-1015", "0014"}),
              ImportHecha);
    EXPECT_EQ(rows("select secc_maqui,codi_fam,txt_fam,imagen<>'' from fam_code"),
              "11|12|PANES|1 / 12|13|QUESO|0 / 0|14| |0");
    EXPECT_TRUE(trace().contains("fampos.dat, línea 4: campo codi_ident"));

    shop.execute("update fam_code set visible=-1,dpt3=-1,[index]=9 where codi_fam=12");
    // Both lines concern family 12 and the last one holds, so its blank counter is stored as 0.
    // The settings made above and the picture, which the lines don't give, stay.
    take("fampos.dat", {"02012BOLLOS", "  012TARTAS"});
    EXPECT_EQ(
        rows("select codi_ident,txt_fam,visible,dpt3,[index],imagen<>'' from fam_code where codi_fam=12"),
        "0|TARTAS|-1|-1|9|1");

    shop.execute("delete from fam_code");
    shop.execute("insert into fam_code(codi_ident,codi_fam,txt_fam) values(0,7,'FAM. 7'),(2,8,'QUESO')");
    take("fampos.dat", {"01007PAN", "01008QUESOS"});
    EXPECT_EQ(rows("select [index] from fam_code where codi_fam=7"), "0");  // no longer as the shop added it
    EXPECT_EQ(rows("select codi_ident,secc_maqui,codi_fam,txt_fam from fam_code"),
              "1|11|7|PAN / 1|11|8|QUESOS");
    // A new name also has to take the family off this posicion; the query below finds no row if
    // 1525 is kept.
    shop.execute("update fam_code set posicion=1525 where codi_fam=7");
    take("fampos.dat", {"01007BOLLOS"});
    EXPECT_EQ(rows("select txt_fam from fam_code where codi_fam=7 and ifnull(posicion,0)<>1525"), "BOLLOS");
    // With its counters deleted the shop gets the same result as without a file, although one has
    // just been written.
    shop.execute("update seccion set borrado=-1");
    EXPECT_EQ(take("fampos.dat", {"01012PAN"}), ImportSinFichero);
}

TEST_F(FixedFormats, Sellers) {
    // The deleted seller 7 must not be revived: the live row gets department 1 and not the 5 from
    // here.
    shop.execute("insert into vendedor(ident_vend,borrado,dpto,tran_vend) values(7,-1,5,'*')");
    EXPECT_EQ(take("venpos.dat", {"010007" + leftField(u"ANA", 30) + "03", "020008LUIS"}), ImportHecha);
    EXPECT_EQ(rows("select codi_vend,secc_maqui,nombre,tec_vend,tran_vend,dpto,visible from vendedor"
                   " where borrado=0"),
              "7|11|ANA|3|-|1|-1 / 8|12|LUIS|1|-|2|-1");
    const QString sellers = "select nombre,tec_vend,imagen from vendedor where borrado=0";
    shop.execute("update vendedor set tec_vend=5,imagen='a.png'");
    // LUISA is filled up to 32 characters, so blanks cover the key column. They keep the stored
    // key just as a line does that ends before it.
    take("venpos.dat", {"010007", "020008" + leftField(u"LUISA", 32)});
    EXPECT_EQ(rows(sellers), "ANA|5|a.png / LUISA|5|a.png") << "what isn't given stays";
    // Key 00 keeps the stored one too, but a picture that doesn't exist clears imagen.
    take("venpos.dat", {"010007" + leftField(u"ANA", 30) + "00no.png"});
    EXPECT_EQ(rows(sellers), "ANA|5| / LUISA|5|a.png");
    // New sellers without a key get the lowest free ones. ANA has 5 on this counter, so 1, 2 and 3
    // are given out, and 00 counts as no key.
    take("venpos.dat", {"010009EVA", "010010" + leftField(u"IVAN", 30) + "00", "010011SARA"});
    EXPECT_EQ(rows("select tec_vend from vendedor where ident_vend>8"), "1 / 2 / 3");
}

TEST_F(FixedFormats, ANewSellerGetsADepartmentThatHerCounterSells) {
    // Only departments 1 and 3 exist, and counter 2 sells an article of department 1. EVA
    // therefore gets 1, neither the number of her counter nor the 3 that it doesn't sell.
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt3) values(1,-1,0),(2,0,-1)");
    shop.execute("insert into articulo(codigo,codi_fam,codi_ident,secc_maqui,borrado) values(5,1,2,12,0)");
    take("venpos.dat", {"010007ANA", "020008EVA"});
    EXPECT_EQ(rows("select dpto from vendedor"), "1 / 1");
}

TEST_F(FixedFormats, SellersMayComeBeforeTheArticles) {
    take("venpos.dat", {"010007ANA", "020008EVA"});
    // The first import had no articles to go by. Now counter 12 sells family 3, so the same line
    // moves EVA to department 3.
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2,dpt3) values(1,-1,0,0),(2,0,-1,0),(3,0,0,-1)");
    shop.execute("insert into articulo(codigo,codi_fam,secc_maqui) values(1,1,11),(2,2,11),(3,3,12)");
    take("venpos.dat", {"010007ANA", "020008EVA"});
    EXPECT_EQ(rows("select dpto from vendedor"), "1 / 3");
    shop.execute("update articulo set borrado=-1 where codigo=3");  // off season
    // Counter 12 is left with an article of department 1, yet EVA stays in 3: with her counter
    // unchanged she isn't moved out of a department that still exists.
    shop.execute("insert into articulo(codigo,codi_fam,secc_maqui) values(4,1,12)");
    take("venpos.dat", {"010007ANA", "020008EVA"});
    EXPECT_EQ(rows("select dpto from vendedor"), "1 / 3");
}

TEST_F(FixedFormats, ASellersDepartmentFollowsTheCounterOrIsTold) {
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    // stored holds codi_ident, secc_maqui, dpto and fecha, and told is the number of refused
    // lines. With counter 01, 1,11,2 keeps department 2 because the counter is the same, while
    // 1,11,3 goes to 1 because no family belongs to department 3.
    const struct {
        const char *stored, *counter, *department;
        int told = 0;
    } cases[] = {
        {"1,11,1,'2030-01-01'", "01", "1"},
        {"1,11,1,'2030-01-01'", "02", "2"},
        {"1,11,1,'2030-01-01'", "03", "1", 1},  // which the shop doesn't have
        {"1,11,2,'2030-01-01'", "01", "2"},
        {"1,11,3,'2030-01-01'", "01", "1"},
        {"1,11,2,'2030-01-01'", "02", "2"},
        {"1,11,3,'2030-01-01'", "02", "2"},
        {"1,0,0,null", "02", "2"},          // without a key on the scale that was taken over
        {"2,0,2,'2030-01-01'", "01", "2"},  // chosen in the editor
        {"2,12,2,null", "01", "2"},         // taken over from a scale
        {"1,11,1,null", "02", "2"},
    };
    for (const auto& seller : cases) {
        SCOPED_TRACE(std::string(seller.stored) + " to " + seller.counter);
        shop.execute("delete from vendedor");
        shop.execute(
            u"insert into vendedor(ident_vend,borrado,codi_ident,secc_maqui,dpto,fecha) values(7,0,%1)"_qs
                .arg(QLatin1String(seller.stored)));
        replaceTextLines(path("venpos.dat"), {seller.counter + u"0007ANA"_qs});
        // The second round finds the seller as he was read and saved again without a change. That
        // must neither move him nor alter the number of refusals.
        for (int night = 0; night < 2; ++night) {
            EXPECT_EQ(Importar_Background("venpos.dat").Rechazadas, seller.told);
            EXPECT_EQ(rows("select dpto from vendedor"), seller.department);
            const VendedorLeido corrected = *LeerVendedor(7);
            GuardarVendedor(corrected, "");
        }
    }
    EXPECT_TRUE(trace().contains("no existe el mostrador 3"));
}

TEST_F(FixedFormats, TwoWhoWereTakenOverExchangeTheirCounters) {
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    shop.execute("insert into vendedor(ident_vend,codi_ident,secc_maqui,dpto) values(7,2,12,2),(8,1,11,1)");
    // The file names two counters, so its 01 is believed. In AnOfficeMovesBackWhomItHasMoved a
    // first file with nothing but 01 leaves such a seller where he is.
    take("venpos.dat", {"010007ANA", "020008LUIS"});
    EXPECT_EQ(rows("select ident_vend,dpto from vendedor"), "7|1 / 8|2");
    // Bags are sold by both departments, and one piece of meat lies on the fruit counter.
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(3,-1,-1)");
    // By the flags of their families, counter 11 has four articles for department 1 and one for 2,
    // counter 12 two for 1 and three for 2. The departments expected below are those with more
    // articles.
    shop.execute(
        "insert into articulo(codigo,codi_fam,secc_maqui) values"
        "(1,1,11),(2,1,11),(3,1,11),(4,1,12),(5,2,12),(6,2,12),(7,3,11),(8,3,12)");
    take("venpos.dat", {"020007ANA", "010008LUIS"});
    EXPECT_EQ(rows("select ident_vend,dpto from vendedor"), "7|2 / 8|1");
}

TEST_F(FixedFormats, AnOfficeMovesBackWhomItHasMoved) {
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    shop.execute("insert into articulo(codigo,codi_fam,secc_maqui) values(1,1,11),(2,2,12)");
    shop.execute("insert into vendedor(ident_vend,codi_ident,secc_maqui,dpto) values(7,2,12,2)");
    // The second value is dpto and secc_maqui. The second file changes neither, yet it makes the
    // difference: after it a 01 is believed, and the line that had no effect at first moves the
    // seller.
    const std::pair<const char*, const char*> files[] = {
        {"010007ANA", "2|12"},  // it may write the first one for everybody
        {"020007ANA", "2|12"},
        {"010007ANA", "1|11"},
    };
    for (const auto& [line, place] : files)
        for (int night = 0; night < 2; ++night) {
            take("venpos.dat", {line});
            EXPECT_EQ(rows("select dpto,secc_maqui from vendedor"), place);
        }
}

TEST_F(FixedFormats, TheSellersOfASingleCounterMayHaveTheNumbersOfItsDepartments) {
    shop.execute("delete from seccion where codi_ident=2");
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    shop.execute("insert into articulo(codigo,codi_fam,codi_ident,secc_maqui,borrado) values(5,1,1,11,0)");
    // With one counter left, the leading digits can be departments: 02 puts LUIS into 2. The
    // second file has 01 for both and leaves him there, as takenOver has reset him to a seller
    // from a scale. The third has both numbers again and exchanges the two.
    const struct {
        QStringList lines;
        const char* departments;
        bool takenOver = false;  // from a scale before
    } files[] = {
        {{"010007" + leftField(u"ANA", 30) + "01", "020008" + leftField(u"LUIS", 30) + "02"}, "7|1 / 8|2"},
        {{"010007ANA", "010008LUIS"}, "7|1 / 8|2", true},
        {{"020007ANA", "010008LUIS"}, "7|2 / 8|1"},
        {{"010007ANA"}, "7|1 / 8|1"},  // only what has changed
    };
    for (const auto& file : files) {
        if (file.takenOver) shop.execute("update vendedor set secc_maqui=11,fecha=null");
        replaceTextLines(path("venpos.dat"), file.lines);
        for (int night = 0; night < 2; ++night) {
            EXPECT_EQ(Importar_Background("venpos.dat").Rechazadas, 0);
            EXPECT_EQ(rows("select ident_vend,dpto from vendedor"), file.departments);
        }
    }
    replaceTextLines(path("venpos.dat"), {"030009EVA"});
    EXPECT_EQ(Importar_Background("venpos.dat").Rechazadas, 1) << "nobody could sell with that";
}

TEST_F(FixedFormats, ADepartmentThatGetsTheNumberOfTheOnlyCounterTakesNobody) {
    shop.execute("delete from seccion where codi_ident=2");
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,0,0),(2,0,-1)");
    shop.execute("insert into articulo(codigo,codi_fam,secc_maqui) values(1,1,11),(2,2,11)");
    // Department 1 comes into being after the first night. On the second the lone 01 still stands
    // for the only counter and ANA stays in 2; the later file with 01 and 02 is read as
    // departments.
    for (int night = 0; night < 2; ++night) {
        take("venpos.dat", {"010007ANA"});
        EXPECT_EQ(rows("select dpto from vendedor"), "2");
        shop.execute("update fam_code set dpt1=-1 where codi_fam=1");
    }
    take("venpos.dat", {"010007ANA", "020008LUIS"});
    EXPECT_EQ(rows("select dpto from vendedor"), "1 / 2") << "these are no numbers of counters";
}

TEST_F(FixedFormats, ANewSellerWithoutACounterGetsTheFirstOne) {
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    // 00 and blanks both send a new seller to the first counter. In the second file the blanks
    // leave seller 9 on counter 2.
    take("venpos.dat", {"000007ANA", "  0008EVA", "020009LUIS"});
    const QString places = "select ident_vend,codi_ident,secc_maqui,dpto from vendedor";
    EXPECT_EQ(rows(places), "7|1|11|1 / 8|1|11|1 / 9|2|12|2");
    take("venpos.dat", {"020007ANA", "  0009LUIS"});
    EXPECT_EQ(rows(places), "7|2|12|2 / 8|1|11|1 / 9|2|12|2") << "what isn't given stays";
}

TEST_F(FixedFormats, AHeadingIsNoFurtherCounter) {
    shop.execute("insert into fam_code(codi_fam,dpt1,dpt2) values(1,-1,0),(2,0,-1)");
    shop.execute("insert into vendedor(ident_vend,codi_ident,secc_maqui,dpto) values(7,2,0,2)");
    // If the heading counted as another counter beside 01, the 01 would be believed and ANA moved
    // to department 1.
    take("venpos.dat", {"MOSTRADOR", "010007ANA"});
    EXPECT_EQ(rows("select dpto from vendedor"), "2");
}

TEST_F(FixedFormats, TwoSellersMayExchangeTheirKeysButNotShareOne) {
    const auto refusedOf = [&](const QStringList& sellers) {
        replaceTextLines(path("venpos.dat"), sellers);
        return Importar_Background("venpos.dat", options).Rechazadas;
    };
    const auto onKey = [](int seller, int key) -> QString {
        return "01" + digits(seller, 4) + leftField(u"ANA", 30) + digits(key, 2);
    };
    EXPECT_EQ(refusedOf({onKey(7, 3), onKey(8, 4)}), 0);
    // Once the first line is read, 7 has the key 4 that 8 still holds. Keys can therefore be
    // compared only when the whole file has been taken.
    EXPECT_EQ(refusedOf({onKey(7, 4), onKey(8, 3)}), 0);
    EXPECT_EQ(refusedOf({onKey(7, 3)}), 1);
    EXPECT_TRUE(trace().contains("la tecla 3 del departamento 1 es de varios vendedores: 7, 8"));
    shop.execute("update vendedor set tran_vend='*'");
    EXPECT_EQ(refusedOf({onKey(7, 3)}), 1) << "each night, until somebody corrects it";
    shop.execute("update vendedor set secc_maqui=12 where ident_vend=8");
    EXPECT_EQ(refusedOf({onKey(7, 3)}), 0) << "he stands on another counter";
}

TEST_F(FixedFormats, BeefRecords) {
    // A record has 161 characters, the last 18 of them three dates as day, month and year. Cutting
    // it to 155 below takes away just the last date, and that is enough to refuse it.
    const auto record = [](QChar sex) -> QString {
        return "007" + leftField(u"ES01", 20) + "001002003004005" + QString(40, u'r') + "0000100002" +
               QString(45, u't') + "024" + sex + "350,25" + "310299" + "010130" + "010129";
    };
    EXPECT_EQ(take("fichas.dat", {record(u'1'), record(u' ')}), ImportHecha);
    // Day 31 of February 1999 runs over into 3 March instead of being refused. Of the two-digit
    // years 99 becomes 1999, but 30 becomes 2030. Both records have code 7, so they end up in one
    // row.
    EXPECT_EQ(rows("select codigo,codproduccion,sexo,peso,date(fecha_sac),date(fecha_nac),date(fecha_des) "
                   "from fichavacuno"),
              "7|5|0|350.25|1999-03-03|2030-01-01|2029-01-01");
    EXPECT_TRUE(trace().endsWith("-->2.1\r\n"));
    take("fichas.dat", {record(u'M'), record(u'2').left(155)});
    EXPECT_EQ(Importar_Background("fichas.dat").Rechazadas, 2);
    EXPECT_EQ(rows("select sexo from fichavacuno"), "0");

    // One that the scales have, from an older file; then a deleted one.
    const QString marks = "select codigo,modificado,borrado from fichavacuno";
    // The stored 007 has to be recognised as the file's 7 and is rewritten that way. A deleted
    // record isn't revived; a second row is added beside it.
    shop.execute("update fichavacuno set codigo='007',modificado=0");
    take("fichas.dat", {record(u'1')});
    EXPECT_EQ(rows(marks), "7|-1|0");
    shop.execute("update fichavacuno set borrado=-1");
    take("fichas.dat", {record(u'1')});
    EXPECT_EQ(rows(marks), "7|-1|-1 / 7|-1|0");
}

TEST_F(FixedFormats, PriceBands) {
    import(basicFields, {"1|1|1|300|PAN"});
    allSent();
    shop.execute("insert into tramos(codigo,borrado) values(1,-1)");
    // TRM1 counts in thousandths and PRC1 in hundredths: 001500 gives 1.5 and 000275 gives 2.75.
    // PRC2 comes without a TRM2, so its 100 is dropped and the second band stays 0.
    const QString fields = "COD:3 WGH:1 TRM1:6 PRC1:6 PRC2:6";
    // Only the line for article 2 counts as refused; the blank one and the one with x are passed
    // over.
    EXPECT_EQ(
        import(fields, {"1|0|001500|000275|100", "2|0|1|1|1", "   ", "x|0|1|1|1"}, "tramos.dat").Rechazadas,
        1);
    EXPECT_EQ(rows("select codigo,tramo1,euros1,precio1,tramo2,euros2,precio2,borrado from tramos"),
              "1|1.5|2.75|1|0|0|0|0");
    EXPECT_EQ(rows("select usatramos,codi_pes,tran_plu from articulo"), "-1|W|");
    EXPECT_TRUE(trace().contains("tramos.dat, línea 2: no existe el artículo 2"));
    // 00030 is a digit short of the six that PRC1 has and is refused rather than stored as 0.30.
    // WGH isn't filled in, so codi_pes keeps its W.
    EXPECT_EQ(import("COD:3 PRC1:6 WGH:1", {"1|00030", "1|000300"}, "tramos.dat").Rechazadas, 1);
    EXPECT_EQ(rows("select codi_pes,euros1 from articulo join tramos using(codigo)"), "W|3");
    // A description that can't be used fails the import as a whole, instead of adding to the
    // refused lines.
    replaceText(path("etc/tramos.dat.fia"), "0\r\n\"COD\",1\r\n");
    EXPECT_EQ(Importar_Background("tramos.dat").Exito, ImportFallida);
}

TEST_F(FixedFormats, TheChainsFileTakesThePlaceOfAnyOther) {
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(21,21)");
    import(basicFields, {"1|1|1|300|PAN", "210125|2|1|400|CARO"});
    makeFolder(path("cadena"));
    replaceTextLines(path("olmera.txt"), {path("cadena"), "ESP"});
    // The second value is the 3 that the name 03fart.sec begins with.
    replaceTextLines(path("olmerashop.txt"), {"7", "3"});
    // art.dat exists from the import above, but once olmera.txt names a folder it is no substitute
    // for the chain's file.
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportSinFichero);
    replaceTextLines(
        path("cadena/03fart.sec"),
        {"\"210123@xx05@c@0@PAN@N@1.5@", "\"110123@xx05@c@0@NO@N@1@", "\"210124@xx05@c@456@@jamón %@S@2@",
         "\"210125@xx05@c@0@CARO@N@100000@", "\"210126@xx05@c@", "\"210127@xx05@c@0@COMA@N@1,5@"});
    // Without a description of fart.dat the chain's lines can't be converted, and the articles
    // stay as they are.
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportSinFormato);
    EXPECT_EQ(rows("select codigo from articulo where borrado=0"), "1 / 210125");

    // fart.dat gets a description but no lines here; the import itself fills it from 03fart.sec.
    const ResultadoImport result = import("MOS:2 PLU:4 COD:6 FAM:2 TXT0:25 PRC:7 WGH:1", {}, "fart.dat");
    // Refused are the 100000 of CARO, which takes eight digits in hundredths where PRC has seven,
    // the line that ends early and the price with a comma. The 110123 line is passed over
    // uncounted. CARO keeps its old price, as a refused line must not remove its article, while
    // article 1, which the list lacks, goes.
    EXPECT_EQ(result.Rechazadas, 3);
    // By the columns this is 21, 0123, 210123, 05, PAN filled up to 25 characters, 0000150 for
    // 1.5, and U for the N of the chain's line.
    EXPECT_EQ(readTextLines(path("fart.dat")).first(), "21012321012305PAN" + QString(22, u' ') + "0000150U");
    EXPECT_EQ(rows("select codigo,trim(des_plu1),euros,codi_pes from articulo where borrado=0"),
              "210125|CARO|4|U / 210123|PAN|1.5|U / 456|ÑJAMON|2|W");
    EXPECT_FALSE(Importar_Background("art.dat").Tomado("art.dat"));

    // Cut off, it only changes prices.
    replaceText(path("cadena/03fart.sec"), "\"210123@xx05@c@0@PAN@N@1.75@\r\n\"210124@xx05@c@456@@jam");
    EXPECT_EQ(Importar_Background("art.dat").Rechazadas, 2);
    EXPECT_EQ(rows("select codigo,euros from articulo where borrado=0"), "210125|4 / 210123|1.75 / 456|2");

    const QString whole = "\"210123@xx05@c@0@PAN@N@1.85@\r\n\"210124@xx05@c@456@@jamón %@S@2@";
    // Without the closing @ the new price of 210123 still counts, but the list isn't complete and
    // 210125 stays. With it nothing is refused and 210125 is removed; a line end isn't needed.
    for (const int lacking : {1, 0}) {
        replaceText(path("cadena/03fart.sec"), whole.chopped(lacking));
        EXPECT_EQ(Importar_Background("art.dat").Rechazadas, 2 * lacking);
        EXPECT_EQ(rows("select codigo,euros from articulo where borrado=0"),
                  lacking ? "210125|4 / 210123|1.85 / 456|2" : "210123|1.85 / 456|2");
    }

    // An empty file must not pass for a complete list without articles, or the two that are left
    // would be removed.
    replaceText(path("cadena/03fart.sec"), {});
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportDatosErroneos);
    EXPECT_EQ(rows("select count(*) from articulo where borrado=0"), "2");
}

TEST_F(FixedFormats, TheCountersFilesAreMerged) {
    for (const QString folder : {"a", "b"}) makeFolder(path(folder));
    replaceTextLines(path("a/plrm.asc"), {"1"});
    replaceText(path("b/plrm.asc"), "2\r\n\x1A");
    // Each line gives a counter and its folder, and the parts are joined in this order, so 2 comes
    // before 1. Folder c doesn't exist, which holds up nothing. The 9 in the shop's own plrm.asc
    // isn't imported, as the merged lines take its place.
    replaceTextLines(path("plrm.txt"), {"02" + path("b\\"), "03" + path("c\\"), "01" + path("a\\")});
    import("COD:1", {"9"}, "plrm.asc");
    EXPECT_EQ(rows("select codigo from articulo"), "2 / 1");

    replaceText(path("b/plrm.asc"), "2 ");  // cut off; with a line end it would be a deletion
    replaceTextLines(path("a/plrm.asc"), {"1 300PAN"});
    EXPECT_EQ(import("COD:2 PRC:3 TXT0:3", {"9"}, "plrm.asc").Exito, ImportDatosErroneos);
    EXPECT_EQ(rows("select codigo,euros,borrado from articulo"), "2|0|0 / 1|3|0");

    // Six characters give the code, three the counter and three the price, so the first case sets
    // article 2 to 4.00. 999999999 announces a complete list. In the sixth case both parts have it
    // and are whole, so 2 and 3 are removed; a cut price, an empty part or the unreadable x4
    // removes nothing.
    const struct {
        const char *b, *a;
        ExitoImport status;
        const char* stored;
    } cases[] = {
        {"999999999\r\n     2  1400", "     1  1500\r\n", ImportHecha, "1|5 / 2|4"},
        {"     2  1450\n     3  1300\x1A", "     4  1350", ImportHecha, "1|5 / 2|4.5 / 3|3 / 4|3.5"},
        {"     1  1550\r\n     2  14", "     3  1333", ImportDatosErroneos, "1|5.5 / 2|4.5 / 3|3.33 / 4|3.5"},
        {"999999999\r\n     1  1600\r\n", "     3  1", ImportDatosErroneos, "1|6 / 2|4.5 / 3|3.33 / 4|3.5"},
        {"999999999\r\n     1  1650\r\n", "", ImportHecha, "1|6.5 / 2|4.5 / 3|3.33 / 4|3.5"},
        {"999999999\n     1  1600\n", "999999999\n     4  1400\n", ImportHecha, "1|6 / 4|4"},
        {"999999999\n    x4  1450\n", "999999999\n     1  1600\n", ImportHecha, "1|6 / 4|4"},
    };
    for (const auto& parts : cases) {
        SCOPED_TRACE(parts.stored);
        // A part may lack its last line end and must not run into the next one: in the first case
        // article 2 ends b, article 1 begins a, and both get their prices.
        replaceText(path("b/plrm.asc"), parts.b);
        replaceText(path("a/plrm.asc"), parts.a);
        EXPECT_EQ(import("COD:6 MOS:3 PRC:3", {"9"}, "plrm.asc").Exito, parts.status);
        EXPECT_EQ(rows("select codigo,euros from articulo where borrado=0 order by codigo"), parts.stored);
    }

    // One that its writer is just replacing isn't there for a moment.
    removeFile(path("b/plrm.asc"));
    // The timer fires only if events are processed during the import. Article 4 is in neither
    // part, yet it must stay although a announces a complete list.
    QTimer::singleShot(500, [&] { replaceText(path("b/plrm.asc"), "     1  1700\r\n"); });
    EXPECT_EQ(import("COD:6 MOS:3 PRC:3", {"9"}, "plrm.asc").Rechazadas, 1);
    EXPECT_EQ(rows("select codigo,euros from articulo where borrado=0 order by codigo"), "1|6 / 4|4");
}

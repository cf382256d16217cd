/*
 * Calls the import inside the test process and checks how a run ends for good, faulty, cut-off and
 * missing input. Most tests write a layout and a data file, run Importar_Background or a whole
 * list through RealizarImportacion, and then compare the result with the log, the trace and the
 * stored rows. The recurring rule is that a bad field costs its own line, while a bad layout or a
 * cut-off end costs the file. The shop and the global settings are shared with the code under
 * test.
 */
#include "interchange/host/lista.h"
#include "tests/importcontrol/importshop.h"
#include "tests/support/otherprogram.h"
#include "tests/support/script.h"

class ImportRuns : public ImportShop {
  protected:
    QString articles() const { return rows("select count(*) from articulo"); }
};

TEST_F(ImportRuns, ABadFieldRefusesItsOwnLine) {
    const QStringList lines{"CODIGO|PLU|MO",  "1|1|1|100|UNO", "2|2|x|100|DOS", "  ",
                            "3|3|1|100|TRES", "TOTAL|3"};
    const ResultadoImport result = import(basicFields, lines);
    EXPECT_EQ(result.Exito, ImportHecha);
    EXPECT_EQ(result.Rechazadas, 3);
    EXPECT_EQ(outcomes(), "22 1 22 1 22");
    EXPECT_EQ(rows("select codigo from articulo"), "1 / 3");
    EXPECT_TRUE(trace().contains("art.dat, línea 3: campo MOS: \"x \" no es un número"));
    import("COD:1 BAJA:1 MOS:1", {"1|B| ", "x|B|1", "3|B|1"});
    // The first deletion has a blank counter and leaves article 1 alone, the second has no number
    // as its code, and the third takes article 3 away.
    EXPECT_EQ(rows("select codigo from articulo where borrado=0"), "1") << "whose counter is known";
    EXPECT_EQ(import("COD:1 MOS:1 PRC:3 TXT0:1", {"1|7|200|A", "4|7|100|B"}).Rechazadas, 1);
    // Counter 7 is not in the shop. Article 1 exists, so its line counts as refused and it stays
    // on counter 1, yet the price 200 is taken as 2. Article 4 is new and is stored under 7.
    EXPECT_EQ(rows("select codigo,codi_ident,euros from articulo where borrado=0"), "1|1|2 / 4|7|1");
    EXPECT_TRUE(trace().contains("art.dat, línea 1: no existe el mostrador 7"));
}

TEST_F(ImportRuns, WhatCannotBeReadIsToldAndChangesNothing) {
    const QByteArray good = "0\n\"COD\",\"\",1,3,0\n";
    // A null array means that the file is not written at all, which is how the first two cases get
    // their missing layout and missing data. The length 5 in c.dat is needed because the text
    // would otherwise end at its first zero byte.
    const struct {
        const char* name;
        QByteArray layout, data;
        ExitoImport status;
        const char* told;
    } cases[] = {
        {"a.dat", {}, "1", ImportSinFormato, "Salida por NoExiste1."},
        {"b.dat", good, {}, ImportSinFichero, "Salida por NoExiste2."},
        {"c.dat", good, QByteArray("1\n2\0\0", 5), ImportDatosErroneos, "c.dat: no es un fichero de texto"},
        {"d.dat", good + "\"XYZ\",\"\",4,5,0", "1", ImportDatosErroneos, "campo XYZ"},
        {"e.dat", good + "\"PLU\",\"\",0,5,0", "1", ImportDatosErroneos, "e.dat.fia, línea 3"},
        {"f.dat", good + "\"PLU\",\"\",7,5,0", "1", ImportDatosErroneos, "f.dat.fia, línea 3"},
        {"g.dat", good + "\"PLU\",4,5", "1", ImportDatosErroneos, "no tiene cinco datos"},
        {"h.dat", good + "\"TXT\",\"\",4,5,122", "1", ImportDatosErroneos, "no hay elemento 122"},
        {"etc/../i.dat", good, "1", ImportSinFichero, "sin carpeta"},
    };
    makeFolder(path("etc"));
    for (const auto& bad : cases) {
        SCOPED_TRACE(bad.name);
        // Layout and data are written under the bare name. The last case therefore has both files
        // in place and can fail only because its name contains a folder.
        if (!bad.layout.isNull()) replaceFile(path("etc/" + fileName(bad.name) + ".fia"), bad.layout);
        if (!bad.data.isNull()) replaceFile(path(fileName(bad.name)), bad.data);
        const ResultadoImport result = Importar_Background(bad.name);
        EXPECT_EQ(result.Exito, bad.status);
        // The balance does not follow from the status alone: b.dat and the last case both end with
        // ImportSinFichero, but only b.dat counts as no files.
        EXPECT_EQ(BalanceDe(result), bad.data.isNull() ? BalanceImport::SinFicheros : BalanceImport::Fallido);
        EXPECT_TRUE(trace().contains(bad.told));
        EXPECT_EQ(articles(), "0");
    }
}

TEST_F(ImportRuns, ALineThatWasCutOffChangesNothing) {
    // A full line has 14 characters: code 2, counter 1, price 6, text 4 and one for the weighing
    // mark. `before` is what article 7 holds when the file has changed nothing.
    const QString full = "8 1000300SAL W\r\n", before = "2.75|W|0";
    const struct {
        QString text, article;
    } cases[] = {
        {"7 1", before},            // would be a deletion
        {"7 10003", before},        // 3 cents
        {"7 1000300PAN ", before},  // sold by the piece
        {full + "7 1000300PAN ", before},
        {full + "7 1000300PAN W", "3|W|0"},
        {"8 1000300SAL\r\n7 1000300PAN", "3|U|0"},  // written by hand
        {"8 1000300SAL\r\n7 1000300", before},
        {"7 1\r\n", "2.75|W|-1"},
    };
    for (const auto& file : cases) {
        SCOPED_TRACE(file.text.toStdString());
        // Article 7 is built anew for each case, so that a price or deletion from the previous
        // case cannot pass for the result of this one.
        shop.execute("delete from articulo");
        import("COD:2 MOS:1 PRC:6 TXT0:4 WGH:1", {"7|1|275|PAN|W"});
        replaceText(path("art.dat"), file.text);
        // The expected status is derived from the expected article: if it is unchanged, the file
        // must have been reported as faulty.
        EXPECT_EQ(Importar_Background("art.dat").Exito,
                  file.article == before ? ImportDatosErroneos : ImportHecha);
        EXPECT_EQ(rows("select euros,codi_pes,borrado from articulo where codigo=7"), file.article);
    }
    EXPECT_TRUE(trace().contains("art.dat, línea 2: el fichero está cortado"));
}

// Without the end of the last line the others tell what it lacks.
TEST_F(ImportRuns, ANameMayBeShorterThanItsColumnUnlessTheFileIsPadded) {
    const struct {
        const char *fields, *text, *price;
    } cases[] = {
        {"COD:1 PRC:4 TXT0:4", "8 300ATUN\r\n7 300SAL", "3"},
        {"COD:1 PRC:4 TXT0:4", "8 300ATUN\r\n9 300AJO \r\n7 300SAL", "2.75"},
        {"COD:1 PRC:4 TXT0:4 TAR:2", "8 300ATUN15\r\n7 300SAL 1", "2.75"},
        {"COD:1 PRC:4 TXT0:4 PRC100:1", "8 300ATUN0\r\n7 300SAL ", "2.75"},
    };
    // Each round first imports article 7 at 2.75, because the first case leaves it at 3. In the
    // second case "AJO " shows that the file pads its names, so the shorter "SAL" counts as cut
    // off. In the last two cases a column after the name is incomplete.
    for (const auto& [fields, text, price] : cases) {
        SCOPED_TRACE(text);
        import(fields, {"7|275|PAN|15"});
        replaceText(path("art.dat"), text);
        Importar_Background("art.dat");
        EXPECT_EQ(rows("select euros from articulo where codigo=7"), price);
    }
}

TEST_F(ImportRuns, ALineIsStoredWholeOrNotAtAll) {
    shop.execute("drop table teclas");
    EXPECT_EQ(import("COD:3 TEC:2 JTEC:2", {"1|-1|-1", "2|1|1"}).Exito, ImportFallida);
    EXPECT_EQ(articles(), "1");
    EXPECT_EQ(outcomes(), "1");
    EXPECT_TRUE(trace().contains("Critical error while updating recordset"));
}

TEST_F(ImportRuns, AnotherWriterIsWaitedFor) {
    writeImportFile("art.dat", "COD:3", {"1"});
    shop.close();
    OtherProgram writer([&](auto ready) {
        const Database other = Database::open(Rutas.RutaBaseDatos);
        Transaction lock(other);
        // The log appears once the import is under way. Holding the lock for another 0.3 seconds
        // makes sure that the import really meets it and has to wait.
        ready();
        while (!hasMarker("art.log")) usleep(10'000);
        usleep(300'000);
        lock.commit();
        pause();
    });
    shop = Database::open(Rutas.RutaBaseDatos);
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportHecha);
    EXPECT_EQ(articles(), "1");
}

TEST_F(ImportRuns, CancelStopsBetweenLines) {
    writeImportFile("art.dat", basicFields, manyArticles(100));
    int asked = 0;
    const auto cancelAtLine46 = [&] {
        // A second control cannot be made while a run is in progress.
        EXPECT_THROW(ControlImportQN(), std::runtime_error);
        if (++asked == 45) ControlImportQN::CancelarImportacion();
        return false;
    };
    EXPECT_EQ(Importar_Background("art.dat", {}, {.Detener = cancelAtLine46}).Exito, ImportDetenida);
    EXPECT_EQ(articles(), "45");
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportHecha);
}

TEST_F(ImportRuns, ConvertersRunFirstInTheirFolder) {
    // The script writes 000042 only if it finds no art.dat. That 42 is stored and not 1 shows that
    // the delivered file was out of the way when the script ran. Its exit status 3 does not fail
    // the import.
    makeScript(path("xzlt200"), "test -e art.dat || echo 000042 > art.dat; exit 3");
    EXPECT_EQ(import("COD:6", {"1"}).Exito, ImportHecha);
    EXPECT_EQ(rows("select codigo from articulo"), "42");

    removeFile(path("xzlt200"));
    // Each script appends its name to one file, whose text therefore gives the order in which they
    // ran.
    for (const QString name : {"vendrapix", "corbix", "pellor", "bnvqrt"})
        makeScript(path(name), "echo " + name + " >> ran");
    mark("plu.asc");
    EXPECT_EQ(import("COD:6 MOS:3", {"999999|999"}, "pemblix.dat").Exito, ImportHecha);
    EXPECT_EQ(readText(path("ran")), "vendrapix\ncorbix\npellor\nbnvqrt\n");

    makeScript(path("corbix"), "sleep 600");
    // The request to stop must also end a converter that is still running, or this call would last
    // ten minutes.
    EXPECT_EQ(Importar_Background("art.dat", {}, {.Detener = [] { return true; }}).Exito, ImportDetenida);
    // Without the right to execute it the converter cannot start, and that fails the import
    // instead of being passed over.
    QFile::setPermissions(path("corbix"), QFile::ReadOwner);
    EXPECT_EQ(Importar_Background("art.dat").Exito, ImportFallida);
}

TEST_F(ImportRuns, AListCountsEveryFileThatWasThere) {
    const QString list = "Yfampos.dat\\art.dat\\clientes.dat\\";
    EXPECT_EQ(RealizarImportacion(list).Balance, BalanceImport::SinFicheros);
    writeImportFile("art.dat", "COD:3 MER:3", {"1|0"});
    const ResultadoLista result = RealizarImportacion(list);
    // The status still tells of the two missing files, while the balance judges the one that was
    // there.
    EXPECT_EQ(result.Exito, ImportSinFichero);
    EXPECT_EQ(result.Balance, BalanceImport::Hecho);
    writeImportFile("art.dat", "COD:3 MER:3", {"2|100"});
    replaceText(path("multiimp.ord"), "Yart.dat,otro");
    // With an empty argument the list comes from multiimp.ord.
    EXPECT_EQ(RealizarImportacion({}).Balance, BalanceImport::ConRechazos);
    replaceText(path("etc/art.dat.fia"), "roto");
    EXPECT_EQ(RealizarImportacion(list).Balance, BalanceImport::Fallido);
}

TEST_F(ImportRuns, AShopsOwnVersionIsReadAsItsCommonFile) {
    Estado.ModoMultitienda = true;
    Estado.NumeroTienda = 7;
    replaceText(path("07fampos.dat"), "01012PROPIA");
    replaceText(path("fampos.dat"), "01013COMUN");
    writeImportFile("art.dat", "COD:3", {"1"});
    writeImportFile("otro.dat", "COD:3", {"2"});
    replaceText(path("07otro.dat"), "3");
    EXPECT_EQ(RealizarImportacion("Yfampos.dat\\art.dat\\otro.dat").Balance, BalanceImport::Hecho);
    // The query pairs each family with each article, so a single row means one of both. Article 3
    // comes from 07otro.dat read with the layout of otro.dat. Article 1 of art.dat, which has no
    // version with 07, is not stored.
    EXPECT_EQ(rows("select txt_fam,codigo from fam_code,articulo"), "PROPIA|3");
}

TEST_F(ImportRuns, TheChainsBalDatGoesOnlyWhenItWasTakenIn) {
    Rutas.EnlaceMaj = true;
    writeImportFile("bal.dat", "XYZ:3", {"x"});
    RealizarImportacion("Ybal.dat");
    // An unknown field code stops the import, so the file keeps its name and no copy is made.
    EXPECT_TRUE(hasMarker("bal.dat") && !hasMarker("bal.bck"));
    writeImportFile("bal.dat", "COD:3", {"1"});
    RealizarImportacion("Ybal.dat");
    EXPECT_FALSE(hasMarker("bal.dat"));
    EXPECT_EQ(readText(path("bal.bck")), "1\r\n");
}

TEST_F(ImportRuns, MembersAnswerByNumberAndName) {
    replaceTextLines(path("clientes.dat"), {"00001ANA", "00002LUIS"});
    ControlImportQN control;
    EXPECT_EQ(control.Invocar("porcentaje"), "0");
    control.Invocar(0x68030008, Rutas.RutaBaseDatos);
    control.Invocar("PathFile", folder.path());
    control.Invocar("PathKRW", path("ninguna"));
    control.Invocar(0x68030002, 3000);
    control.Invocar(0x6003001B, "clientes.dat");
    EXPECT_EQ(control.Ajustes.Idioma, 1000);
    EXPECT_EQ(control.Invocar(0x68030004), 0);
    EXPECT_EQ(control.Invocar(0x68030005), "Linea : 2");
    EXPECT_EQ(control.Invocar("version"), "1.0.1");
    EXPECT_THROW(control.Invocar("nada"), std::invalid_argument);
}

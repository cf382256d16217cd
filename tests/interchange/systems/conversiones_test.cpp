/*
 * Feeds the files of several other systems through their converters and the import, and checks the
 * records, the stored articles and what remains after a failure. Farnow files become bal.dat,
 * which Importar_Background reads; Bal_Corvane and the items file become global.dat, which
 * ImportarGlobalDat reads. bal.dat goes on growing until it is removed, so tests that repeat a
 * Farnow conversion delete it in between. The later tests cut the input short, hold it open, fill
 * the disk or kill the converter, and expect that no line is lost and no wrong price is stored.
 */
#include <sys/wait.h>

#include <QElapsedTimer>
#include <QScopedValueRollback>
#include <QThread>
#include <QTimer>

#include "database/articles/filaarticulo.h"
#include "interchange/convert/farnow.h"
#include "interchange/exchange/globaldat.h"
#include "interchange/host/lista.h"
#include "interchange/systems/balcorvane.h"
#include "interchange/systems/itemscsv.h"
#include "interchange/systems/soltado.h"
#include "platform/files/filewriter.h"
#include "platform/text/utf8.h"
#include "tests/interchange/systems/sistemas.h"
#include "tests/support/fulldisk.h"
#include "tests/support/smalldisk.h"

namespace {

QString blancos(int cuantos) { return QString(cuantos, u' '); }

// Gives each test a chain folder, where the Farnow files arrive, and the folders imports and etc.
// Prices count as euros with cents unless a test switches MonedaEuro off.
class Conversiones : public ImportShop {
  protected:
    Conversiones() {
        Parametros.MonedaEuro = true;
        Rutas.EnlaceMaj = true;
        Rutas.RutaMaj = path("cadena");
        makeFolder(path("cadena"));
        makeFolder(path("imports"));
        makeFolder(path("etc"));
        copyFile(SAMPLES "/bal.dat.fia", path("etc/bal.dat.fia"));
    }
    QString global() const { return readTextLines(path("global.dat")).join(u'|'); }
    // Columns count from 1: two characters of section, six of code and four of PLU come first, so
    // the name starts at 13.
    QString nombresEnBal() const {
        QStringList nombres;
        for (const QString& linea : readTextLines(path("bal.dat"))) nombres << cutTrimmed(linea, 13, 25);
        return nombres.join(u' ');
    }
    // Converting to a number drops the leading zeros, so 000005 is listed as 5, in the order of
    // the records.
    QString codigosEnBal() const {
        QStringList codigos;
        for (const QString& linea : readTextLines(path("bal.dat")))
            codigos << QString::number(cut(linea, 3, 6).toInt());
        return codigos.join(u' ');
    }
};

TEST_F(Conversiones, EachFarnowRecordStandsInItsColumns) {
    // An empty principio means that the line must be refused. Otherwise it holds the first 60
    // characters of the record, and texto2 what does not fit into the 25 columns of the name.
    const struct {
        QString linea, principio, texto2 = {};
    } casos[] = {
        {"A 1#123#PAN#95##1#", "010001230123PAN" + blancos(22) + "0000095W       jjjjj000"},
        {"A 75#12345# PAN #0##2#8412345678905#7#",
         "600123450000PAN" + blancos(22) + "0000000U841234567890007"},
        {"A 1#5#PAN###1#", "010000050005PAN" + blancos(29) + "W       jjjjj000"},
        {"A 1#5####1#", ""},
        {"A ##X#9##U#2031234000009#", "030012341234X" + blancos(24) + "0000009U2031234jjjjj000"},
        {"S 1#5#PAN#95##W#", "010000050005" + blancos(25) + "0000000W       jjjjj000"},
        {"A 1#5#123456789012345678901234567890#1##W#",
         "0100000500051234567890123456789012345"
         "0000001W       jjjjj000",
         "67890"},
        {"A 1#5#PAN#95##3#", ""},
        {"A 1#5#PAN#95##1", ""},
        {"A 1##PAN#95##1#", ""},
        {"A 1#5#PAN#-95##1#", ""},
        {"A 1#5#PAN#2,75##1#", ""},
        {"A 1#5#PAN#2.75##1#", ""},
        {"A 1#5#PAN#13.00##1#", ""},
        {"A 1#1234567#PAN#95##1#", ""},
        {"A 1#5#PANES#", ""},
    };
    for (const auto& [linea, principio, texto2] : casos) {
        SCOPED_TRACE(linea.toStdString());
        removeFile(path("bal.dat"));
        replaceTextLines(ficheroMaj(), {linea, ""});
        EXPECT_EQ(ConvertirFicherosFarnow().Rechazadas, principio.isEmpty());
        EXPECT_EQ(readText(path("farnow.log")).contains(linea + " record no procesado"), principio.isEmpty());
        // 60 characters, 500 of second text, 12 digits and the line end make 574 bytes for a
        // record.
        const QString registro = principio + leftField(texto2, 500) + "000000000001\r\n";
        EXPECT_EQ(readText(path("bal.dat")), principio.isEmpty() ? QString() : registro);
        // The input file is used up even when its line was refused; the refused line can still be
        // found in farnow.log.
        EXPECT_TRUE(contenidoDe(path("cadena")).isEmpty());
    }
}

// The number in each file's line shows the order in which the files were taken. The one with code
// 9 must not be converted at all.
TEST_F(Conversiones, FarnowsFilesComeInTheirOrderAndNoneIsLost) {
    replaceTextLines(path("cadena/MAJX2020.001"), lineasFarnow(1, 1));
    replaceTextLines(ficheroMaj(""), lineasFarnow(1, 2) + QStringList("FIN"));
    replaceTextLines(ficheroMaj("7"), lineasFarnow(1, 3));
    replaceTextLines(ficheroMaj("0"), lineasFarnow(1, 4));
    replaceTextLines(path("cadena/maj02020.001"), lineasFarnow(1, 9));
    mark("cadena/BAL_MAJ.LCK");
    EXPECT_EQ(ConvertirFicherosFarnow().Estado, ResultadoFarnow::Bloqueado);
    // Five files and the lock: a blocked run takes nothing away.
    EXPECT_EQ(contenidoDe(path("cadena")).size(), 6);
    removeFile(path("cadena/BAL_MAJ.LCK"));
    {
        // One record of 574 bytes fits into 1,000 and a second does not, so the run fails after
        // the first file. The next run must go on with code 2 and not write code 1 again.
        const FullDisk llena(1000);
        EXPECT_THROW(ConvertirFicherosFarnow(), FileError);
    }
    EXPECT_EQ(codigosEnBal(), "1");
    const ResultadoFarnow hecho = ConvertirFicherosFarnow();
    EXPECT_TRUE(hecho.Estado == ResultadoFarnow::Convertido && hecho.Rechazadas == 0);
    EXPECT_EQ(ConvertirFicherosFarnow().Estado, ResultadoFarnow::SinFicheros);
    EXPECT_EQ(codigosEnBal(), "1 2 3 4");
}

TEST_F(Conversiones, EachBalCorvaneLineBecomesItsRecords) {
    // The record holds code 000077, section 01, PLU 0005, family 0000004, price 00095, U for unit,
    // 002 days, a zero and the name.
    const QString pan = "000077010005000000400095U0020PAN" + blancos(22) + "00000";
    const std::pair<QString, QString> casos[] = {
        {"77#1#N#5#PAN#95#U#0#2#1#4", "50" + pan},
        {"77#0#N#5#P\tAN#95#W#0#2#1#4#x#y", "52" + pan},
        {"77#0#B#5#PAN#95#U#0#2#1#4#\"  de pueblo \"", "51" + pan + "|T0000771de pueblo"},
        {"\"77\"#\"1\"#\"B\"#5#\" PAN\"\" #95#\"1\"#0#2#1#4#\"\"",
         "51000077010005000000400095W0020 PAN\"" + blancos(20) + "00000|T0000771"},
        {"77#1#N#5#PAN 12\"#95#1#0#2#1#4", "50000077010005000000400095W0020PAN 12\"" + blancos(18) + "00000"},
        {"77#1#N#5#PAN#95#U#8412345#2#1#4", "50" + pan},
        {"77#1#N#5#PAN#95#U#0#1095#1#4", "50000077010005000000400095U9990PAN" + blancos(22) + "00000"},
        {"77#1#N#5#PAN# #U#0#2#1#4",
         "500000770100050000004" + blancos(5) + "U0020PAN" + blancos(22) + "00000"},
        {"77#1#N#5#PAN#100000#U#0#2#1#4", ""},
        {"77#1#N#5#PAN#\"95\"#U#0#2#1#4", "50" + pan},
        {"77#1#N#5#PAN#2,75#U#0#2#1#4", ""},
        {"77#1#N#5#PAN#2.75#U#0#2#1#4", ""},
        {"77#1#N#5#PAN#13.00#U#0#2#1#4", ""},
        {"77#1#N#-5#PAN#95#U#0#2#1#4", ""},
        {"77#1#N#5#PAN#95#U#0#2#1", ""},
    };
    for (const auto& [linea, registros] : casos) {
        // The empty first line must not count as refused.
        replaceTextLines(path("Bal_Corvane.txt"), {"", linea});
        EXPECT_EQ(ConvertirBalCorvane(), registros.isEmpty() ? Convertido::ConRechazos : Convertido::Hecha);
        EXPECT_EQ(global(), registros);
        EXPECT_TRUE(!registros.isEmpty() || trace().contains(linea));
        EXPECT_EQ(readTextLines(path("galvix.TXT")).last(), linea);
        // The converter leaves its input under this name, and a leftover would be taken ahead of
        // the next case's file.
        removeFile(path("Bal_Corvane.tomado"));
    }
}

TEST_F(Conversiones, ABalCorvaneFileWaitsUntilItIsImportedAndGoesFirst) {
    replaceTextLines(path("pluasc.dir"), {path("cadena")});
    replaceTextLines(path("cadena/bal_corvane.TXT"), lineasBalCorvane(50));
    {
        // The failed run keeps its 50 lines. The later call takes them first and then the new
        // file, so article 1 ends at 5.00 and there are still 50 articles.
        const FullDisk llena(3000);
        EXPECT_THROW(ImportarBalCorvane(ImportaBalCorvane::Ciclo), FileError);
    }
    replaceTextLines(path("cadena/Bal_Corvane.txt"), {"1#1#N#1#NUEVO#500#1#0#2#1#4"});
    EXPECT_EQ(ImportarBalCorvane(ImportaBalCorvane::Ciclo), ResultadoGlobalDat::Hecho);
    EXPECT_EQ(rows("select count(*), sum(codigo=1 and euros=5) from articulo"), "50|1");
    EXPECT_TRUE(contenidoDe(path("cadena")).isEmpty());
    EXPECT_FALSE(hasMarker("global.dat"));
    EXPECT_EQ(ImportarBalCorvane(ImportaBalCorvane::Ciclo), ResultadoGlobalDat::SinFichero);
}

TEST_F(Conversiones, TheCycleImportsAWaitingGlobalDatBeforeItConverts) {
    replaceTextLines(path("global.dat"), {"50000077010005000000400095U0020PAN" + blancos(22) + "00000"});
    replaceTextLines(path("Bal_Corvane.txt"), {"1#1#N#1#NUEVO#500#1#0#2#1#4"});
    EXPECT_EQ(ImportarBalCorvane(ImportaBalCorvane::Ciclo), ResultadoGlobalDat::Hecho);
    // The rows come back in the order of their insertion, so 77 shows that the waiting global.dat
    // went in before the converted file.
    EXPECT_EQ(rows("select codigo from articulo"), "77 / 1");
}

TEST_F(Conversiones, EachItemBecomesItsRecords) {
    // principio supplies the leading fields; the rest is empty except for the VAT type and the 9,
    // which becomes the days, 009.
    const auto item = [](const QString& principio, const QString& iva = {}) -> QString {
        return principio + ";;;;;" + iva + ";;;;;;;9" + QString(14, u';');
    };
    // The long form of the record, with the VAT type.
    const auto registro = [](const QString& principio, const QString& nombre, QChar iva = u'0') -> QString {
        return principio + leftField(nombre, 25) + QString(10, u'0') + iva + QString(11, u'0') + blancos(12) +
               "00";
    };
    const QString largo = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    const std::pair<QString, QString> casos[] = {
        {item("7;3;5;4;1;0;12.5;X;\"L'A\";"), registro("50000007050003000000401250U0090", "L´A")},
        {item("7;3;5;4;0;0;12,5;X;;a;b;c"),
         registro("50000007050003000000401250W0090", "X") + "|T0000071a,b,c"},
        {item("7;3;5;4;0;0;0,29;" + largo + ";;"),
         registro("50000007050003000000400029W0090", largo) + "|T0000071" + largo},
        {item("7;3;5;4;0;1;2,24;X;;", "2"), registro("50000007050003000000402240W0090", "X", u'2')},
        {item("7;3;5;4;0;0; ;X;;"),
         registro("50000007050003000000400000W0090", "X").replace(22 - 1, 5, blancos(5))},
        {item("7;3;5;4;0;0;1000;X;;"), ""},
        {item("7;3;5;4;0;0;1O,50;X;;"), ""},
        {"7;3;5", ""},
    };
    EXPECT_EQ(ConvertirItemsCsv(), Convertido::SinFichero);
    for (const auto& [linea, registros] : casos) {
        replaceTextLines(FicheroItemsCsv(), {"Code", linea});
        EXPECT_EQ(ConvertirItemsCsv(), registros.isEmpty() ? Convertido::ConRechazos : Convertido::Hecha);
        EXPECT_EQ(global(), registros);
    }
    // Without euros there are no cents, so 250 is written as 00250 and not as 25000.
    Parametros.MonedaEuro = false;
    replaceTextLines(FicheroItemsCsv(), {"Code", item("7;3;5;4;0;0;250;X;;")});
    ConvertirItemsCsv();
    EXPECT_EQ(global().mid(21, 5), "00250");
    replaceText(path("items_to_import.csv"), "Code");
    ConvertirItemsCsv();
    EXPECT_EQ(ConvertirItemsCsv(), Convertido::Hecha);
    EXPECT_EQ(global(), "");
}

// Systems differ in how they end their lines and fill them up, and nobody can change them.
TEST_F(Conversiones, EveryFileIsReadAlikeInAnyHabit) {
    shop.execute("create table tipotara(tipo LONG, valor LONG, tran_el TEXT)");
    import(basicFields, {"1|1|1|100|PAN", "2|2|1|200|SAL", "3|3|1|300|SAL"});
    // Each combination below starts again from this copy of the three articles.
    shop.execute("create table antes as select * from articulo");
    // Returns a function instead of importing at once, because the table is built before its files
    // are written.
    const auto importar = [](const QString& fichero) {
        return [=] { return BalanceDe(Importar_Background(fichero)) == BalanceImport::Hecho; };
    };
    const auto global = [] { return ImportarGlobalDat() == ResultadoGlobalDat::Hecho; };
    const QString articulos =
        "select codigo,euros,trim(des_plu1) from articulo where borrado=0 order by codigo";
    // fichero is written from lineas, tomar imports it, and consulta must then give resultado.
    // With campos the lines are first laid out in columns; an empty consulta compares the names in
    // bal.dat instead.
    const struct {
        QString fichero, campos;  // none: its columns are always the same
        QStringList lineas;
        std::function<bool()> tomar;
        QString consulta, resultado;
    } casos[] = {
        {"art.dat",
         "COD:6 MOS:2 PRC:6 WGH:1 TXT0:4",
         {"1|1|275|W|PIÑA", "2|1|000000|W|    "},
         importar("art.dat"),
         articulos,
         "1|2.75|PIÑA / 3|3|SAL"},
        {"adicional.dat",
         "COD:6 PRC:6 TXT0:4",
         {"1|275|PAN ", "9|900|MAS ", "2|300|SAL "},  // one for all shops of the chain
         importar("adicional.dat"),
         articulos,
         "1|2.75|PAN / 2|3|SAL / 3|3|SAL"},
        {"tec.dat",
         "PLU:6 MOS:2 TEC:2",
         {"1|1|04", "2|1|05"},
         importar("tec.dat"),
         "select codigo,codi_tec from teclas",
         "1|4 / 2|5"},
        {"tramos.dat",
         "COD:6 TRM1:4 PRC1:4",
         {"1|1500|0099", "9|1500|0077", "2|1500|0088"},
         importar("tramos.dat"),
         "select codigo,euros1 from tramos",
         "1|0.99 / 2|0.88"},
        {"clientes.dat",
         {},
         {"00007" + leftField(u"BEGOÑA", 275) + "0750", "00008" + leftField(u"LUIS", 275) + "0500"},
         importar("clientes.dat"),
         "select cod_cli,nom_cli,discount from cliente",
         "7|BEGOÑA|7.5 / 8|LUIS|5"},
        {"fampos.dat",
         {},
         {"01012" + leftField(u"PAN", 35), "01013" + leftField(u"SAL", 35)},
         importar("fampos.dat"),
         "select codi_fam,txt_fam from fam_code",
         "12|PAN / 13|SAL"},
        {"venpos.dat",
         {},
         {"010007" + leftField(u"ANA", 30) + "03", "010008" + leftField(u"LUIS", 30) + "04"},
         importar("venpos.dat"),
         "select ident_vend,nombre,tec_vend from vendedor",
         "7|ANA|3 / 8|LUIS|4"},
        {"taras.dat",
         {},
         {"051500", "000250", "061600"},
         importar("taras.dat"),
         "select tipo,valor from tipotara",
         "5|1500 / 6|1600"},
        {"fichas.dat",
         {},
         {"007" + leftField(u"ES01", 20) + "001002003004005" + leftField(u"ES10", 40) + "0000100002" +
              leftField(u"L7", 45) + "0241350,25310126010124020226",
          "008" + leftField(u"ES02", 20) + "001002003004005" + leftField(u"ES10", 40) + "0000100002" +
              leftField(u"L8", 45) + "0241350,25310126010124020226"},
         importar("fichas.dat"),
         "select codigo,trim(identificador),date(fecha_des) from fichavacuno",
         "7|ES01|2026-02-02 / 8|ES02|2026-02-02"},
        {"cadena/fart.sec",
         {},
         {"\"201001@xx05@c@0@PAN@N@2.75@", "\"201002@xx05@c@0@SAL@N@3@"},
         [&] {
             // olmera.txt leads the import to the chain folder. It is removed again at once, so
             // that the cases that follow do not see it.
             replaceTextLines(path("olmera.txt"), {path("cadena"), "STD"});
             writeImportFile("fart.dat", "MOS:2 PLU:4 COD:6 FAM:2 TXT0:25 PRC:7 WGH:1", {});
             const bool hecho = Importar_Background("fart.dat").Exito == ImportHecha;
             removeFile(path("olmera.txt"));
             return hecho;
         },
         "select codigo,euros from articulo where codigo>9",
         "201001|2.75 / 201002|3"},
        {"cadena/maj0" + FechaJuliana(),
         {},
         lineasFarnow(2),
         [] { return ConvertirFicherosFarnow().Rechazadas == 0; },
         {},
         "A1 A2"},
        {"Bal_Corvane.txt",
         {},
         lineasBalCorvane(2),
         [] { return ImportarBalCorvane(ImportaBalCorvane::Ciclo) == ResultadoGlobalDat::Hecho; },
         articulos,
         "1|1.01|A1 / 2|1.02|A2 / 3|3|SAL"},
        {"imports/items_to_import.csv",
         {},
         lineasItems(2),
         [&] { return ConvertirItemsCsv() == Convertido::Hecha && global(); },
         articulos,
         "1|1.01|A1 / 2|1.02|A2 / 3|3|SAL"},
        {"global.dat",
         {},
         {"F001012001PAN", "C000007ANA", "51000002" + QString(84, u'0')},
         global,
         articulos,
         "1|1|PAN / 3|3|SAL"},
    };
    const auto cadaLinea = [](QStringList lineas, const std::function<QString(const QString&)>& cambiar) {
        for (QString& linea : lineas) linea = cambiar(linea);
        return lineas;
    };
    // The same lines written in eight ways, which must all give the same result. With 14 files and
    // one combination left out, the loops below run 111 times.
    const std::pair<const char*, std::function<QString(const QStringList&)>> costumbres[] = {
        {"plain", [](const QStringList& lineas) -> QString { return lineas.join("\r\n") + "\r\n"; }},
        {"without the last end", [](const QStringList& lineas) -> QString { return lineas.join("\r\n"); }},
        {"LF", [](const QStringList& lineas) -> QString { return lineas.join("\n") + "\n"; }},
        {"LF without the last end", [](const QStringList& lineas) -> QString { return lineas.join("\n"); }},
        {"byte order mark",
         [](const QStringList& lineas) -> QString {
             // The UTF-8 bytes are passed on as ANSI characters, one for each byte, so that an
             // ANSI file receives those bytes unchanged.
             return fromAnsi(utf8Mark) + fromAnsi(lineas.join("\r\n").toUtf8());
         }},
        {"Ctrl-Z",
         [](const QStringList& lineas) -> QString { return lineas.join("\r\n") + "\r\n\x1A\x1A\x1A"; }},
        {"trimmed",
         [&](const QStringList& lineas) -> QString {
             return cadaLinea(lineas, [](const QString& linea) { return trimBlanks(linea); }).join("\r\n") +
                    "\r\n";
         }},
        {"filled up",
         [&](const QStringList& lineas) -> QString {
             return cadaLinea(lineas, [](const QString& linea) { return linea.leftJustified(300); })
                 .join("\r\n");
         }},
    };
    for (const auto& caso : casos) {
        for (const auto& [costumbre, escribir] : costumbres) {
            SCOPED_TRACE(caso.fichero.toStdString() + ": " + costumbre);
            // It knows its lines by their lengths.
            if (caso.fichero == u"global.dat" && costumbre == QString("filled up")) continue;
            for (const char* tabla : {"articulo", "teclas", "tramos", "cliente", "fam_code", "vendedor",
                                      "tipotara", "fichavacuno"})
                shop.execute(u"delete from %1"_qs.arg(tabla));
            // The Farnow conversion appends, so names from the habit before would still be listed.
            removeFile(path("bal.dat"));
            shop.execute("insert into articulo select * from antes");
            QStringList lineas = caso.lineas;
            if (!caso.campos.isEmpty()) {
                // Writes the lines in the columns given by campos and reads them back, so that the
                // habit is applied to finished lines and the field description stays in place.
                writeImportFile(caso.fichero, caso.campos, lineas);
                lineas = readTextLines(path(caso.fichero));
            }
            replaceText(path(caso.fichero), escribir(lineas));
            EXPECT_TRUE(caso.tomar());
            EXPECT_EQ(caso.consulta.isEmpty() ? nombresEnBal() : rows(caso.consulta), caso.resultado);
        }
    }
}

TEST_F(Conversiones, ADeliveryInEveryFormIsTakenWhole) {
    // Article 123 already has a barcode, and the delivered line for it has none: the stored one
    // must remain while section and price come from the line.
    shop.execute(
        "insert into articulo(codigo,plu,codi_ident,codi_fam,art_cb,art_cbtipo)"
        " values(123,123,2,7,'8412345678905','2')");
    replaceTextLines(ficheroMaj(),
                     {"A 1#12345#TORTILLA#250##W#", "A 2#123#PAN DE CENTENO CON NUECES Y PASAS#95##1##7#",
                      "A ##QUESO#1234##2#2011234000009#", "S 1#12345####W#", "FIN"});
    EXPECT_EQ(ConvertirFicherosFarnow().Rechazadas, 0);
    EXPECT_EQ(BalanceDe(Importar_Background("bal.dat")), BalanceImport::Hecho);
    EXPECT_EQ(rows("select codigo,plu,euros,codi_ident,codi_fam,substr(art_cb,1,12)"
                   " from articulo where borrado=0"),
              "123|123|0.95|2|7|841234567890 / 1234|1234|12.34|1|1|2011234jjjjj");

    replaceTextLines(path("Bal_Corvane.txt"),
                     {"77#1#N#5#PAN#95#U#0#2#1#4",
                      "78#0#N#6#\"QUESO DE OVEJA MUY CURADO\"#1950#1#31#0#2#4#\" de pueblo \"",
                      "79#1#N#7#S\tAL#30#1#8412345#1095#1#4#x#y", "123#1#B#5#PAN#95#U#0#2#1#4"});
    EXPECT_EQ(ImportarBalCorvane(ImportaBalCorvane::Menu), ResultadoGlobalDat::Hecho);
    // The 1,095 days of article 79 arrive as 999.
    EXPECT_EQ(rows("select codigo,euros,caducidad from articulo where codigo<100 order by codigo"),
              "77|0.95|2 / 78|19.5|0 / 79|0.3|999");
}

// Both articles must survive each cut of the last line, with their old price or the new 12.34. If
// a cut 1234 were taken as it stands, an article could end up at 0.12.
TEST_F(Conversiones, AFileThatIsCutAnywhereRemovesNothingAndSetsNoWrongPrice) {
    import(basicFields, {"1|1|1|200|PAN", "2|2|1|300|SAL"});
    shop.execute("create table antes as select * from articulo");
    const auto global = [] { ImportarGlobalDat(); };
    const QString articulo = "010001000000401234W" + QString(65, u'0');
    const struct {
        QString fichero;
        QStringList lineas;
        std::function<void()> tomar;
    } casos[] = {
        {ficheroMaj(),
         {"A 1#1#PAN#1234##1#", "A 1#2#SAL#1234##1#"},
         [&] {
             ConvertirFicherosFarnow();
             Importar_Background("bal.dat");
             // Otherwise the next, longer cut would be appended to the records of this one.
             removeFile(path("bal.dat"));
         }},
        {path("Bal_Corvane.tomado"),
         {"1#1#N#1#PAN#1234#1#0#2#1#4", "2#1#N#2#SAL#1234#1#0#2#1#4"},
         [] { ImportarBalCorvane(ImportaBalCorvane::Ciclo); }},
        {FicheroItemsCsv(),
         {"Code", "2;2;1;4;0;0;12.34;;SAL;" + QString(26, u';')},
         [&] {
             ConvertirItemsCsv();
             global();
         }},
        {path("global.dat"), {"50000001" + articulo, "50000002" + articulo}, global},
    };
    for (const auto& [fichero, lineas, tomar] : casos) {
        const QString entero = lineas.join("\r\n");
        // Starts with the last line missing entirely and adds one character at a time, so the
        // lines before it are complete in each round.
        for (qsizetype largo = entero.size() - lineas.last().size(); largo <= entero.size(); ++largo) {
            shop.execute("delete from articulo");
            shop.execute("insert into articulo select * from antes");
            replaceText(fichero, entero.left(largo));
            tomar();
            EXPECT_EQ(rows("select count(*) from articulo where borrado=0 and euros in (2,3,12.34)"), "2")
                << entero.left(largo).toStdString()
                << rows("select codigo,euros,borrado from articulo").toStdString();
        }
        // The last round had the whole line, only without a line end, and that is enough for it to
        // count.
        EXPECT_EQ(rows("select euros from articulo where codigo=2"), "12.34") << fichero.toStdString();
    }
}

// Another writer still holds the file open when the import starts, and its last line arrives
// later. Each road must wait for that line instead of taking the file as it is.
TEST_F(Conversiones, AWriterIsWaitedForOnEveryRoad) {
    writeImportFile("art.dat", "COD:1", {});
    const auto tiene = [&](const QString& fichero, const QString& texto) {
        return readText(path(fichero)).contains(texto);
    };
    const auto articulo = [&](int codigo) { return !ArticuloVivo(shop, codigo).eof(); };
    // llegado looks for the last line only. The codes and names differ between roads that share an
    // output, such as A2 and A3 in global.dat, so that a result left by one road cannot pass for
    // the next.
    const struct {
        QString fichero;
        QStringList lineas;
        std::function<void()> tomar;
        std::function<bool()> llegado;
    } caminos[] = {
        {ficheroMaj(), lineasFarnow(2), ConvertirFicherosFarnow, [&] { return tiene("bal.dat", "A2"); }},
        {FicheroItemsCsv(), lineasItems(2), ConvertirItemsCsv, [&] { return tiene("global.dat", "A2"); }},
        {FicheroBalCorvane(), lineasBalCorvane(3), ConvertirBalCorvane,
         [&] { return tiene("global.dat", "A3"); }},
        {path("art.dat"), {"4", "5"}, [] { Importar_Background("art.dat"); }, [&] { return articulo(5); }},
        {path("cadena/art.dat"),
         {"6", "7"},
         [&] { ImportarSoltado(path("cadena/art.dat")); },
         [&] { return articulo(7); }},
        {path("art.dat"),
         {"8", "9"},
         [] {
             // Takes the same file once more as part of a running cycle; the flag goes back to its
             // old value at the end of the block.
             const QScopedValueRollback enCurso(Estado.CicloEnCurso, true);
             Importar_Background("art.dat");
         },
         [&] { return articulo(9); }},
    };
    for (const auto& camino : caminos) {
        SCOPED_TRACE(camino.fichero.toStdString());
        replaceTextLines(camino.fichero, camino.lineas.first(camino.lineas.size() - 1));
        QFile escritor(camino.fichero);
        ASSERT_TRUE(escritor.open(QIODevice::Append));
        // The timer belongs to this thread, so the line is written only if tomar runs an event
        // loop while it waits. With escritor as context the call is dropped should the file object
        // be gone before.
        QTimer::singleShot(150, &escritor, [&] {
            escritor.write(toAnsi(camino.lineas.last()) + "\r\n");
            escritor.close();
        });
        camino.tomar();
        EXPECT_TRUE(camino.llegado());
    }
}

// The base classes are constructed in this order and destroyed in reverse, so the small disk is
// there before the program folder and outlasts it.
class MalDia : public OnSmallDisk, public InProgramFolder {};

TEST_F(MalDia, NeitherAKillNorAFullDiskLosesAnArticleLine) {
    constexpr int articulos = 2000, momentos = 20;
    Rutas.EnlaceMaj = true;
    makeFolder(Rutas.RutaMaj = path("cadena"));
    makeFolder(path("imports"));
    const struct {
        std::function<void()> dejar, convertir;
        QString salida;
    } conversores[] = {
        {[] {
             // Two files with 1,000 articles each, the second starting at 1,001, so that a kill
             // can also fall between two files.
             replaceTextLines(ficheroMaj("0"), lineasFarnow(articulos / 2));
             replaceTextLines(ficheroMaj("1"), lineasFarnow(articulos / 2, articulos / 2 + 1));
         },
         ConvertirFicherosFarnow, path("bal.dat")},
        {[] { replaceTextLines(FicheroItemsCsv(), lineasItems(articulos)); }, ConvertirItemsCsv,
         path("global.dat")},
        {[&] {
             // A file left over from the previous round would otherwise be converted before the
             // new one.
             removeFile(path("Bal_Corvane.tomado"));
             replaceTextLines(path("Bal_Corvane.txt"), lineasBalCorvane(articulos));
         },
         ConvertirBalCorvane, path("global.dat")},
    };
    for (const auto& conversor : conversores) {
        // An article's line may come twice: that stores it once.
        const auto terminar = [&] {
            conversor.convertir();
            QStringList lineas = readTextLines(conversor.salida);
            lineas.removeDuplicates();
            removeFile(conversor.salida);
            return lineas;
        };
        conversor.dejar();
        QElapsedTimer reloj;
        reloj.start();
        // An undisturbed run supplies both the expected lines and the duration in microseconds,
        // over which the kills are spread.
        const QStringList enteras = terminar();
        const qint64 duracion = reloj.nsecsElapsed() / 1000;
        // Without this check an empty result would agree with other empty results.
        ASSERT_GE(enteras.size(), articulos);

        for (int momento = 1; momento <= momentos; ++momento) {
            conversor.dejar();
            const pid_t hijo = fork();
            ASSERT_GE(hijo, 0);
            // _exit ends the child without running the exit handlers and static destructors that
            // it inherited from the test program.
            if (hijo == 0) _exit(runUnattended("convertir", conversor.convertir).has_value());
            // The twenty kills come after 1/20, 2/20 and so on up to the whole measured time.
            QThread::usleep(duracion * momento / momentos);
            kill(hijo, SIGKILL);
            // Waits until the child is really gone, so that it cannot write any more while the
            // conversion is finished here.
            waitpid(hijo, nullptr, 0);
            EXPECT_TRUE(terminar() == enteras) << conversor.salida.toStdString() << momento;
        }
        conversor.dejar();
        disk.fill(100'000);
        EXPECT_THROW(conversor.convertir(), FileError);
        disk.makeRoom();
        // The input is not laid out again: what the failed run left behind must be enough to give
        // all the lines.
        EXPECT_TRUE(terminar() == enteras);
    }
}

}  // namespace

/*
 * Tests the writing of totales.dat, which gathers a day's log, tickets and totals as records, and
 * what hangs on it: the day's BK.dat copy, today's BK.loc for late tickets, the reserv2 marks, the
 * converters and the sales file for the chain. Each test fills the tables, calls
 * EscribirTotalesDat and reads back files, marks and result. An empty selection also fetches late
 * tickets, "*" takes the whole day and "-" only what has no mark yet. Marks and converters may
 * only follow files that were written, so that a failed run can be repeated.
 */
#include "interchange/totals/totales.h"

#include "core/convert/conversiones.h"
#include "platform/data/filecare.h"
#include "tests/automation/endofday/ventas.h"

namespace {

class Totales : public ConVentas {
  protected:
    // The numbers of the tickets and lines in a file.
    QString tiquets(const QString& nombre) const {
        QStringList numeros;
        // Character 23 is the last digit of the ticket number, so "CTQ 151030,0905,03,03017" gives
        // C7. Tickets in one test need different last digits to be told apart.
        for (const QString& linea : readTextLines(path(nombre)))
            if (linea.mid(1, 2) == "TQ") numeros << linea[0] + linea.mid(23, 1);
        return numeros.join(u' ');
    }

    const QString hoy = QDate::currentDate().toString("yyMMdd");
};

TEST_F(Totales, EveryRecordHasItsLayout) {
    add("articulo", {{"codigo", 1234}, {"plu", 56}, {"borrado", false}});
    add("log", {{"fecha", day}, {"texto", " LOG uno "}});
    add("log", {{"fecha", day.addDays(1)}, {"texto", "LOG otro"}});
    vender(17, day);
    vender(18, day, {{"stpetic", "1"}, {"importe", -12.5}, {"hora", "9:05:00"}},
           {{{"stpetic", "65"}, {"lincan", "1"}, {"units", 2}, {"weight", 0}, {"amount", -3.5}, {"plu", "7"}},
            {{"lincan", "1"}, {"units", 2}, {"code", "0"}, {"plu", "7"}, {"amount", 1.005}}});
    const Columns comunes{{"fecha", day}, {"codi_ident", 1}, {"peso", 0.75}, {"pesetas", 1.5}};
    const Columns familia{{"codi_sub", 2}, {"codi_fam", 3}, {"secc_maqui", 5}};
    add("gtsecs", comunes + familia + Columns{{"tiquets", 4}, {"operacion", 6}});
    add("gtarti", comunes + familia +
                      Columns{{"plu", 12},
                              {"codigo", 99},
                              {"precio", 2},
                              {"tara", 7},
                              {"des_plu1", " Jamón de\nbellota cortado a mano"}});
    add("gtvend", comunes + Columns{{"ident_vend", 8},
                                    {"nombre", "Ana"},
                                    {"supertot", 1},
                                    {"totcance", 2},
                                    {"tiquets", 3},
                                    {"operacion", 4},
                                    {"cancela", 5}});
    const ResultadoTotales resultado = EscribirTotalesDat(false, day, "*");
    // With no converter present the result is false, yet nothing counts as failed.
    EXPECT_TRUE(!resultado && resultado.fallidos.isEmpty());
    // An stpetic of 1 or 65 turns the number into 96018, while 16 gives 03018. The negative total
    // of the header is written as 00000, but a negative line keeps its sign. The line's own plu 7
    // wins over the article's 56, and code 0 leaves both at zero. 1.005 must give 101 although its
    // binary value lies just below the half. The article name is trimmed, its line break becomes a
    // space and it is cut at 25 characters.
    EXPECT_EQ(
        texto("totales.dat"),
        "LOG uno\n"
        "CTQ 151030,0905,03,03017,0008,250301701260\n"
        "CTQ 151030,0905,03,96018,0008,259601800000\n"
        "LTQ 151030,0905,03,03017,0008,0,0056,001234,000001200,000000000,000001260\n"
        "LTQ 151030,0905,03,96018,0008,2,0007,001234,000000000,000000002,-000000350\n"
        "LTQ 151030,0905,03,03018,0008,0,0000,000000,000001200,000000002,000000101\n"
        "SEC 001,002,0003,000000004,000000006,000000750,000000150,05\n"
        "ART 151030,000012,Jamón de bellota cortado ,001,0002,003,000099,0000200,000000000,"
        "000000750,000000150,0000007,0000000,05\n"
        "VND 0008,Ana                      ,000000100,000000200,000000150,000000003,000000004,000000750,"
        "000000005,000000000,01");
    EXPECT_EQ(texto("301015BK.dat"), texto("totales.dat"));

    Parametros.MonedaEuro = false;
    Parametros.DecimalesMoneda = 0;
    makeScript(path("dovrak1"), "");
    EscribirTotalesDat(false, day, "*");
    // Without decimals 12.6 is rounded to 13, and the ticket number is now 00017 instead of 03017.
    // The previous file survives as totales.ant.
    EXPECT_TRUE(texto("totales.dat").contains("CTQ 151030,0905,03,00017,0008,250301700013"));
    EXPECT_TRUE(texto("totales.ant").contains("250301701260"));
}

TEST_F(Totales, TheSelectionDecidesWhatIsWrittenAndMarked) {
    // Ticket 1 is late, 2 is already marked, 3 and 4 differ by typtic, and 5 belongs to the next
    // day. Ticket 4 is written only by a purge, which sets no marks and leaves no totales.dat,
    // only the day's copy.
    const struct {
        bool purga;
        const char *seleccion, *escritos, *atrasados, *marcas;
    } casos[] = {
        {false, "", "C2 C3 L2 L3", "C1 L1", "*,*,*,/,/"},
        {false, "*", "C2 C3 L2 L3", "", "/,*,*,/,/"},
        {false, "-", "C3 L3", "", "/,*,*,/,/"},
        {true, "", "C2 C3 C4 L2 L3 L4", "", "/,*,/,/,/"},
    };
    for (const auto& caso : casos) {
        for (const char* tabla : {"cabecera", "tickets"}) shop.execute(QString("delete from ") + tabla);
        // Late tickets go to a file named after today, so one left by the previous case would be
        // read as the result of this one.
        for (const char* final : {"BK.loc", "BK.loc.tmp"}) removeFile(path(hoy + final));
        removeFile(path("totales.dat"));
        vender(1, QDate(2029, 12, 31));
        vender(2, day, {{"reserv2", "*"}}, {{{"reserv2", "*"}}});
        // The header has no d_fecha, so only the text in fecha still tells its day.
        vender(3, day, {{"typtic", "5"}, {"d_fecha", {}}}, {{{"typtic", "5"}}});
        vender(4, day, {{"typtic", "2"}}, {{{"typtic", "2"}}});
        vender(5, day.addDays(1));
        EscribirTotalesDat(caso.purga, day, caso.seleccion);
        EXPECT_EQ(tiquets("301015BK.dat"), caso.escritos);
        EXPECT_EQ(hasMarker("totales.dat"), !caso.purga);
        EXPECT_EQ(hasMarker(hoy + "BK.loc") ? tiquets(hoy + "BK.loc") : "", caso.atrasados);
        // The headers and the lines must show the same marks, hence two matches in the joined
        // text.
        EXPECT_EQ(marcas("reserv2").count(caso.marcas), 2) << caso.seleccion;
    }
}

TEST_F(Totales, ADayWithoutRowsKeepsItsCopy) {
    vender(1, day);
    EscribirTotalesDat(false, day, "*");
    const QString copia = texto("301015BK.dat");
    for (const char* tabla : {"cabecera", "tickets"}) shop.execute(QString("delete from ") + tabla);
    EscribirTotalesDat(false, day, "*");
    EXPECT_EQ(texto("totales.dat"), "");
    // The emptied tables give an empty totales.dat, but the copy may be the last record of that
    // day and must not be overwritten.
    EXPECT_EQ(texto("301015BK.dat"), copia);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("No hay nada que escribir del 15/10/2030"));
}

TEST_F(Totales, AnArchivedDayKeepsItsCopy) {
    vender(1, day);
    EscribirTotalesDat(false, day, "*");
    makeFolder(path("S"));
    // The archive is taken after ticket 1 was written and marked. Once the tables are emptied,
    // that ticket is left only in the archive and in the day's copy.
    copyDatabase(Rutas.RutaBaseDatos, path("S/203010.mdb"));
    for (const char* tabla : {"cabecera", "tickets"}) shop.execute(QString("delete from ") + tabla);
    vender(2, day);  // late
    // The late ticket 2 comes out only with "-", so the two runs before it must not have marked
    // it. Every run reports the copy as failed and leaves it with ticket 1 alone.
    for (const auto& [seleccion, escritos] : {std::pair{"", "C1 L1"}, {"*", "C1 L1"}, {"-", "C2 L2"}}) {
        const ResultadoTotales resultado = EscribirTotalesDat(false, day, seleccion, day.addDays(1));
        EXPECT_EQ(resultado.fallidos, QStringList("301015BK.dat (logtessel.txt)"));
        EXPECT_EQ(tiquets("301015BK.dat"), "C1 L1");
        EXPECT_EQ(tiquets("totales.dat"), escritos);
    }
    EXPECT_EQ(marcas("reserv2"), "*|*");
    EXPECT_EQ(log().count("S/203010.mdb: "), 3);
}

TEST_F(Totales, AFileThatFailsMarksNothingAndStartsNothing) {
    vender(1, day.addDays(-1));
    vender(2, day);
    makeScript(path("dovrak2.exe"), "touch iniciado");
    // A folder in the place of today's file makes the writing of late ticket 1 fail. Neither
    // ticket may then be marked, not even the one of the day itself, or the next run would take
    // them as written.
    makeFolder(path(hoy + "BK.loc"));
    Estado.SistemaLibre = true;
    EXPECT_THROW(EscribirTotalesDat(false, day, {}), FileError);
    EXPECT_FALSE(marcas("reserv2").contains('*'));
    EXPECT_FALSE(hasMarker("iniciado"));
    // The flag must be back to true even when the call is left by an exception.
    EXPECT_TRUE(Estado.SistemaLibre);
}

TEST_F(Totales, TheChainGetsItsSales) {
    for (const auto& [barras, importe] :
         {std::pair{"2012345 x", 1.5}, {"2012345", 152.45}, {"2012345", -1.5}, {"20", 1.5}})
        add("gtarti", {{"fecha", day},
                       {"codi_ident", 1},
                       {"plu", 12},
                       {"txt_sub", barras},
                       {"pesetas", importe},
                       {"peso", 0.75}});
    Rutas.EnlaceMaj = true;
    Rutas.RutaMaj = path("out");
    const QString ventas = "bal_vte" + SufijoDiaJuliano();
    EXPECT_TRUE(EscribirTotalesDat(false, day, {}).fallidos.isEmpty());
    EXPECT_EQ(files(), ventas);
    // The amount in the barcode has five digits before the check digit: 984 gives 00984 and check
    // digit 4. 100001 does not fit, so zeros and check digit 1 stand there while the next field
    // keeps the full value. A txt_sub as short as "20" gives thirteen blanks.
    EXPECT_EQ(texto("out/" + ventas),
              "00001#000012#2012345009844#0000000984#000000150#00000750#00000\n"
              "00001#000012#2012345000001#0000100001#000015245#00000750#00000\n"
              "00001#000012#2012345-00984#-0000000984#-000000150#00000750#00000\n"
              "00001#000012#             #0000000984#000000150#00000750#00000");
    placeMarker(path("j0.txt"));
    EscribirTotalesDat(false, day, {});
    // The file is added to, not replaced: with j0.txt present the count goes from one to three.
    EXPECT_EQ(file(ventas).count("#2012345000001#"), 3);

    removeFile(path("out/" + ventas));
    makeFolder(path("out/" + ventas));
    // A failure at the chain's file is only reported; totales.dat is still written with its four
    // articles.
    EXPECT_EQ(EscribirTotalesDat(false, day, {}).fallidos, QStringList("MAJ"));
    EXPECT_EQ(files(), "") << "no lock is left";
    EXPECT_EQ(texto("totales.dat").count("ART "), 4);
}

TEST_F(Totales, ConvertersRunInTheirOrderAndAnOldResultIsNone) {
    vender(17, day);
    Parametros.LogSistema = true;
    for (const QString nombre : {"dovrak1.exe", "dovrak2.exe"})
        makeScript(path(nombre), "echo " + nombre + " $1 >> llamadas; exit 3");
    // While averia exists this converter runs but leaves no zlt100, which imitates a conversion
    // without a result.
    makeScript(path("xzlt100"), "echo xzlt100 $1 >> llamadas; [ -e averia ] || cp totales.dat zlt100");
    EXPECT_TRUE(EscribirTotalesDat(false, day, {}));
    // xzlt100 comes first and gets no date. The exit status 3 of the other two does not count as a
    // failure.
    EXPECT_EQ(texto("llamadas"), "xzlt100\ndovrak2.exe 15/10/30\ndovrak1.exe 15/10/30");
    EXPECT_TRUE(log().contains(LeerTextoIdioma(Txt::ConversionTotalesRealizada)));

    placeMarker(path("averia"));
    makeScript(path("dovrak1.exe"), "kill -9 $$");
    const ResultadoTotales resultado = EscribirTotalesDat(false, day, {});
    EXPECT_FALSE(resultado);
    // The zlt100 of the first run must not be taken for a new result. A converter killed by a
    // signal does count as failed, unlike one that ends with status 3.
    EXPECT_EQ(resultado.fallidos.join(u' '), "dovrak1.exe xzlt100.exe");
    EXPECT_TRUE(log().contains(LeerTextoIdioma(Txt::ConversionSinFichero)));

    makeScript(path("dovrak1.exe"), "true");
    // averia is still there, so xzlt100 would fail if it were needed for this day.
    EXPECT_TRUE(EscribirTotalesDat(false, day.addDays(1), {})) << "a closed day has nothing to convert";
    EXPECT_EQ(texto("totales.dat"), "");
}

}  // namespace

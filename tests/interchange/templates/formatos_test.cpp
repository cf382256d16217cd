/*
 * Pins down the small pieces an export line is made of: numbers, dates, times, ticket file names
 * and the template file itself. The first tests call the formatting functions directly; the later
 * ones write template files by hand and run them, since a template's reading shows only in the
 * line or the failure it leads to.
 */
#include "interchange/templates/nombres.h"
#include "interchange/templates/valores.h"
#include "tests/interchange/templates/exportshop.h"

TEST_F(ExportShop, NumbersFillTheirColumns) {
    const struct {
        double value;
        int width;
        const char *plain, *absolute;
    } cases[] = {
        {42, 5, "00042", "00042"},
        {-42, 5, "-0042", "00042"},
        {123456, 5, "23456", "23456"},
        {7.5, 3, "008", "008"},
        {-7.5, 3, "-08", "008"},
        {-0.4, 3, "000", "000"},
        {-123, 3, "123", "123"},
        {-12, 3, "-12", "012"},
        {-5, 1, "5", "5"},
        {1.005 * 100, 3, "101", "101"},
        {12.34 * 100, 4, "1234", "1234"},
        {1e16, 18, "010000000000000000", "010000000000000000"},
    };
    for (const auto& c : cases) {
        Parametros.ExportValorAbsoluto = false;
        EXPECT_EQ(FormatearValorCampo(c.value, c.width, true), c.plain);
        // FormatearValorDerecha drops the sign even while the setting is off; FormatearValorCampo
        // does so only when it is on.
        EXPECT_EQ(FormatearValorDerecha(c.value, c.width, true), c.absolute);
        Parametros.ExportValorAbsoluto = true;
        EXPECT_EQ(FormatearValorCampo(c.value, c.width, true), c.absolute);
    }
    EXPECT_EQ(FormatearValorDerecha("ABC", 5, false), "  ABC");
    // Text is cut at its end, unlike numbers, which lose their first digits.
    EXPECT_EQ(FormatearValorDerecha("ABCDEFG", 5, false), "ABCDE");
    EXPECT_EQ(formatic("12,5", 2, 7), "0012,50");
    // The decimals are filled in before the cut: 1234,50 in five columns leaves "1234,". With no
    // decimals the comma still stays, as in "05,".
    EXPECT_EQ(formatic("1234,5", 2, 5), "1234,");
    EXPECT_EQ(formatic("5", 0, 3), "05,");
    EXPECT_EQ(formatic("-1,5", 2, 6), "-01,50");
    EXPECT_EQ(formatic("-0,0001", 2, 5), "00,00");
}

TEST(ExportFormats, DatesAndTimes) {
    QStringList dates, times;
    // Layouts 0 to 8 are known; 9 gives an empty text, seen as the blank at the end. For times the
    // last known layout is 3.
    for (int layout = 0; layout <= 9; ++layout) dates << FormatearFechaExport("05/03/24", layout);
    for (int layout = 0; layout <= 4; ++layout) times << FormatearHoraExport("09:45:12", layout);
    EXPECT_EQ(dates.join(u' '),
              "05/03/24 03/05/24 05/03/2024 03/05/2024 050324 030524 05032024 03052024 05-03-24 ");
    EXPECT_EQ(times.join(u' '), "09:45 0945 09-45 09 ");
}

TEST_F(ExportShop, TicketFilesAreNamedByThePattern) {
    const RegNombreTiquet ticket{-3, 5, 1234, 2, 17, 8};
    // A run of one letter sets the digits: TT takes 34 from 1234, BB fills 3 up to 03. Small
    // letters count as capitals, other characters are left out, and the scale's minus is dropped.
    // The day and the month, A for October, form the ending.
    const std::pair<const char*, const char*> cases[] = {
        {"bbtttt", "031234"}, {"BBXCCVV", "0321708"}, {"BBSSBB", "030503"},
        {" B-TT/", "334"},    {"SY", "55"},           {"", ""},
    };
    for (const auto& [pattern, name] : cases) {
        Parametros.PatronFicheroTiquets = pattern;
        EXPECT_EQ(NombreFicheroTiquet(ticket, {2024, 10, 5}), name + QString(".05A"));
        // The call leaves the setting itself in capitals.
        EXPECT_EQ(Parametros.PatronFicheroTiquets, QString(pattern).toUpper());
    }
}

TEST_F(ExportShop, ATemplateComesBackAsItWasWritten) {
    const Plantilla written{"v.csv",
                            TipoPlantilla::Cabeceras,
                            true,
                            {3, "A", ""},
                            {{1, 6, "0  Texto Libre", " a,ñ"}, {7, 19, "13 EAN13", "0113"}}};
    GuardarPlantilla(written);
    // The plus behind the type stands for conTienda, and ñ is written as the single byte F1.
    EXPECT_EQ(readFile(path("etc/v.csv.fet")),
              "4+\r\n3,\"A\",\"\"\r\n\"1\",\"6\",\"0  Texto Libre\",\" a,\xF1\"\r\n\"7\",\"19\",\"13 "
              "EAN13\",\"0113\"\r\n");
    // Folders in front of the name are dropped, with either kind of slash.
    EXPECT_EQ(LeerPlantillaFet("c:\\x/..\\v.csv"), written);
}

TEST_F(ExportShop, ElementsAreLaidOutByTheirStart) {
    add("gtarti", {{"fecha", day}, {"plu", 7}});
    // Gaps are filled with blanks up to the next start. Of two elements starting at 5 the later
    // record comes first and pushes the other to column 6. The unknown code 25 writes nothing, nor
    // does an element that ends before it starts. A code that is no number counts as free text,
    // and one record may spread over several lines.
    const std::pair<QStringList, const char*> cases[] = {
        {{R"("8","10","0","x")", R"("1","3","0","ab")"}, "ab     x  "},
        {{R"("5","5","0","a")", R"("5","5","0","b")", R"("3","3","0","c")"}, "  c ba"},
        {{R"("1","2","25 ?","")", R"("4","5","2  PLU","")", R"("7","9","25","")"}, "   07 "},
        {{R"("1","1","libre","ő")", R"("9","3","2","")"}, "?"},
        {{"1,2", "2", R"("")", ""}, "07"},
    };
    for (const auto& [records, line] : cases) {
        replaceTextLines(path("etc/a.fet"), QStringList{"1"} + records);
        EXPECT_EQ(exported("a"), line);
    }
}

TEST_F(ExportShop, ABadTemplateFailsItsRun) {
    add("gtarti", {{"fecha", day}});
    makeTemplate("good", 4, {{1, 5}});
    // The type must be a bare known number. After it come complete records with closed quotes and
    // a bounded width; a combined template needs two names that lead to usable templates, so it
    // cannot name itself as its header.
    const std::pair<const char*, TextId> cases[] = {
        {"", Txt::TipoExportacionNoValido},
        {"8", Txt::TipoExportacionNoValido},
        {"+4", Txt::TipoExportacionNoValido},
        {"1.5", Txt::TipoExportacionNoValido},
        {"1", Txt::FicheroExportacionNoValido},
        {"4\n1,\"\",\"\"", Txt::FicheroExportacionNoValido},
        {"4\n1,\"\"", Txt::FicheroExportacionNoValido},
        {"1\n\"1\",\"2\",\"0\"", Txt::FicheroExportacionNoValido},
        {"1\n\"1\",\"2\",\"0\",", Txt::FicheroExportacionNoValido},
        {"1\n\"1\",\"2\",\"0\",\"a", Txt::FicheroExportacionNoValido},
        {"1\n1,2,0\n3,4,2,\"\"\n5", Txt::FicheroExportacionNoValido},
        {"1\n1,999999999,2,\"\"", Txt::FicheroExportacionNoValido},
        {"6\ngood", Txt::FicheroCombinadoNoValido},
        {"6\ngood\nmissing", Txt::FicheroCombinadoNoValido},
        {"6\nbad\ngood", Txt::FicheroCombinadoNoValido},
    };
    for (const auto& [text, told] : cases) {
        replaceText(path("etc/bad.fet"), text);
        EXPECT_EQ(exported("bad"), LeerTextoIdioma(told)) << text;
    }
    EXPECT_EQ(log().count("Error al exportar bad:"), qsizetype(std::size(cases)));
    // This is the template file that the name ".." leads to once ".fet" is appended.
    replaceText(path("etc/...fet"), "1");
    for (const char* name : {"missing", "..", "x\\"})
        EXPECT_EQ(exported(name), LeerTextoIdioma(Txt::FicheroExportacionNoValido));
    EXPECT_EQ(files(), "");
}

/*
 * Writes the settings file with GuardarParametros, alters or shortens it, and reads it back with
 * LeerParametros. The two work through the shared Parametros, so each write starts from whatever
 * the step before left there. Reading is tolerant of odd single values and of files that lack some
 * of the last lines, which it completes on disk. A file with a wrong first line, a missing number
 * or an unlikely length is fatal instead and stays untouched. Crea_fichero_ini covers the case of
 * no file at all.
 */
#include "core/settings/codificar.h"
#include "core/settings/ficheroparametros.h"
#include "core/texts/textos.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "tests/support/programfolder.h"

class Configuracion : public InProgramFolder {
  protected:
    // The texts must be loaded before a test runs, because the damaged file test compares the
    // fatal message with a text of the current language.
    Configuracion() { CargarTextosIdioma(); }

    QStringList lines() const { return readTextLines(Rutas.RutaParametros); }
    // The value ends at the first comma that a quote follows, so commas inside a value do no harm
    // and its own quotes stay: the line "5","x" gives "5" with the quotes.
    QString value(int line) const { return lines()[line].section(",\"", 0, 0); }

    // The written file with one value changed, or cut after a number of lines.
    void writeWith(int line, const QString& value, qsizetype count = 147) {
        // A fresh write of Parametros comes first, so values that an earlier readWith understood
        // are in the file again and one change does not undo another.
        GuardarParametros();
        QStringList changed = lines();
        changed[line] = value + ",\"x\"";
        replaceTextLines(Rutas.RutaParametros, changed.first(count));
    }
    void readWith(int line, const QString& value, qsizetype count = 147) {
        writeWith(line, value, count);
        LeerParametros();
    }
};

TEST_F(Configuracion, TheScrambleIsItsOwnInverse) {
    // Each of these characters moves up by 47: 0 has code 48 and becomes 95, the underscore, and 9
    // goes from 57 to 104, an h.
    EXPECT_EQ(CodificarTexto("0189"), "_`gh");
    QString all;
    for (int c = 32; c < 256; ++c) all += QChar(c);
    EXPECT_EQ(DecodificarTexto(CodificarTexto(all)), all);
}

TEST_F(Configuracion, WritesTheLinesOfTheFile) {
    Parametros.NombreEmpresa = "Carnes \"Luis\"\r\nCalle Mayor";
    Parametros.RecepcionContinua = true;
    Parametros.IntervaloRecepcion = "30  sec";
    GuardarParametros();
    EXPECT_EQ(lines().size(), 147);
    const std::pair<int, const char*> expected[] = {
        {1, "0,\"Idioma \""},
        {2, "\"Carnes Luis||Calle Mayor\",\"Nombre de la Empresa\""},
        {8, "#TRUE#,\"Ethernet(#TRUE#) o RS-232(#FALSE#)\""},
        {9, "\"19200,E,8,1,1\",\"Parametros del Puerto Serie RS-232 Weylo\""},
        {13, "\"30  sec\",\"Intervalo de Recepción de Tiquets\""},
        {34, "0,\"Reservado\""},
        {35, "\"Euro\",\"Moneda a Utilizar (Nacional/Euro)\""},
        {44, "\"0\",\"Reservado\""},
        {47, "#TRUE#,\"Reservado\""},
        {48, "25,\"Hora de Cierre\""},
        {49, "61,\"Minuto de Cierre\""},
        {72, "\"\",\"Comando Libre - Linea de comandos\""},
        {138, "0,\"J5 / J4 COD\""},
        {146, "0,\"Versión 00L-??? o posterior\""},
    };
    for (const auto& [line, text] : expected) EXPECT_EQ(lines()[line], text) << line;
    // GuardarParametros also writes these two small files, with numbers that have a blank on both
    // sides and lines that end in CR LF.
    EXPECT_EQ(readText(path("inftot.ini")), " 0 \r\n 0 \r\n");
    EXPECT_EQ(readText(path("ser.cfg")), "\r\n 0 \r\n");
}

TEST_F(Configuracion, ComesBackAsItWasWritten) {
    Parametros.UsuariosActivos = true;
    Parametros.IdiomaActual = 1000;
    Parametros.NombreEmpresa = "Luis\r\nMayor 3";
    Parametros.SerieKD40 = "9600,N,7,1,3";
    Parametros.HoraCierre = 22;
    Parametros.MinutoCierre = 25;
    Parametros.ComandoLibreLinea[4] = "copia.sh \\tmp";
    Parametros.ModemCadena[2] = "ATZ";
    Parametros.PuertoLQ7 = 4;
    Parametros.IpVektaQN = "10.1.2.3";
    Parametros.PuertoVektaQN = 3307;
    Parametros.DiasTotales = 30;
    Parametros.MonedaEuro = false;
    Parametros.DecimalesMoneda = 2;
    GuardarParametros();
    const QStringList written = lines();
    // Without this reset the values would still be in memory and the test would pass even if
    // nothing were read.
    Parametros = {};
    LeerParametros();
    EXPECT_TRUE(Parametros.UsuariosActivos);
    EXPECT_EQ(Parametros.NombreEmpresa, "Luis\r\nMayor 3");
    EXPECT_EQ(Parametros.PuertoTcpIp, "3307");
    EXPECT_EQ(Parametros.IpBalanzaActual, "10.1.2.3");
    // Language 1000 came from the file and the test loads no texts itself, so LeerParametros must
    // have loaded them again.
    EXPECT_EQ(LeerTextoIdioma(Txt::BaseDatos), "Database");
    EXPECT_TRUE(Temporizadores.TmrCierre.Activo());
    EXPECT_FALSE(Temporizadores.TmrGranTotal.Activo());
    GuardarParametros();
    EXPECT_EQ(lines().mid(1), written.mid(1)
                                  .replaceInStrings("\"\",\"Exportación - Path\"",
                                                    '"' + Rutas.RutaTrabajo + "\",\"Exportación - Path\"")
                                  .replaceInStrings("\"\",\"Nombre Fichero Tiquets\"",
                                                    "\"BBTTTT\",\"Nombre Fichero Tiquets\"")
                                  .replaceInStrings("\"0\",\"Vacuno", "\"1\",\"Vacuno"));
}

TEST_F(Configuracion, ExportsStayInAWorkFolderThatTheFileCannotName) {
    // The Greek letters do not survive in the file, so the path read back would be a different
    // folder; the export path has to end up as the work folder all the same.
    Parametros.ExportRuta = Rutas.RutaTrabajo = "/srv/Πωλήσεις";
    GuardarParametros();
    LeerParametros();
    EXPECT_EQ(Parametros.ExportRuta, Rutas.RutaTrabajo);
}

TEST_F(Configuracion, OneValueReadsAs) {
    // An empty address falls back to the own machine and brings port 3306 with it.
    readWith(136, "\"\"");
    EXPECT_EQ(Parametros.IpBalanzaActual, "127.0.0.1");
    EXPECT_EQ(Parametros.PuertoVektaQN, 3306);
    // Values outside what is accepted are replaced, not refused: 1 retry becomes 3, and modem port
    // 7 further down becomes 1.
    readWith(133, "1");
    EXPECT_EQ(Parametros.Reintentos, 3);
    readWith(132, "0");
    EXPECT_TRUE(Parametros.FamiliasFijas);
    readWith(95, "7");
    EXPECT_EQ(Parametros.ModemPuerto, 1);
    readWith(121, "");
    EXPECT_EQ(Parametros.PuertoN20, 1);
    // An empty value is not the same as false: here it reads as true, and for PuertoN20 above as
    // 1.
    readWith(86, "");
    EXPECT_TRUE(Parametros.EnvioDirectoAscii);
    readWith(91, "#TRUE#");
    EXPECT_TRUE(Parametros.KD40EnlaceDirecto);

    Parametros.RecepcionContinua = true;
    // The unit is known by its beginning in either case, and a bare number means minutes. One
    // digit is followed by four blanks, two digits by two and three by one. A zero or an unknown
    // unit such as "mes", although it starts with m, gives 30 seconds.
    for (const auto& [typed, understood] : {std::pair{"5 minutos", "5    min"},
                                            {"10", "10  min"},
                                            {"90 Sekunden", "90  sec"},
                                            {" 3m. ", "3    min"},
                                            {"120 sec", "120 sec"},
                                            {"1 mes", "30  sec"},
                                            {"0 sec", "30  sec"}}) {
        readWith(13, u"\"%1\""_qs.arg(typed));
        EXPECT_EQ(Parametros.IntervaloRecepcion, understood) << typed;
    }
}

TEST_F(Configuracion, OlderFilesAreCompleted) {
    // An older file names its language in words and lacks the last line. Reading turns the name
    // into the number 1000 and writes the file again with all 147 lines.
    readWith(1, "\"English\"", 146);
    EXPECT_EQ(Parametros.IdiomaActual, 1000);
    EXPECT_EQ(value(1), "1000");
    EXPECT_EQ(lines().size(), 147);

    readWith(116, "1", 117);
    EXPECT_TRUE(Parametros.KD40CuatroLineas);
    EXPECT_FALSE(Parametros.UsarZemoNet);
    EXPECT_EQ(lines().size(), 147);

    // Settings that used to be marker files are taken over when the lines for them are missing;
    // zemo9600.txt is removed once Orbel9600 holds its meaning.
    placeMarker(path("zemo9600.txt"));
    placeMarker(path("upper.txt"));
    readWith(76, "\"\"", 140);
    EXPECT_TRUE(Parametros.Orbel9600);
    EXPECT_FALSE(isPlainFile(path("zemo9600.txt")));
    EXPECT_EQ(Parametros.DiasTotales, 5);
    EXPECT_EQ(value(76), "\"5\"");
}

TEST_F(Configuracion, ADamagedFileIsFatal) {
    const auto refused = [&](int line, const QString& value, qsizetype count = 147) {
        writeWith(line, value, count);
        // Taken after the damage is written, so the comparison shows that a refused read repairs
        // or completes nothing.
        const QStringList before = lines();
        EXPECT_EQ(fatalText(LeerParametros), LeerTextoIdioma(Txt::ConfiguracionDanada)) << line;
        EXPECT_EQ(lines(), before);
    };
    refused(0, "\"12345678\"");
    refused(0, "\"________\"");
    refused(3, "");
    // This number is larger than a 32-bit integer can hold, whose limit is 2147483647.
    refused(53, "\"99999999999\"");
    // Eighty lines are too few to be an older file, whereas the 117 lines of the test above are
    // completed.
    refused(1, "0", 80);
    QStringList many(153, "0,\"\"");
    // With a valid first line, the number of lines, 153, is what remains to be refused.
    many[0] = lines()[0];
    replaceTextLines(Rutas.RutaParametros, many);
    EXPECT_THROW(LeerParametros(), FatalError);
    replaceText(Rutas.RutaParametros, "");
    EXPECT_THROW(LeerParametros(), FatalError);
}

TEST_F(Configuracion, AFirstRunTakesTheDefaults) {
    Crea_fichero_ini();
    EXPECT_EQ(lines().size(), 147);
    EXPECT_EQ(Parametros.IpBalanzaActual, "127.0.0.1");
    EXPECT_EQ(Parametros.PuertoTcpIp, "3306");
}

TEST_F(Configuracion, TheFirstRunOfAJobAsksNobody) {
    int asked = 0;
    // The answer is true each time, as if the person accepted the settings, and the counter tells
    // how often the question came.
    Areas.PedirParametros = [&] { return ++asked > 0; };
    {
        // The scope ends with the block, so the second Crea_fichero_ini runs with somebody present
        // again and asks once.
        const AttendanceScope job(Attendance::Nobody);
        Crea_fichero_ini();
    }
    EXPECT_EQ(asked, 0);
    EXPECT_EQ(lines().size(), 147);
    // The file must go, or the next call would not be a first run.
    QFile::remove(Rutas.RutaParametros);
    Crea_fichero_ini();
    EXPECT_EQ(asked, 1);
}

TEST_F(Configuracion, AllShopsExportAsTheLauncherSays) {
    replaceTextLines(path("tesselmulti.ini"), {"\"a\",\"\"", "0,\"\"", "0,\"\"", "4,\"\"", "1,\"\"",
                                               "\"p\",\"\"", "\"n\",\"\"", "#TRUE#,\"\"", "#FALSE#,\"\""});
    LeerParametros();
    EXPECT_EQ(Parametros.ExportFormatoFecha, 4);
    EXPECT_EQ(Parametros.ExportFormatoHora, 1);
    EXPECT_EQ(Parametros.ExportSignoNegativo, "n");
    EXPECT_TRUE(Parametros.ExportValorAbsoluto);
    EXPECT_FALSE(Parametros.ExportSoloDiario);
}

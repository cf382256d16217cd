/*
 * Runs whole nights with the real program: collect, export, upload by FTP, convert the totals,
 * back up and start the closing script, then adds up what has arrived. One step after another is
 * broken to see that the exit code tells it and the other steps still happen. The later tests
 * follow the marks in reserv3, which are set once the listed templates have had the tickets, and
 * the totals files of single days.
 */
#include "tests/automation/endofday/noche.h"

namespace {

// A shop with all that the end of the day can serve.
class NocheEntera : public Noche {
  protected:
    NocheEntera() {
        atScale({"bench", "reload"});
        atScale({"sell", "5"});
        Parametros.BackupTrasTotales = true;
        Parametros.RutaBackup = path("copias");
        GuardarParametros();
        makeTemplate("ventas.txt", 5, {{4, 5}, {9, 8}});
        makeTemplate("cabeceras.txt", 4, {{1, 5}, {7, 8}});
        replaceTextLines(path("pathmaj.txt"), {path("maj")});
        // The list is written under another name and then renamed, so whoever waits for al_final
        // finds it complete.
        replaceText(path("end_day.bat"), "ls copias > al_final.tmp; mv al_final.tmp al_final\n");
        arreglar();
    }

    void arreglar() {
        cuentaFtp(LeerClaveBalanza());
        replaceTextLines(path("end_day.ini"), {"ventas.txt", "cabeceras.txt"});
        // The converter also lists what exists while it runs, which later shows its place between
        // the exports and the backup.
        makeScript(path("xzlt100.exe"), "cp totales.dat zlt100; ls ventas.txt copias > al_convertir");
        // Copies left by an earlier case would let a failed backup pass.
        QDir(path("copias")).removeRecursively();
        for (const char* carpeta : {"maj", "copias"}) makeFolder(path(carpeta));
        for (const char* fichero : {"logtessel.txt", "al_final"}) removeFile(path(fichero));
    }

    void esperarFinal() {
        EXPECT_TRUE(hasMarker("recok.dat"));
        // The script may outlast the program, so its file is waited for. A .mdb in it shows that
        // the backup was made before the script ran.
        ASSERT_TRUE(eventually([&] { return hasMarker("al_final"); }));
        EXPECT_TRUE(readText(path("al_final")).contains(".mdb"));
        EXPECT_FALSE(hasMarker("maj/BAL_VTE.LCK"));
    }

    const QString hoy = QDate::currentDate().toString("ddMMyy");
};

TEST_F(NocheEntera, EverySaleArrives) {
    atScale({"sell", "200"});
    ASSERT_EQ(trabajo("/01SZ"), 0);
    esperarFinal();
    for (const QString nombre : {"ventas", "cabeceras"})
        EXPECT_EQ(atScale({"unzip", "-p", servidor + hoy + nombre + ".zip", nombre + ".txt"}),
                  readText(path(nombre + ".txt")).trimmed());
    // Nothing after "copias:" means that there is no backup yet; the double space comes from the
    // blank line that ls puts before a folder.
    EXPECT_EQ(readTextLines(path("al_convertir")).join(u' '), "ventas.txt  copias:")
        << "after the exports, before the backup";
    EXPECT_EQ(readFile(path("zlt100")), readFile(path("totales.dat")));
    EXPECT_EQ(enCarpeta(path("maj")).size(), 1);

    QMap<QString, qint64> centimos;
    for (const QString& linea : readTextLines(path("zlt100"))) {
        const QString clase = linea.left(3);
        // CTQ carries its amount in the last five characters. In the other records it is a field
        // counted from the end: the last for LTQ, the second last for SEC and the fourth last for
        // the rest. The second `section` keeps that one field and drops those after it.
        centimos[clase] +=
            (clase == "CTQ" ? linea.right(5)
                            : linea.section(u',', clase == "LTQ"   ? -1
                                                  : clase == "SEC" ? -2
                                                                   : -4)
                                  .section(u',', 0, 0))
                .toLongLong();
    }
    const auto suma = [&](const QString& de) {
        // `de` closes the brackets opened here and ends with the name of the date column, which is
        // then compared with today. The factor 100 turns the sum into cents, like those of the
        // file.
        return enTienda(
                   u"select round(100*sum(%1='%2'"_qs.arg(de, QDate::currentDate().toString(Qt::ISODate)))
            .toLongLong();
    };
    EXPECT_GT(readText(path("zlt100")).count("CTQ "), 190);
    EXPECT_EQ(centimos["CTQ"], suma("max(importe,0))) from cabecera where typtic in ('1','5') and d_fecha"));
    EXPECT_EQ(centimos["LTQ"], suma("amount)) from tickets where typtic in ('1','5') and d_fecha"));
    EXPECT_EQ(centimos["SEC"], suma("pesetas)) from gtsecs where fecha"));
    EXPECT_EQ(centimos["ART"], centimos["SEC"]);
    EXPECT_EQ(enTienda("select count(*) from cabecera where typtic='1' and reserv2<>'*'"), "0");
}

TEST_F(NocheEntera, OneBrokenThingCostsNoOther) {
    const auto ftp = [](const char* orden) { return [=] { atScale({"bench", orden, "ftp"}); }; };
    const struct {
        const char* causa;
        // `reponer` is needed just for a server that was stopped or paused; the other faults are
        // put right by `arreglar` when the next case starts.
        std::function<void()> romper, reponer = [] {};
    } casos[] = {
        {" por FTP: 127.0.0.1: Could", ftp("stop"), ftp("start")},
        {" por FTP: 127.0.0.1: Timeout", ftp("pause"), ftp("resume")},
        {" por FTP: 127.0.0.1: Login denied", [&] { cuentaFtp("otra-clave"); }},
        {"Error al exportar falta",
         [&] {
             replaceTextLines(path("end_day.ini"), {"falta", "ventas.txt"});
         }},
        {"Error en la carpeta MAJ", [&] { QDir(path("maj")).removeRecursively(); }},
        {"Error en el conversor",
         [&] { QFile::setPermissions(path("xzlt100.exe"), QFile::ReadOwner | QFile::WriteOwner); }},
    };
    for (const auto& caso : casos) {
        SCOPED_TRACE(caso.causa);
        arreglar();
        caso.romper();
        EXPECT_EQ(trabajo("/01SZ"), 2);
        caso.reponer();
        esperarFinal();
        EXPECT_EQ(log().count(caso.causa), 1) << log().toStdString();
        // The upload of cabeceras.zip is named in the log just when the FTP server or account was
        // the fault.
        EXPECT_EQ(log().contains("cabeceras.zip"), QString(caso.causa).contains("FTP"));
        EXPECT_FALSE(log().contains("otra-clave"));
        EXPECT_TRUE(readText(path("totales.dat")).contains("VND "));
    }
}

TEST_F(NocheEntera, OnlyWhatThisRunWroteGoesUpAndIsMarkedThen) {
    placeMarker(path("nozip.txt"));
    // An old file with the template's name is no result of this run and must not be sent.
    replaceText(path("ventas.txt"), "de ayer");
    EXPECT_EQ(trabajo("/01END_DAY"), 0);
    EXPECT_EQ(enCarpeta(servidor), QStringList());

    ASSERT_EQ(trabajo("/01PEEKTOT"), 0);
    const QString marcadas = "select count(*) from tickets where reserv3='SI'";
    makeFolder(servidor + "ventas.txt");
    EXPECT_EQ(trabajo("/01END_DAY1"), 2) << log().toStdString();
    EXPECT_EQ(enTienda(marcadas), "0");
    QDir().rmdir(servidor + "ventas.txt");
    EXPECT_EQ(trabajo("/01END_DAY1"), 2) << "yesterday's sales came today, and are in no file";
    EXPECT_NE(enTienda(marcadas), "0");
    EXPECT_EQ(readTextLines(servidor + "ventas.txt"), readTextLines(path("ventas.txt")));
}

TEST_F(Noche, EachTemplateGetsEveryTicketAndThenTheyAreMarked) {
    makeBigShop({.articles = 20, .tickets = 5, .days = 1, .lastDay = QDate::currentDate()});
    placeMarker(path("nozip.txt"));
    for (const QString nombre : {"lin", "uno.txt", "dos.txt"}) makeTemplate(nombre, 5, {{4, 5}, {9, 8}});
    makeTemplate("cab", 4, {{1, 5}});
    joinTemplates("todo.txt", "cab", "lin");
    replaceTextLines(path("end_day.ini"), {"uno.txt", "todo.txt", "dos.txt"});
    const QString marcadas = "select count(*) from tickets where reserv3='SI'";
    EXPECT_EQ(trabajo("/01END_DAY1"), 0);
    const QString lineas = enTienda("select count(*) from tickets");
    EXPECT_EQ(enTienda(marcadas), lineas);
    for (const QString nombre : {"uno.txt", "dos.txt"})
        EXPECT_EQ(QString::number(readTextLines(servidor + nombre).size()), lineas);
    EXPECT_EQ(readTextLines(servidor + "todo.txt").size(), 5 + lineas.toInt());

    Database::open(Rutas.RutaBaseDatos).execute("update tickets set reserv3='NO'");
    removeFile(servidor + "dos.txt");
    makeFolder(servidor + "dos.txt");
    EXPECT_EQ(trabajo("/01END_DAY1"), 2) << log().toStdString();
    EXPECT_EQ(enTienda(marcadas), "0");
    removeFile(path("uno.txt"));
    QDir().rmdir(servidor + "dos.txt");
    // uno.txt is named with a path and in capitals, and still counts as the template that has had
    // its tickets; only dos.txt is written.
    replaceTextLines(path("end_day.ini"), {"dos.txt", "..\\UNO.TXT"});
    EXPECT_EQ(trabajo("/01END_DAY1"), 0);
    EXPECT_FALSE(hasMarker("uno.txt")) << "it has them already";
    EXPECT_EQ(QString::number(readTextLines(servidor + "dos.txt").size()), lineas);
    EXPECT_EQ(enTienda(marcadas), lineas);

    Database::open(Rutas.RutaBaseDatos).execute("update tickets set reserv3='NO'");
    removeFile(path("etc/dos.txt.fet"));
    EXPECT_EQ(trabajo("/01END_DAY1"), 2);
    EXPECT_EQ(enTienda(marcadas), "0") << "they wait for it too";

    makeTemplate("cabs.txt", 4, {{1, 5}});
    replaceTextLines(path("end_day.ini"), {"todo.txt", "cabs.txt"});
    Database::open(Rutas.RutaBaseDatos).execute("update cabecera set reserv3='NO'");
    removeFile(path("todo.txt"));
    removeFile(servidor + "todo.txt");
    makeFolder(servidor + "todo.txt");
    EXPECT_EQ(trabajo("/01END_DAY1"), 2);
    QDir().rmdir(servidor + "todo.txt");
    // The tickets are in the local file since the run before. This one sends that file without
    // adding them again, so it still has five headers and the lines.
    EXPECT_EQ(trabajo("/01END_DAY1"), 0);
    EXPECT_EQ(readTextLines(servidor + "todo.txt").size(), 5 + lineas.toInt()) << "it grew, and goes up late";
    removeFile(servidor + "todo.txt");
    EXPECT_EQ(trabajo("/01END_DAY1"), 0);
    EXPECT_FALSE(isPlainFile(servidor + "todo.txt")) << "the server has had it";

    Database tienda = Database::open(Rutas.RutaBaseDatos);
    tienda.execute("update cabecera set reserv3='NO'");
    tienda.execute("create trigger t before update on cabecera begin select raise(abort,''); end");
    EXPECT_NE(trabajo("/01END_DAY1"), 0);
    EXPECT_EQ(readTextLines(path("todo.txt")).size(), 5 + lineas.toInt()) << "the next run brings them";
}

TEST_F(Noche, DaysNeverWrittenAreWrittenOnce) {
    makeBigShop({.articles = 20, .tickets = 12, .days = 3, .lastDay = {2026, 3, 4}});
    // Twelve tickets over three days are four a day, so rows 5 and 6 both fall on the second day,
    // of which three tickets are counted below.
    Database::open(Rutas.RutaBaseDatos).execute("update cabecera set stpetic='64' where rowid=5");
    Database::open(Rutas.RutaBaseDatos).execute("update cabecera set typtic='12' where rowid=6");
    makeScript(path("dovrak2.exe"), "echo $1 >> llamadas");
    const auto ficheros = [&] {
        QStringList todos;
        // The time of the last change goes with the name, so a file written again with the same
        // content shows as well.
        for (const QFileInfo& fichero : QDir(folder.path()).entryInfoList({"*BK.*", "totales.*"}))
            todos << fichero.fileName() + fichero.lastModified().toString("mmsszzz");
        return todos;
    };
    // The first day's tickets came in behind the others.
    Database::open(Rutas.RutaBaseDatos)
        .execute("update cabecera set rowid=rowid+100 where d_fecha<'2026-03-03'");
    // Rows 1 to 4 now stand behind row 12, yet the calls checked below come in the order of the
    // dates.
    ASSERT_EQ(trabajo("/01TOTDAT1"), 0);
    for (const auto& [dia, tiquets] : {std::pair{"260302", 4}, {"260303", 3}, {"260304", 4}})
        EXPECT_EQ(readText(path(dia + u"BK.dat"_qs)).count("CTQ "), tiquets);
    const QStringList antes = ficheros();
    EXPECT_EQ(trabajo("/01TOTDAT1"), 0);
    EXPECT_EQ(ficheros(), antes);
    // A day that is asked for by name is written although its file exists, hence the fourth call.
    EXPECT_EQ(trabajo("/01TOTDAT203/03/2026"), 0);
    EXPECT_EQ(readTextLines(path("llamadas")).join(u' '), "02/03/26 03/03/26 04/03/26 03/03/26");

    removeFile(path("dovrak2.exe"));
    EXPECT_EQ(trabajo("/01TOTDAT2"), 0);
    makeFolder(path("260305BK.dat"));
    EXPECT_EQ(trabajo("/01TOTDAT205/03/26"), 1);
}

}  // namespace

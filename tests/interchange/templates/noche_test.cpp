/*
 * Runs the real program as a separate process against a scale and checks that its nightly export
 * gives each ticket once, whatever interrupts it. Settings, templates and the list in end_day.ini
 * go to disk first, because the started program reads them there. After the jobs the tests look at
 * the files, the marks in reserv3, the exit code and the log.
 */
#include <QRandomGenerator>

#include "core/settings/ficheroparametros.h"
#include "interchange/templates/catalogo.h"
#include "tests/interchange/templates/exportshop.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"
#include "tests/support/smalldisk.h"

// The real program, started as the night starts it, beside a scale that has sold yesterday and today.
class Night : public WithPrograms {
  protected:
    Night() {
        CargarTextosIdioma();
        Parametros.IpVektaQN = "127.0.0.1";
        Parametros.ExportRuta = path("out");
        Parametros.ExportSoloDiario = false;
        // The started process sees only saved settings, so a change to Parametros needs this call
        // before the next job.
        GuardarParametros();
        makeFolder(path("out"));
        atScale({"bench", "reload"});
        makeTemplate("cab", 4, {{0, 1, "C"}, {11, 8}, {8, 5}, {1, 5}, {4, 2}, {7, 7}});
        // Wide, so that a few thousand tickets are appended in many groups.
        makeTemplate("lin", 5, {{16, 24, "0326"}, {5, 2}, {9, 7}, {17, 5000}});
        joinTemplates("todo", "cab", "lin");
        // Blanks around a name and empty lines in the list must do no harm.
        replaceTextLines(path("end_day.ini"), {" todo ", ""});
    }

    int job(const QString& command) { return run("TesselQN", {command}); }
    QString log() const { return readText(path("logtessel.txt")); }

    QString pending() const {
        return enTienda(
            "select count(*) from (select reserv3 from cabecera union all select reserv3 from tickets) "
            "where reserv3<>'SI'");
    }

    // The appended file holds just what one run over all tickets writes.
    void expectEveryTicketOnce() {
        EXPECT_EQ(pending(), "0");
        // A template under another name writes all tickets afresh in one run; a ticket lost,
        // doubled or out of order in the appended file makes the two differ.
        joinTemplates("whole", "cab", "lin");
        ASSERT_FALSE(ExportarFichero("whole").fallo);
        EXPECT_TRUE(readFile(path("out/todo")) == readFile(path("out/whole")));
        // The added line break lets the first header be counted like the others.
        EXPECT_EQ(QString::number(readText(path("out/todo")).prepend(u'\n').count("\nC ")),
                  enTienda("select count(*) from cabecera"));
    }
};

TEST_F(Night, EveryElementIsWrittenAndTheAmountsAddUp) {
    constexpr int width = 14;
    const struct {
        // The amount is the element's place in the catalogue, from 0. With columns of 14 and a
        // blank, place 9 starts at offset 135.
        int type, amount;
        const char* sum;
    } types[] = {
        {1, 9, "sum(pesetas) from gtarti"},
        {2, 9, "sum(pesetas) from gtsecs"},
        {3, 7, "sum(pesetas) from gtvend"},
        {4, 7, "sum(importe) from cabecera"},
        {5, 9, "sum(amount) from tickets where lincan<>'1'"},
        {7, 7, "sum(importe) from gthora"},
    };
    QStringList names;
    for (const auto& one : types) {
        QList<TemplateColumn> all;
        for (const ElementoCatalogo& element : CatalogoDe(TipoPlantilla(one.type)).elementos)
            all.append({element.codigo, width, "0113"});
        makeTemplate(names.emplace_back(QString::number(one.type)), one.type, all);
    }
    replaceTextLines(path("end_day.ini"), names);
    ASSERT_EQ(job("/01SZ"), 0);

    for (const auto& one : types) {
        qint64 cents = 0;
        for (const QString& line : readTextLines(path("out/" + QString::number(one.type)))) {
            // The last element has no blank behind it, hence the one added.
            EXPECT_EQ(line.size() + 1, CatalogoDe(TipoPlantilla(one.type)).elementos.size() * (width + 1));
            cents += line.mid(one.amount * (width + 1), width).toLongLong();
        }
        EXPECT_GT(cents, 0);
        EXPECT_EQ(QString::number(cents), enTienda(u"select round(100*(select %1))"_qs.arg(one.sum)))
            << one.type;
    }
}

TEST_F(Night, NewSalesAreAppendedOnce) {
    for (int night = 0; night < 3; ++night) {
        ASSERT_EQ(job("/01PEEKTOT"), 0);
        EXPECT_NE(pending(), "0");
        ASSERT_EQ(job("/01END_DAY1"), 0);
        expectEveryTicketOnce();
        // Five more sales give the next round something pending.
        atScale({"sell", "5"});
    }
}

TEST_F(Night, KillsNeitherDoubleNorLoseATicket) {
    makeBigShop({.articles = 50, .tickets = 3000, .days = 30});
    // The fixed seed gives the same series of delays each time.
    QRandomGenerator random(1);
    int killed = 0;
    for (int i = 0; i < 20; ++i) {
        // At the file's next change, or a moment later: before, within and after a group's marks.
        const auto size = [&] { return QFileInfo(path("out/todo")).size(); };
        const qint64 before = size();
        QDeadlineTimer moment(QDeadlineTimer::Forever);
        killed += killWhen("TesselQN", {"/01END_DAY1"}, [&] {
            // The clock starts when the file's size first changes. Odd rounds then wait 0 or 1 ms,
            // even rounds up to 59 ms, which spreads the kills over writing and marking.
            if (moment.isForever() && size() != before)
                moment.setRemainingTime(random.bounded(i % 2 ? 2 : 60));
            return moment.hasExpired();
        });
    }
    // Without at least one kill the test would prove nothing.
    EXPECT_GT(killed, 0);
    RecordProperty("killed", killed);
    ASSERT_EQ(job("/01END_DAY1"), 0);
    expectEveryTicketOnce();
}

TEST_F(Night, AfterAKillEachTemplateGoesOnWhereItStood) {
    constexpr int tickets = 600, group = 100;
    makeBigShop({.articles = 50, .tickets = tickets, .days = 30});
    Parametros.PatronFicheroTiquets = "SSBBVVVTTTTT";
    GuardarParametros();
    joinTemplates("bbtttt.dat", "cab", "lin");
    replaceTextLines(path("end_day.ini"), {"todo", "bbtttt.dat"});
    const auto ticketFiles = [&] { return QDir(path("out")).entryList({"0*"}, QDir::Files); };
    qsizetype fetched = 0;
    for (int kill = 0; kill < 3; ++kill) {
        // More than 100 files means that one group is complete and the next has begun.
        EXPECT_TRUE(killWhen("TesselQN", {"/01END_DAY1"}, [&] { return ticketFiles().size() > group; }));
        for (const QString& file : ticketFiles()) {
            removeFile(path("out/" + file));
            ++fetched;
        }
    }
    ASSERT_EQ(job("/01END_DAY1"), 0);
    fetched += ticketFiles().size();
    EXPECT_GE(fetched, tickets);
    EXPECT_LE(fetched, tickets + 3 * group);
    expectEveryTicketOnce();
}

TEST_F(Night, AFullDiskOrAMissingFolderMarksNothing) {
    ASSERT_EQ(job("/01PEEKTOT"), 0);
    const QString before = pending();
    // Nothing has been exported yet, so the folder is empty and rmdir can remove it.
    QDir().rmdir(path("out"));
    EXPECT_EQ(job("/01END_DAY1"), 2);
    EXPECT_EQ(log().count(path("out/todo")), 1);

    const SmallDisk disk(path("out"));
    replaceTextLines(path("out/todo"), {"earlier"});
    disk.fill();
    EXPECT_EQ(job("/01END_DAY1"), 2);
    EXPECT_EQ(job("/01END_DAY"), 2);
    // One entry from the missing folder and one from each of the two jobs on the full disk.
    EXPECT_EQ(log().count(path("out/todo")), 3);
    EXPECT_EQ(readText(path("out/todo")), "earlier\r\n");
    EXPECT_EQ(pending(), before);
}

TEST_F(Night, ATemplateThatFailsStopsNoOther) {
    replaceText(path("etc/cut.fet"), "1\r\n\"1\",\"8\",\"1");
    // The last name loses its folder part and finds the template lin, whose file must land in the
    // output folder, although the three names before it fail.
    replaceTextLines(path("end_day.ini"), {"missing", "cut", "..\\..\\x", "..\\lin"});
    EXPECT_EQ(job("/01SZ"), 2);
    EXPECT_TRUE(hasMarker("recok.dat"));
    for (const QString name : {"missing", "cut", "..\\..\\x"})
        EXPECT_EQ(log().count("Error al exportar " + name), 1);
    EXPECT_EQ(QDir(path("out")).entryList(QDir::Files), QStringList("lin"));
    EXPECT_FALSE(hasMarker("lin") || hasMarker("x"));
}

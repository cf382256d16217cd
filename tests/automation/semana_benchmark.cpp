/*
 * Measures the program over long stretches: a full week with outages or kills, thousands of passes
 * after it, and single passes with a year of sales. SemanaEntera enlarges the week of Semana and
 * reads memory, files and threads from /proc; UnAno swaps prepared shops in and out to compare
 * their passes. The figures of the first day or of a smaller shop serve as the measure for the
 * later ones, so they have to be taken first.
 */
#include <unistd.h>

#include "tests/automation/semana.h"
#include "tests/support/benchmark.h"

namespace {

// Gives an empty string when the file cannot be opened, for instance because the process has
// ended.
QString deProceso(qint64 pid, const QString& fichero) {
    QFile abierto(u"/proc/%1/%2"_qs.arg(pid).arg(fichero));
    abierto.open(QIODevice::ReadOnly);
    return QString::fromLatin1(abierto.readAll());
}

class SemanaEntera : public Semana {
  protected:
    // Only sets values that vivir reads later; nothing is started here.
    SemanaEntera() {
        articulos = 10'000;
        tiquetsAlDia = 800;
        ritmo = 1000;
        paciencia = 600'000;
    }

    // Starts far above any real figure, so that the first look already replaces it.
    struct Recursos {
        double megas = 1e9;
        qsizetype ficheros = 1000, hilos = 1000;
    };
    // The least of many looks: a pass has a worker. With its files and connections it goes up and down
    // between a few numbers, now one and now another the most frequent. One that is left open raises them
    // all, so the number counts that a tenth of the looks keep below.
    Recursos recursos() {
        const qint64 pid = programa.processId();
        // Counts the entries of a folder of the process: one for each open descriptor in fd, one
        // for each thread in task.
        const auto cuantos = [&](const char* carpeta) {
            const std::filesystem::directory_iterator todos(
                u"/proc/%1/%2"_qs.arg(pid).arg(carpeta).toStdString());
            return qsizetype(std::distance(todos, {}));
        };
        Recursos menos;
        std::vector<qsizetype> abiertos;
        for (int i = 0; i < 1000; ++i, QThread::msleep(2)) {
            // The second field of statm is the resident memory in pages: 5000 pages of 4096 bytes
            // are 20.48 MB.
            menos.megas = qMin(menos.megas,
                               deProceso(pid, "statm").section(u' ', 1, 1).toDouble() * getpagesize() / 1e6);
            abiertos.push_back(cuantos("fd"));
            menos.hilos = qMin(menos.hilos, cuantos("task"));
        }
        std::ranges::sort(abiertos);
        // Of 1000 sorted looks this is the one at index 100.
        menos.ficheros = abiertos[abiertos.size() / 10];
        // No child process of the main thread may be left over.
        EXPECT_EQ(deProceso(pid, u"task/%1/children"_qs.arg(pid)), "");
        return menos;
    }
};

// Six days with two outages each make the twelve; the seventh is left out of the list and so has
// none. Files and threads must be the same after 10,000 passes as after the first day.
TEST_F(SemanaEntera, WithEveryOutage) {
    Recursos primero;
    const Cost coste = measure([&] {
        vivir({{{{"db", "stop"}, {"ftp", "kill"}},
                {{"ftp", "stop"}, {"db", "kill"}},
                {{"db", "pause"}, {"ftp", "pause"}},
                {{"ftp", "pause"}, {"db", "pause"}},
                {{"db", "kill"}, {"ftp", "stop"}},
                {{"ftp", "kill"}, {"db", "stop"}}}},
              [&](int dia) {
                  // Taken after the first day, not at the start, so that what the program sets up
                  // once is already in it.
                  if (dia == 0) primero = recursos();
                  std::printf("day %d: %d passes, %.1f MB\n", dia + 1, int(pasadas()), recursos().megas);
                  std::fflush(stdout);
              });
    });
    EXPECT_EQ(finesDeDia(), 7);
    EXPECT_EQ(enCarpeta(path("copias"), "*.mdb").size(), 7);
    report("a week with twelve outages", {coste.seconds});

    const Cost resto = measure([&] {
        while (pasadas() < 10'000) esperarPasadas(100);
    });
    const Recursos ultimo = recursos();
    // Equal, not just close: a single descriptor lost along the way would show.
    EXPECT_EQ(ultimo.ficheros, primero.ficheros);
    EXPECT_EQ(ultimo.hilos, primero.hilos);
    report("on to 10,000 passes", {resto.seconds, ultimo.megas}, "its first day",
           {coste.seconds / 7, primero.megas}, {.megabytesMore = 5});
}

TEST_F(SemanaEntera, ErasingAndKilledTwentyTimes) {
    placeMarker(path("borrartotales.txt"));
    Parametros.BackupTrasTotales = true;
    // vivir has three places for a kill in each day, 21 in the week, which is enough for all
    // twenty.
    muertes = 20;
    report("a week with twenty kills", {measure([&] { vivir({}); }).seconds});
    EXPECT_EQ(enBalanza("select count(*) from htickets"), "0");
}

class UnAno : public TiendaSola {
  protected:
    UnAno() { paciencia = 600'000; }

    // With the timers as fast as they go, a cycle is nothing but its passes.
    Cost pasadaVacia(const QString& tienda) {
        QFile::rename(path(tienda), Rutas.RutaBaseDatos);
        ritmo = 1000;
        arrancar();
        // The first passes after a start are not measured.
        esperarPasadas(3);
        const Cost coste = fastestOf(5, [&] { return measure([&] { esperarPasadas(19); }); });
        matar();
        QFile::rename(Rutas.RutaBaseDatos, path(tienda));
        return {coste.seconds / 20};
    }

    // The first field of schedstat is the time spent on the processor, in nanoseconds. It only
    // grows, so two readings are subtracted.
    double segundosDeCalculo() const {
        return deProceso(programa.processId(), "schedstat").section(u' ', 0, 0).toDouble() / 1e9;
    }
};

TEST_F(UnAno, ATicketAndAnIdlePass) {
    // Measured before crearTienda makes the other shops.
    const Cost vacia = pasadaVacia("vacia.mdb");
    // Each send writes all families, also when none has changed.
    crearTienda({.tickets = 0});
    QFile::rename(Rutas.RutaBaseDatos, path("nueva.mdb"));
    crearTienda({});
    Database::open(Rutas.RutaBaseDatos).execute("update cabecera set reserv3='SI'");
    Database::open(Rutas.RutaBaseDatos).execute("update tickets set reserv3='SI'");
    QFile::rename(Rutas.RutaBaseDatos, path("llena.mdb"));
    const Cost sinVentas = pasadaVacia("nueva.mdb"), llena = pasadaVacia("llena.mdb");
    report("an idle pass with a year", llena, "empty shop", vacia, {.times = 1.5});
    report("the same", llena, "its articles, no sales", sinVentas, {.times = 1.5});

    QFile::rename(path("llena.mdb"), Rutas.RutaBaseDatos);
    // pasadaVacia has left the fast pace set; a delay in real seconds needs the normal one, and it
    // has to be set before the start.
    ritmo = 1;
    arrancar();
    Cost peor;
    for (int i = 0; i < 5; ++i) {
        esperarPasadas(0);
        QThread::msleep(300);  // it has just missed a pass
        vender(1);
        const Cost coste = measure([&] { esperar("the ticket", [&] { return entregado() == vendido(); }); });
        // Keeps the slowest of the five, since the limit of 5 seconds is for the worst case.
        peor.seconds = qMax(peor.seconds, coste.seconds);
    }
    report("a ticket from the scale to the server", peor, {.seconds = 5});

    matar();
    // Long enough for the 5 seconds of settling and the 20 measured to fit between two passes. The
    // limit of 0.2 s is one percent of that time.
    Parametros.IntervaloRecepcion = "45  sec";
    arrancar();
    QThread::sleep(5);
    const double antes = segundosDeCalculo();
    QThread::sleep(20);
    report("processor time of 20 s between passes", {segundosDeCalculo() - antes}, {.seconds = 0.2});
}

}  // namespace

/*
 * Lives seven days of a shop in a few moments: it moves the clock by hand, sells, breaks servers,
 * kills the program, and compares what was sold with what arrived. vivir sets the course of each
 * day and the private methods do its steps, so a test only chooses the outages and the number of
 * kills. The steps depend on their order: venderYRomper notes the complaints in the log before the
 * outage, ponerPrecios sets the prices of the day, and reparar relies on both.
 */
#pragma once
#include <QRandomGenerator>

#include "tests/automation/tiendasola.h"

// A week of a shop: new prices each morning, sales, and the end of day at ten.
class Semana : public TiendaSola {
  protected:
    struct Averia {
        // servidor is "db" for the scale's database or "ftp"; orden is handed to bench as it is.
        QString servidor = {}, orden = {};  // none: all is well
    };
    // The first of a day lasts for minutes, the second until the next morning.
    struct Dia {
        Averia breve = {}, larga = {};
    };

    // cadaManana gets the number of the day just over, 0 to 6, once its long outage has been
    // repaired.
    void vivir(
        const std::array<Dia, 7>& dias, const std::function<void(int dia)>& cadaManana = [](int) {}) {
        crearTienda({.articles = articulos, .families = 4, .sellers = 4, .customers = 2, .tickets = 0});
        // Leaves only the layout behind: six digits of code and six of price, as ponerPrecios
        // writes them. The data file goes, so that the first prices are those of the first
        // morning.
        writeImportFile("artcon.dat", "COD:6 PRC:6", {});
        removeFile(path("artcon.dat"));
        Parametros.HoraRecogida = 22;
        Parametros.MinutoRecogida = 0;
        // Set before the start, so the program begins its week at seven on Monday and not at the
        // real time.
        ponerHora(enMadrid(lunes, 7));
        arrancar();
        esperarPasadas(1);
        for (int n = 0; const auto& [breve, larga] : dias) {
            SCOPED_TRACE(n);
            const QDate hoy = lunes.addDays(n);
            venderYRomper(breve);
            ponerPrecios(n);
            quizaMatar();
            ponerHora(enMadrid(hoy, 7, 10));
            // After a quiet morning without kills there is nothing to catch up with, and the wait
            // is spared.
            if (!breve.orden.isEmpty() || muertes > 0) reparar(breve);
            venderYRomper(larga);
            quizaMatar();
            // The clock jumps to the collection hour inside the call, so the wait is already set
            // up when the end of day begins.
            esperarFinDeDia([&] {
                ponerHora(enMadrid(hoy, 22));
                quizaMatar();
            });
            ponerHora(enMadrid(hoy.addDays(1), 7));
            reparar(larga);
            cadaManana(n++);
        }
        for (const char* tabla : {"pesetas)) from gtsecs", "pesetas)) from gtarti", "pesetas)) from gtvend",
                                  "importe)) from gthora"})
            EXPECT_EQ(enTienda(u"select round(100*total("_qs + tabla).toLongLong(), centimos) << tabla;
    }

    const QDate lunes{2027, 5, 3};
    // Sold in two halves, so an odd number would lose one ticket a day.
    int articulos = 30, tiquetsAlDia = 6;
    int muertes = 0;  // by kill -9, still to come

  private:
    // Makes sure that an outage meets unfinished work. The scale cannot sell without its database,
    // so for "db" the tickets come before the break, with the program stopped to keep it from
    // collecting them; for "ftp" they come after it.
    void venderYRomper(const Averia& averia) {
        const bool deBalanza = averia.servidor == "db", parada = deBalanza || muertes > 0;
        // So that there are tickets to catch up with.
        if (parada) senal(SIGSTOP);
        if (deBalanza) vender(tiquetsAlDia / 2);
        quejasAntes = quejas(averia);
        if (!averia.orden.isEmpty()) atScale({"bench", averia.orden, averia.servidor});
        if (!deBalanza) vender(tiquetsAlDia / 2);
        if (parada) senal(SIGCONT);
    }

    qsizetype quejas(const Averia& averia) {
        return dicho(averia.servidor == "db" ? "-->Recogida de tiquets: " : "-->FTP: 127.0.0.1: ");
    }

    void reparar(const Averia& averia) {
        if (!averia.orden.isEmpty()) {
            // Repairing before the program has noticed would test nothing, so a new complaint has
            // to appear first.
            esperar("the outage in the log", [&] { return quejas(averia) > quejasAntes; });
            atScale({"bench", averia.orden == "pause" ? "resume" : "start", averia.servidor});
        }
        // Then everything sold must have been collected and delivered, and all of the day's prices
        // must be on the scale.
        esperarPasadas(2);
        ASSERT_EQ(entregado(), vendido());
        ASSERT_EQ(recogido(), vendido());
        ASSERT_EQ(
            enBalanza(
                u"select count(*) from items where code between 1 and %1 and round(100*price)=%2+code"_qs
                    .arg(articulos)
                    .arg(precioBase)),
            QString::number(articulos));
    }

    // Each day has its own prices: on day 2 the base is 114, so article 5 is written as
    // 000005000119 and must reach the scale as 1.19.
    void ponerPrecios(int dia) {
        precioBase = 100 + 7 * dia;
        QStringList lineas;
        for (int codigo = 1; codigo <= articulos; ++codigo)
            lineas << digits(codigo, 6) + digits(precioBase + codigo, 6);
        replaceTextLines(servidor + "artcon.dat", lineas);
    }

    void quizaMatar() {
        if (muertes == 0) return;
        --muertes;
        // Anything from 0 to 1199 ms, so that the kills fall at different points of the work.
        QThread::msleep(azar.bounded(1200));
        matar();
        arrancar();
    }

    // Seeded from GoogleTest, so a run with the same seed waits the same times.
    QRandomGenerator azar{uint(testing::UnitTest::GetInstance()->random_seed())};
    qsizetype quejasAntes = 0;
    int precioBase = 0;
};

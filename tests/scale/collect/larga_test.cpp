/*
 * Breaks long collections in several ways and checks that the next runs complete them with equal
 * sums on both sides. The full disk is played within this process, while the other test starts
 * separate programs and hits them at random moments. Both rely on the scale's mark in captured to
 * see how much is left.
 */
#include "tests/scale/collect/larga.h"

#include <QRandomGenerator>
#include <QThread>

#include "scale/collect/leetickets.h"
#include "tests/support/patience.h"

// What is left of a long collection when everything breaks.

namespace {

TEST_F(Larga, GoesOnAfterAFullDisk) {
    venderMuchos(1000);
    const qint64 paginas = shop.value("PRAGMA page_count").whole();
    // SQLite keeps this limit for the connection and not in the file, so a separate program would
    // not meet it. The 200 spare pages let some tickets in, but not all 1000.
    shop.execute(u"PRAGMA max_page_count=%1"_qs.arg(paginas + 200));
    LeeTickets();
    EXPECT_EQ(Estado.ErrorComunicacion, 1);
    EXPECT_GT(sinRecoger(), 0);
    EXPECT_LT(sinRecoger(), 1000);
    shop.execute("PRAGMA max_page_count=1000000");
    // Cleared so that the check below speaks of the second run alone.
    Estado.ErrorComunicacion = 0;
    LeeTickets();
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    compararSumas();
}

TEST_F(Larga, LosesNothingAndCountsNothingTwiceWhateverBreaks) {
    // golpe counts only the blows that left work undone, so a late one is repeated in the same
    // manner.
    for (int golpe = 0; golpe < 20;) {
        if (sinRecoger() < 6000) venderMuchos(6000);
        const auto proceso = programa();
        QThread::msleep(QRandomGenerator::global()->bounded(100, 700));
        if (golpe % 3 == 0) {
            proceso->kill();
        } else if (golpe % 3 == 1) {
            // The fixture's own connection would die with the server; enEscala() opens a new one
            // at its next call.
            escala.close();
            atScale({"bench", "kill", "db"});
            atScale({"bench", "start", "db"});
        } else {
            // The test uses the same account, hence the exclusion of its own connection.
            const QString sesiones = enEscala(
                "select id from information_schema.processlist where id<>connection_id() and "
                "user='corvMaster'");
            for (const QString& sesion : sesiones.split(" / ", Qt::SkipEmptyParts))
                enEscala("kill " + sesion);
        }
        ASSERT_TRUE(proceso->waitForFinished(programPatience));
        if (sinRecoger() > 0) ++golpe;  // otherwise it came too late
    }
    // Two programs finish it side by side.
    const auto uno = programa(), otro = programa();
    // The exit code is Estado.ErrorComunicacion, so 0 means that neither program failed although
    // they shared the work.
    for (QProcess* proceso : {uno.get(), otro.get()}) {
        ASSERT_TRUE(proceso->waitForFinished(2 * programPatience));
        EXPECT_EQ(proceso->exitCode(), 0);
    }
    EXPECT_EQ(sinRecoger(), 0);
    compararSumas();
}

}  // namespace

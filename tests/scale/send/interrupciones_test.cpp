/*
 * Breaks off sends at random moments, by ending the sending program or the scale's database, and
 * checks that one further send of changes makes the scale equal to the shop. The interrupted send
 * runs in a separate process so that it can be killed; the mending one runs in the test itself.
 * Changes add up from round to round, so the new prices are remembered for the comparison.
 */
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QRandomGenerator>

#include "database/master/clientes.h"
#include "tests/scale/send/fullshop.h"
#include "tests/support/patience.h"

namespace {

class Interrupted : public FullShop {
  protected:
    Interrupted() : FullShop(1500) {}

    // A send by another program.
    void start(QProcess& program, const char* what) const {
        program.start(QCoreApplication::applicationDirPath() + "/sender", {path(""), what});
        ASSERT_TRUE(program.waitForStarted());
    }

    // Besides giving the range for the random moments, this brings the scale up to date before the
    // first round.
    qint64 lengthOfASend() const {
        QElapsedTimer timer;
        timer.start();
        QProcess program;
        start(program, "all");
        EXPECT_TRUE(program.waitForFinished(programPatience));
        EXPECT_EQ(program.exitCode(), 0);
        return timer.elapsed();
    }

    // New prices for articles without a key, and one customer less, then a send that doesn't come to its end.
    void interrupt(int round, qint64 moment, bool server) {
        // Round 0 changes 1, 31, 61 and so on to 0.5, round 1 changes 2, 32, 62 to 1.5. The starts
        // differ by less than the step of 30, so no round overwrites the price of another.
        for (int code = round + 1; code <= articles; code += 30)
            if (code % 10 != 0) store(code, prices[code] = round + 0.5);
        BorrarCliente(round + 1);
        QProcess program;
        start(program, round % 3 == 0 ? "changes" : "all");
        // Returns after the given time, or earlier if the send has already ended.
        program.waitForFinished(int(moment));
        if (server) {
            atScale({"bench", "kill", "db"});
            // The sender is left to notice the lost server and end by itself before the server
            // returns.
            program.waitForFinished(programPatience);
            atScale({"bench", "start", "db"});
            // The watcher's connection died with the server.
            connectWatcher();
        } else {
            program.kill();
            // The killed process must be gone before the next send begins.
            program.waitForFinished();
        }
    }

    void expectScaleEqualsShop() {
        sendChanges();
        ASSERT_EQ(Estado.ErrorComunicacion, 0);
        // A price changed in any round so far comes from prices, the others from the filled shop.
        expectSame(items(), expected([&](int code) { return prices.value(code, price(code)); }));
        expectMasterData();
    }

    QHash<int, double> prices;
};

TEST_F(Interrupted, SendsAreMendedByTheNextSendOfChanges) {
    const qint64 length = lengthOfASend();
    for (int round = 0; round < 10; ++round) {
        const qint64 moment = QRandomGenerator::global()->bounded(length);
        const bool server = round % 2 == 1;
        SCOPED_TRACE(testing::Message() << "round " << round << ", " << (server ? "server" : "program")
                                        << " killed after " << moment << " of " << length << " ms");
        interrupt(round, moment, server);
        expectScaleEqualsShop();
        if (HasFatalFailure()) return;
    }
}

// Some scales keep their tables without keys and transactions.
TEST_F(Interrupted, AlsoWithoutKeysAndTransactions) {
    // The new index isn't unique, so the server would accept a doubled row; it would show as a
    // list that is too long. The change comes before the timing, which then holds for these
    // tables.
    for (const char* table : {"items", "customers", "vendors", "families"})
        watcher.execute(u"alter table %1 drop primary key, add index(code), engine=myisam"_qs.arg(table));
    const qint64 length = lengthOfASend();
    for (int round = 0; round < 3; ++round) {
        const qint64 moment = QRandomGenerator::global()->bounded(length);
        SCOPED_TRACE(testing::Message()
                     << "round " << round << ", killed after " << moment << " of " << length << " ms");
        interrupt(round, moment, false);
        expectScaleEqualsShop();
        if (HasFatalFailure()) return;
    }
}

}  // namespace

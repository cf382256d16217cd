/*
 * Times sends to the scale as whole runs of the program, and checks by query that the measured
 * ones delivered their rows. The shop is filled and the scale emptied of articles first; the
 * settings are saved because the program runs as a process of its own. One benchmark sets 10,000
 * new articles against a plain load of the same rows, the other counts the server's answers and
 * works out what distance would add.
 */
#include "core/settings/ficheroparametros.h"
#include "platform/files/textfile.h"
#include "scale/link/clave.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/content.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"

namespace {

// Whole runs of the program, from the command's start to its end.
class Sending : public WithPrograms {
  protected:
    void fillShop(int articles) {
        Parametros.IpVektaQN = "127.0.0.1";
        GuardarParametros();
        makeBigShop({.articles = articles, .tickets = 0});
        enBalanza("delete from items where code>0");
    }
    Cost send(const char* command) { return measureProgram(path("TesselQN"), {command}); }

    // Its clients have waited so often for an answer of the scale's database.
    static int answers() {
        // The server leaves preparing a statement out of its questions, so the two counters are
        // added. Both are global: queries of other clients count too.
        return enBalanza(
                   "select sum(variable_value) from information_schema.global_status"
                   " where variable_name in ('questions','com_stmt_prepare')")
            .toInt();
    }

    // Goal: 200 answers, each 5 ms away.
    void reportDelay(const QString& work) {
        // Reading the counters is counted itself. Two readings in a row give the cost of one,
        // which is taken off: with 100, 102 and 304 the waits are 304 - 102 - 2 = 200.
        const int own = answers(), before = answers();
        const Cost near = send("/01TZ");
        const int waits = answers() - before - (before - own);
        EXPECT_EQ(enTienda("select count(*) from articulo where tran_plu<>'*'"), "0");
        // An answer 5 ms away takes 10 ms there and back, so 200 of them add the 2 s of
        // secondsMore.
        report(u"%1, %2 answers 5 ms away"_qs.arg(work).arg(waits),
               {near.seconds + waits * 0.01, near.megabytes}, "without delay", near, {.secondsMore = 2});
    }
};

// The reference loads the same rows as mariadb-dump gives them, one insert a row.
TEST_F(Sending, TenThousandNewArticles) {
    fillShop(10'000);
    const auto intoEmptyScale = [](const std::function<Cost()>& measured) {
        return [=] {
            enBalanza("delete from items where code>0");
            const Cost cost = measured();
            EXPECT_EQ(enBalanza("select count(*) from items where code>0"), "10000");
            return cost;
        };
    };
    const std::function<Cost()> sent = intoEmptyScale([&] { return send("/01UZ"); });
    // This run's cost is dropped, but the 10,000 rows that it leaves are what the dump reads.
    sent();
    measureProgram("mariadb-dump",
                   {"--host=127.0.0.1", "--user=corvMaster", "--password=" + LeerClaveBalanza(), "--compact",
                    "--skip-extended-insert", "--no-create-info", "--where=code>0", "mbd", "items"},
                   {.output = path("items.sql")});
    const QString script = "begin;\n" + QString::fromUtf8(readFile(path("items.sql"))) + "commit;\n";
    const auto [job, reference] =
        mediansInTurns(7, sent, intoEmptyScale([&] { return measureMariadb(script); }));
    report("/01UZ with 10,000 new articles", job, "mariadb", reference, {.times = 1});
}

TEST_F(Sending, AFarScale) {
    fillShop(2'000);
    send("/01UZ");
    // Everything has been sent once; emptying items and marking the articles again leaves just
    // these to bring, as new ones.
    enBalanza("delete from items where code>0");
    Database::open(Rutas.RutaBaseDatos).execute("update articulo set tran_plu='-'");
    reportDelay("2,000 new articles");
    // The rows are in the scale by now, so the same mark leads to changes instead of insertions.
    Database::open(Rutas.RutaBaseDatos).execute("update articulo set tran_plu='-',euros=euros+1");
    reportDelay("2,000 changed prices");
}

}  // namespace

/*
 * Times the making of the default shop, then checks it: 300,000 tickets of three lines are 900,000
 * rows, over 10,000 articles and 365 days.
 */
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/content.h"
#include "tests/support/programfolder.h"

// Most benchmarks wait for this.
TEST_F(InProgramFolder, BigShopIsMade) {
    report("10,000 articles and a year made", measure([] { makeBigShop(); }), {.seconds = 15});
    EXPECT_EQ(content(Database::open(Rutas.RutaBaseDatos),
                      "select count(*),count(distinct code),count(distinct d_fecha) from tickets"),
              "900000|10000|365");
}

/*
 * Measures a start that only brings the files up to date, the fastest of three, in an empty shop
 * and then in a full one.
 */
#include "platform/files/textfile.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/program.h"

TEST_F(WithPrograms, AFullShopIsBroughtUpToDate) {
    const auto start = [&] {
        placeMarker(path("soloformato"));
        return measureProgram(path("TesselQN"));
    };
    const Cost empty = fastestOf(3, start);
    makeBigShop({.tickets = 0});
    report("start with 10,000 articles", fastestOf(3, start), "empty shop", empty, {.seconds = 1});
}

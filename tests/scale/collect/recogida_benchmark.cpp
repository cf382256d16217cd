#include "tests/scale/collect/larga.h"
#include "tests/support/benchmark.h"

TEST_F(Larga, KeepsItsPaceAndItsMemory) {
    const auto recogida = [&](int tiques) {
        venderMuchos(tiques);
        return measureProgram(recoger(), {folder.path()});
    };
    const Cost pocos = recogida(1000);
    report("collection of 10,000 tickets", recogida(10000), "for 1,000", pocos, {.megabytesMore = 40});
    compararSumas();
}

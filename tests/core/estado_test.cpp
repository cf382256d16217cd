#include "core/state/estado.h"

#include <gtest/gtest.h>

TEST(State, OnlyTheOutermostCommandSetsTheSystemFree) {
    Estado = {};
    Estado.SistemaLibre = true;
    try {
        const SistemaOcupado orden;
        { const SistemaOcupado dentro; }
        EXPECT_FALSE(Estado.SistemaLibre);
        throw 1;
    } catch (int) {
    }
    EXPECT_TRUE(Estado.SistemaLibre);
}

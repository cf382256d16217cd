/*
 * Stores 10,000 articles three times over through AltaArticuloMod, first as new, then unchanged,
 * then dearer, and reports the cost of each pass. Each group of 500 has its own transaction, and a
 * pass relies on the rows left by the one before.
 */
#include "tests/database/articles/articleshop.h"
#include "tests/support/benchmark.h"

// It runs as an import does: in groups, the shop open.
TEST_F(ArticleShop, TenThousandArticlesFromAFile) {
    constexpr int articles = 10000, group = 500;
    const auto import = [&](const char* what, double price, ResultadoArticulo expected) {
        int asExpected = 0;
        const Cost cost = measure([&] {
            for (int first = 0; first < articles; first += group) {
                Transaction together(shop);
                for (int i = first; i < first + group; ++i) {
                    RegArticulo articulo = beef();
                    articulo.codigo = i + 1;
                    articulo.plu = i + 1;
                    articulo.codi_fam = i % 40 + 1;
                    articulo.precio = price + i % 100;
                    // True adds 1, so the sum reaches 10,000 if no article gave another result.
                    asExpected += AltaArticuloMod(articulo) == expected;
                }
                together.commit();
            }
        });
        EXPECT_EQ(asExpected, articles);
        report(u"10,000 articles stored, %1"_qs.arg(what), cost);
    };
    import("new", 1.25, ResultadoArticulo::Nuevo);
    import("unchanged", 1.25, ResultadoArticulo::Igual);
    import("new prices", 2.5, ResultadoArticulo::Cambiado);
    // Just the third pass logs, with each price 1.25 higher.
    EXPECT_EQ(priceChanges(), articles);
}

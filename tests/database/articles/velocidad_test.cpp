/*
 * Stores 10,000 articles three times through AltaArticuloMod, as new, unchanged and with new
 * prices, and prints the rate of each pass. The second and third passes need the rows of those
 * before them.
 */
#include <QElapsedTimer>
#include <iostream>

#include "tests/database/articles/articleshop.h"

// Prints how fast a file of 10,000 articles is stored. It runs as an import does: in groups, the shop open.
TEST_F(ArticleShop, TenThousandArticlesFromAFile) {
    constexpr int articles = 10000, group = 500;
    const auto import = [&](const char* what, double price, ResultadoArticulo expected) {
        QElapsedTimer timer;
        timer.start();
        int asExpected = 0;
        for (int first = 0; first < articles; first += group) {
            Transaction together(shop);
            for (int i = first; i < first + group; ++i) {
                RegArticulo articulo = beef();
                articulo.codigo = i + 1;
                articulo.plu = i + 1;
                articulo.codi_fam = i % 40 + 1;
                articulo.precio = price + i % 100;
                asExpected += AltaArticuloMod(articulo) == expected;
            }
            together.commit();
        }
        EXPECT_EQ(asExpected, articles);
        // At least one millisecond is assumed, so a very fast pass can't divide by zero. 10,000
        // articles in 2,000 ms give 10,000,000 / 2,000, or 5,000 rows a second.
        std::cout << what << ": " << articles * 1000 / std::max<qint64>(timer.elapsed(), 1)
                  << " rows a second\n";
    };
    import("new", 1.25, ResultadoArticulo::Nuevo);
    import("unchanged", 1.25, ResultadoArticulo::Igual);
    import("new prices", 2.5, ResultadoArticulo::Cambiado);
    EXPECT_EQ(priceChanges(), articles);
}

#include "tests/interchange/exchange/exchangeshop.h"
#include "tests/support/benchmark.h"

// The time that a shop waits for its file of the night.
TEST_F(ExchangeShop, TenThousandArticles) {
    shop.execute("PRAGMA synchronous=EXTRA");
    QStringList lines;
    for (int code = 1; code <= 10000; ++code)
        lines.append(article(code, "ARTICULO " + QString::number(code)));
    const auto imported = [&] {
        return measure([&] { EXPECT_EQ(import(lines), ResultadoGlobalDat::Hecho); });
    };
    report("global.dat, 10,000 new articles", imported(), {.seconds = 10});
    report("again: names stored whole", imported());
    report("again: unchanged", imported(), {.seconds = 5});
    EXPECT_EQ(shop.value("select count(*) from articulo").whole(), 10000);

    lines.clear();
    for (int code = 1; code <= 10000; ++code) {
        const QString key = digits(code, 6);
        lines += {"Z" + key + "A", "M" + key + "B", "T" + key + "1C", "W0" + key + "841234567890",
                  "I0" + key + "D"};
    }
    report("five more lines for each", imported());
}

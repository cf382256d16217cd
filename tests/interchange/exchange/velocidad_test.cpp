/*
 * Times the import of 10,000 articles when they are new, sent again and unchanged, and then with
 * five further lines for each article, with limits on the first and third run only.
 */
#include <QElapsedTimer>
#include <iostream>

#include "tests/interchange/exchange/exchangeshop.h"

// The time that a shop waits for its file of the night.
TEST_F(ExchangeShop, TenThousandArticles) {
    // SQLite then waits for the disk at its commits, so the times include that cost.
    shop.execute("PRAGMA synchronous=FULL");
    QStringList lines;
    for (int code = 1; code <= 10000; ++code)
        lines.append(article(code, "ARTICULO " + QString::number(code)));
    const auto seconds = [&](const char* what) {
        QElapsedTimer timer;
        timer.start();
        EXPECT_EQ(import(lines), ResultadoGlobalDat::Hecho);
        std::cout << what << ": " << timer.elapsed() << " ms\n";
        return timer.elapsed() / 1000.0;
    };
    EXPECT_LT(seconds("new"), 10);
    seconds("names stored whole");
    EXPECT_LT(seconds("unchanged"), 5);
    EXPECT_EQ(shop.value("select count(*) from articulo").whole(), 10000);

    // Five lines for each of the 10,000 codes make 50,000 lines in one import.
    lines.clear();
    for (int code = 1; code <= 10000; ++code) {
        const QString key = digits(code, 6);
        lines += {"Z" + key + "A", "M" + key + "B", "T" + key + "1C", "W0" + key + "841234567890",
                  "I0" + key + "D"};
    }
    seconds("five more lines each");
}

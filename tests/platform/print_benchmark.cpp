/*
 * Measures how soon a long listing shows its first page and how long its PDF takes, against the
 * limits given to report(). fill() has to come first, since showFirstPage() makes the report from
 * that table. It leaves the report in the fixture's document, from which the PDF and the page
 * count are then taken.
 */
#include <QImage>
#include <QPainter>
#include <QTemporaryDir>

#include "platform/data/database.h"
#include "platform/print/output.h"
#include "tests/platform/listing.h"
#include "tests/support/benchmark.h"
#include "tests/support/pdf.h"

namespace {

class LongListing : public testing::Test {
  protected:
    void fill(int rows) {
        db.execute(
            "create table sales as with recursive n(i) as (select 1 union all select i+1 from n where i<?) "
            "select date('2023-01-01', (i/2000)||' days') day, '1899-12-30 09:07:33' hour, i ticket, i%7 "
            "scale, "
            "i%5 counter, i%9999 code, 'Jamón ibérico '||i name, i%20 seller, i%5000/100.0 price, "
            "i%7777/100.0 amount from n",
            {rows});
    }

    void showFirstPage() {
        document = makeReport(listing({{"day", 6},
                                       {"hour", 6},
                                       {"ticket", 5},
                                       {"scale", 4},
                                       {"counter", 4},
                                       {"code", 5},
                                       {"name", 15},
                                       {"seller", 4},
                                       {"price", 5},
                                       {"amount", 5}}),
                              db, "sales");
        // One pixel stands for 15 units of paper, and the painter is scaled alike, so the whole
        // page lands in the image.
        QImage screen(paperSize / 15, QImage::Format_RGB32);
        QPainter painter(&screen);
        painter.scale(1.0 / 15, 1.0 / 15);
        document.paintPage(painter, 0);
    }

    QTemporaryDir folder;
    // Declared after the folder, so it is destroyed before the folder is removed.
    const Database db = Database::create(folder.filePath("work.mdb"));
    PrintDocument document;
};

TEST_F(LongListing, TenThousandRows) {
    fill(10'000);
    report("listing of 10,000 rows, first page", measure([&] { showFirstPage(); }), {.seconds = 1});
    const QString pdf = folder.filePath("listing.pdf");
    report("listing of 10,000 rows, PDF", measure([&] { savePdf(document, pdf); }), {.seconds = 5});
    EXPECT_EQ(pdfPages(pdf).size(), document.pageCount);
}

TEST_F(LongListing, SixHundredThousandRows) {
    fill(600'000);
    report("listing of 600,000 rows, first page", measure([&] { showFirstPage(); }), "sqlite3",
           measureSqlite(db.path(), "select * from sales;"), {.seconds = 10, .megabytes = 300});
    // The count is there though only the first page was painted. More than 14,000 pages means
    // fewer than 43 rows a page.
    EXPECT_GT(document.pageCount, 14'000);
}

}  // namespace

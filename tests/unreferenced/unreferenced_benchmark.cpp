/*
 * Measures the slowest jobs of these modules on large data: paging through a price list, opening
 * an XML file and exporting a day of three shops. The data is made before the clock starts, and
 * the results are checked too, so a run that is fast but wrong fails.
 */
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/unreferenced/marvexshops.h"
#include "tests/unreferenced/remote.h"
#include "unreferenced/marvex/marvex.h"
#include "unreferenced/socket/frmremoto.h"
#include "unreferenced/xml/reader.h"
#include "unreferenced/xml/writer.h"

namespace {

using Unreferenced = InProgramFolder;

TEST_F(Unreferenced, PriceList) {
    makeBigShop({.tickets = 0});
    const FrmRemoto server;
    Client client;
    ASSERT_TRUE(client.connect());
    // At 40 codes a page, 250 orders bring all articles and one more finds the list at its end.
    // Client and server share the thread, so the time includes both.
    report("10,000 articles in 251 remote orders", measure([&] { EXPECT_EQ(client.codes().size(), 10'000); }),
           {.seconds = 2});
}

TEST_F(Unreferenced, XmlDocument) {
    ClsXMLWriter writer;
    ClsXMLReader reader;
    reader.document = writer.document = path("items.xml");
    writer.OpenDoc("shop");
    for (int item = 0; item < 10'000; ++item) {
        writer.SetDataBlock("item", 1, {"id"}, {QString::number(item)});
        writer.SetData("name", "pear");
        writer.EndDataBlock();
    }
    writer.CloseDoc();
    report("XML file of 10,000 items opened", measure([&] { reader.OpenDoc(); }), {.seconds = 1});
    // Elements are numbered in document order from 0, the shop. Item k has 1 + 2k and its name the
    // number after it, so the last item has 1 + 2 * 9,999 = 19,999.
    EXPECT_TRUE(reader.SearchString("shop") && reader.SearchChildID(19'999));
}

TEST_F(Unreferenced, MarvexDay) {
    QList<qint64> cents;
    // The expected totals, in hundredths, are for the same day as FechaMarvex below.
    for (int shop = 1; shop <= 3; ++shop)
        cents.append(makeMarvexShop(shop, 820 + shop, 365)
                         .value("select sum(pesetas)*100 from gtarti where fecha='2024-03-05'")
                         .whole());
    replaceTextLines(path("marvexnum.txt"), {"1"});
    FechaMarvex = "05/03/2024";
    report("Marvex files of three shops with 300,000 totals each", measure([] { ExportarMarvex(); }),
           {.seconds = 2});
    for (int shop = 1; shop <= 3; ++shop)
        EXPECT_EQ(cut(readText(path(u"datos3%1.dat"_qs.arg(shop))), 35, 8), digits(cents[shop - 1], 8));
}

}  // namespace

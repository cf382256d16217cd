/*
 * Times one whole AbsorberDatosBalanza over 10,000 articles written straight into the scale's
 * table, against a limit of 15 seconds.
 */
#include "scale/capture/capturas.h"
#include "tests/support/benchmark.h"
#include "tests/support/besidescale.h"
#include "tests/support/shop.h"

TEST_F(BesideScale, TenThousandArticlesAreCaptured) {
    const Database shop = makeShop();
    // With EXTRA, SQLite waits for the disc at its commits, so the time includes real flushes.
    shop.execute("PRAGMA synchronous=EXTRA");
    enBalanza(
        "delete from items where code>0; insert into items(code,family,name,shortname,text,price) "
        "select seq,seq%40,concat('ARTICLE ',seq),'SHORT','text',1.5 from seq_1_to_10000");
    report("capture of 10,000 articles", measure([] { AbsorberDatosBalanza(); }), {.seconds = 15});
    EXPECT_EQ(shop.value("select count(*) from articulo").whole(), 10000);
}

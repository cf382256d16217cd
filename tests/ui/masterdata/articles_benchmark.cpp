/*
 * Times the article windows over a big shop: five windows are opened, a code is typed key by key
 * and a price is stored. Each measured block ends in grab() or processEvents(), so that painting
 * and queued work count too, and report() gets the cost with its limit.
 */
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/ui/masterdata/articleshop.h"
#include "ui/masterdata/articles/lines.h"
#include "ui/masterdata/articletexts/articletexts.h"
#include "ui/masterdata/freetexts/freetexts.h"
#include "ui/masterdata/labels/labels.h"

TEST_F(InProgramFolder, ArticleWindowsWithTenThousandArticles) {
    speak(0);
    makeBigShop({.tickets = 0});
    for (const ListedWindow& one :
         {listed<FrmArticulo2>("FrmArticulo2"), listed<FrmArtText>("FrmArtText"),
          listed<FrmLinTxt2040>("FrmLinTxt2040"), listed<FrmTextoLibre>("FrmTextoLibre"),
          listed<FrmPrintLabel>("FrmPrintLabel")}) {
        const Cost opened = measure([&] {
            one.open().show();
            one.open().grab();
        });
        report(one.name + u" is up"_qs, opened, {.seconds = 0.5});
        closeWindows();
    }

    FrmArticulo2& editor = active<FrmArticulo2>();
    Cost slowest;
    // The digits pass through 9, 98 and 987 on the way to 9876, and only the slowest key counts,
    // as an average would hide one slow lookup.
    for (const QChar key : u"9876"_qs) {
        const Cost cost = measure([&] {
            keys(key);
            QApplication::processEvents();
        });
        if (cost.seconds > slowest.seconds) slowest = cost;
    }
    report("the slowest keystroke of a code", slowest, {.seconds = 0.02});

    keys("\n\n77");
    const Cost stored = measure([&] {
        alt(Qt::Key_M);
        QApplication::processEvents();
    });
    EXPECT_EQ(editor.label("LblInfo2").text(), "Dato Modificado");
    // The yardstick for the store: sqlite3 does a bare update and reads the codes.
    const Cost bare = measureSqlite(Rutas.RutaBaseDatos,
                                    "update articulo set euros=78 where codigo=9876;"
                                    "select codigo from articulo where borrado=0 order by codigo;");
    report("a store", stored, "sqlite3", bare, {.seconds = 0.15, .times = 10});
    closeWindows();
}

/*
 * Connects the import's callbacks to a real window and checks its title, its list of lines, the
 * emptying of a full list and the closing by itself.
 */
#include "tests/interchange/exchange/exchangeshop.h"
#include "tests/support/windows.h"
#include "ui/exchange/balglodat.h"

class ExchangeWindow : public ExchangeShop {};

TEST_F(ExchangeWindow, ShowsTheLinesAndClosesByItself) {
    FrmBalGloDat& window = form<FrmBalGloDat>();
    ListBox& list = window.get<ListBox>("List1");
    PuertasIntercambio.MostrarVentana = [&](const QString& title) { window.begin(title); };
    PuertasIntercambio.dato = [&](const QString& line) { window.dato(line); };
    PuertasIntercambio.CerrarVentana = [&] { window.end(); };
    import({"F001005002PAN", article(123), "X"});
    EXPECT_TRUE(window.isVisible());
    EXPECT_EQ(window.windowTitle(), "GLOBAL.DAT");
    EXPECT_EQ(list.count(), 4);
    picture(window, "FrmBalGloDat");

    // The import left four entries, so 7,996 more reach 8,000 exactly; the next one empties the
    // list and is not kept itself.
    for (int i = 0; i < 8000 - 4; ++i) window.dato("OK -->  + PLU. " + article(i));
    EXPECT_EQ(list.count(), 8000);
    window.dato("one more");
    EXPECT_EQ(list.count(), 0);
    // qWait keeps the event loop running, without which the window could not close itself.
    QTest::qWait(2200);
    EXPECT_FALSE(isLoaded<FrmBalGloDat>());
}

/*
 * Plays a day in the shop between the main window and a scale: a changed VAT rate is sent out,
 * sales are made at the scale and fetched, and finally the scale's tickets are wiped. Each step
 * needs the one before it, since the totals and counts build on what is already in the database.
 */
#include <QSettings>

#include "database/schema/tables.h"
#include "platform/files/textfile.h"
#include "scale/link/monitor.h"
#include "tests/support/besidescale.h"
#include "tests/support/languages.h"
#include "tests/support/shop.h"
#include "ui/main/areas.h"
#include "ui/main/corvane.h"
#include "ui/main/grafico.h"
#include "ui/masterdata/iva/iva.h"

// A day in the shop, by the window's buttons alone.
TEST_F(BesideScale, ARateGoesOutAndTicketsComeIn) {
    QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope, path("user"));
    ConectarPrincipal();
    const Database shop = makeShop();
    frmCorvane& window = form<frmCorvane>();
    window.show();

    click(window.button("CmdTienda", 5));
    // Typed without choosing a box, so the window must open with the focus on the rate of code 1.
    QTest::keyClicks(form<FrmIVA>().focusWidget(), "21.5");
    click(form<FrmIVA>().button("Command1", 0));
    press(form<FrmIVA>(), Qt::Key_Escape);
    click(window.button("CmdComunicaciones", 0));
    EXPECT_EQ(Estado.ErrorComunicacion, 0);
    EXPECT_EQ(enBalanza("select percent from vats where code=1").toDouble(), 21.5);

    const auto* chart = window.findChild<GraficoVentas*>();
    double before = 0;
    for (int round = 0; round < 2; ++round) {
        atScale({"sell", "3"});
        click(window.button("CmdComunicaciones", 1));
        EXPECT_EQ(Estado.ErrorComunicacion, 0);
        EXPECT_TRUE(chart->isVisible());
        double now = 0;
        for (const VentaDeHoy& sale : VentasDeHoy()) now += sale.importe;
        // The second fetch has to add to the day's sales and not replace them.
        EXPECT_GT(now, before);
        before = now;
    }
    // Two rounds of three sales make at least six tickets.
    EXPECT_GE(shop.value("select count(*) from cabecera").whole(), 6);
    EXPECT_TRUE(Estado.SistemaLibre);

    // The marker has to exist before the menus are set up again.
    placeMarker(path("solofabrica"));
    window.Activar_Menues();
    person.answers = {Answer::Yes};
    window.item("Init_Sequence").trigger();
    EXPECT_EQ(enBalanza("select count(*) from htickets").trimmed(), "0");
    EXPECT_FALSE(Monitor.Visible);
    window.unload();
    QTest::qWait(1);
}

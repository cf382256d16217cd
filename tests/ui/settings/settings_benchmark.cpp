/*
 * Times three uses of the settings window in a shop filled by makeBigShop, each against 0.3
 * seconds: opening it, accepting it unchanged, and accepting it with another number in Text1.
 */
#include "core/settings/ficheroparametros.h"
#include "tests/support/benchmark.h"
#include "tests/support/bigshop.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"
#include "ui/settings/configuracion.h"

TEST_F(InProgramFolder, SettingsOfABigShop) {
    LeerParametros();
    makeBigShop();
    const auto open = [] {
        form<FrmConfiguracion2>().show();
        form<FrmConfiguracion2>().grab();
    };
    const auto accept = [] { form<FrmConfiguracion2>().button("CmdAceptar").press(); };
    report("open the window", measure(open), {.seconds = 0.3});
    report("accept", measure(accept), {.seconds = 0.3});
    // Opened again outside the measurement, so that only accepting the changed number is timed.
    open();
    form<FrmConfiguracion2>().text("Text1").setText("9");
    person.answers = {Answer::Yes};  // it takes the place of all others
    report("accept another counter", measure(accept), {.seconds = 0.3});
    EXPECT_FALSE(isLoaded<FrmConfiguracion2>());
    QTest::qWait(1);
}

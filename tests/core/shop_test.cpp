/*
 * Opens a database that is not there and expects error 3024 as a fatal end, not before the 300
 * milliseconds have passed, without a message and with tesselrun.txt kept.
 */
#include <QElapsedTimer>

#include "core/shop/basedatos.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

class Shop : public InProgramFolder {};

TEST_F(Shop, AMissingDatabaseIsFatalAfterTheWait) {
    EsperaBaseDatos = 300;
    QElapsedTimer timer;
    timer.start();
    placeMarker(path("tesselrun.txt"));
    EXPECT_TRUE(fatalText([] { AbrirBaseDatos(); }).contains("3024"));
    EXPECT_GE(timer.elapsed(), 300);
    EXPECT_TRUE(person.messages.isEmpty());
    EXPECT_TRUE(isPlainFile(path("tesselrun.txt")));
    // The wait is a global value, so it is set back for whatever runs next in this process.
    EsperaBaseDatos = 25000;
}

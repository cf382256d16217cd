#include <QElapsedTimer>

#include "core/shop/basedatos.h"
#include "core/shop/recordnet.h"
#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"

class Shop : public InProgramFolder {
  protected:
    void makeShop() {
        const Database db = Database::create(Rutas.RutaBaseDatos);
        db.createTable("Iva", {{"tipo", ColumnType::Integer}, {"Valor", ColumnType::Double}});
        for (int i = 0; i < 3; ++i) db.execute("insert into iva values(?,?)", {i, i * 10.5});
    }
};

TEST_F(Shop, RecordNetKeepsItsRowsWhenAQueryFails) {
    makeShop();
    RecordNet rows;
    EXPECT_TRUE(rows.Eof());
    rows.OpenRecordset("select * from IVA where tipo>?", {0});
    EXPECT_EQ(rows.Fields("VALOR").number(), 10.5);
    rows.Movenext();
    rows.OpenRecordset("select * from ninguna");
    EXPECT_EQ(rows.Fields("valor").number(), 21);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("ninguna"));
    rows.Movenext();
    rows.Movenext();
    EXPECT_TRUE(rows.Eof());
    rows.OpenRecordset("select * from iva where tipo=9");
    EXPECT_TRUE(rows.Eof());
}

TEST_F(Shop, AMissingDatabaseIsFatalAfterTheWait) {
    EsperaBaseDatos = 300;
    QElapsedTimer timer;
    timer.start();
    placeMarker(path("tesselrun.txt"));
    EXPECT_TRUE(fatalText([] { AbrirBaseDatos(); }).contains("3024"));
    EXPECT_GE(timer.elapsed(), 300);
    EXPECT_TRUE(person.messages.isEmpty());
    EXPECT_TRUE(isPlainFile(path("tesselrun.txt")));
    EsperaBaseDatos = 25000;
}

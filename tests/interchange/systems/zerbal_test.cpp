/*
 * Runs passes over the import folder and checks for each file whether it is imported, left
 * waiting, set aside as .err or removed. The result of a pass tells apart work done, failure and
 * nothing to do. Most cases turn on the file's age, on whether it changed since it was last read
 * and on whether someone still holds it open. Each test starts with three articles waiting in
 * artcon.dat.
 */
#include "interchange/systems/zerbal.h"

#include <QElapsedTimer>
#include <QTimer>

#include "core/shop/pendientes.h"
#include "core/state/ventana.h"
#include "tests/interchange/systems/sistemas.h"
#include "tests/support/script.h"

namespace {

class Zerbal : public ImportShop {
  protected:
    Zerbal() {
        // The window's state is global, so it is cleared first and its texts are loaded
        // afterwards.
        Ventana = {};
        CargarTextosIdioma();
        writeImportFile("artcon.dat", basicFields, manyArticles(3));
    }
};

TEST_F(Zerbal, AFileGoesOnlyWhenItHasDoneItsWork) {
    mark("raro");
    mark("orden.dat");
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho);
    // With the marker 'raro' present the articles' file stays even after a successful import,
    // whereas the order file goes.
    EXPECT_TRUE(hasMarker("artcon.dat") && !hasMarker("orden.dat"));
    EXPECT_EQ(Ventana.LblGA, "Importación finalizada");
    removeFile(path("raro"));

    // The script replaces the unusable line '9' with a whole article, and that change must not
    // pass for one made during the import.
    makeScript(path("xzlt200"), "echo '1     1   1 300   PAN' > artcon.dat");
    writeImportFile("artcon.dat", basicFields, {"9"});
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho);
    EXPECT_FALSE(hasMarker("artcon.dat")) << "the converter wrote it before it was read";
    removeFile(path("xzlt200"));

    makeFolder(path("a"));
    replaceTextLines(path("plrm.txt"), {"01" + path("a\\")});
    writeImportFile("plrm.asc", "COD:1", {"1"});
    replaceTextLines(path("a/plrm.asc"), {"2"});
    Parametros.FicheroZerbal = "plrm.asc";
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho);
    EXPECT_FALSE(hasMarker("plrm.asc"));

    Parametros.FicheroZerbal.clear();
    writeImportFile("artcon.dat", basicFields, manyArticles(4));
    QTimer writer;
    // The timer fires from the event loop while the import runs. Once article 4 is in the shop it
    // puts a file of five articles in place of the one being read; removing that would lose the
    // fifth.
    writer.callOnTimeout([&] {
        if (rows("select codigo from articulo where codigo=4").isEmpty()) return;
        writeImportFile("artcon.dat", basicFields, manyArticles(5));
        writer.stop();
    });
    writer.start(50);
    ZB_ImportaFicheros();
    EXPECT_TRUE(hasMarker("artcon.dat")) << "it changed meanwhile";

    replaceText(path("etc/artcon.dat.fia"), "0\r\nroto");
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Fallido);
    EXPECT_TRUE(hasMarker("artcon.dat")) << "the fault is the layout's";
    EXPECT_EQ(Ventana.LblGA, "Error en Fichero de Importación");
    // A failed import must release the menus and its own state as well.
    EXPECT_FALSE(Ventana.MenuesBloqueados || Estado.EstadoImportacion);
}

TEST_F(Zerbal, AFileThatSetsOffTheChainsImportGoesWithItButNothingUnreadIsLost) {
    QFile empty(path("artcon.dat"));
    ASSERT_TRUE(empty.open(QIODevice::ReadWrite | QIODevice::Truncate));
    // 601 seconds make the file just over ten minutes old; a fresh empty one is left alone, as
    // another test shows.
    empty.setFileTime(QDateTime::currentDateTime().addSecs(-601), QFileDevice::FileModificationTime);
    empty.close();
    replaceText(path("clientes.dat"), "00123JUAN");
    // The section must exist for the line below, which starts with 21 for the section and 0123 for
    // the short number.
    shop.execute("insert into seccion(codi_ident,secc_maqui) values(21,21)");
    replaceTextLines(path("olmera.txt"), {path(""), "STD"});
    writeImportFile("fart.dat", "MOS:2 PLU:4 COD:6 FAM:2 TXT0:25 PRC:7 WGH:1", {});
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::SinFicheros);
    EXPECT_TRUE(hasMarker("artcon.dat")) << "the chain's file is still to come";
    replaceTextLines(path("fart.sec"), {"\"1", "\"210123@xx05@c@456@PAN@N@1.5@"});
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho);
    EXPECT_EQ(rows("select codigo,plu,euros,trim(des_plu1) from articulo"), "456|123|1.5|PAN");
    // The file with customer data was never read, so it is kept as .err with its text unchanged.
    // The empty one leaves nothing behind.
    EXPECT_EQ(QDir(path("")).entryList({"artcon.dat*", "clientes.*"}), QStringList("clientes.dat.err"));
    EXPECT_EQ(readText(path("clientes.dat.err")), "00123JUAN");
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::SinFicheros);
}

TEST_F(Zerbal, RefusedLinesAreToldUntilTheFileComesWithoutAny) {
    const auto take = [&](const QString& price) {
        writeImportFile("artcon.dat", basicFields, {"1|1|1|" + price + "|PAN"});
        ZB_ImportaFicheros();
        EXPECT_FALSE(hasMarker("artcon.dat"));
        return TextoPendientes();
    };
    const QString told = "Algunas líneas no se han importado. Véase logtessel.txt (artcon.dat)";
    // Prices come in cents without a point, so 13.00 and 19.50 are refused and 1950 is taken. The
    // file goes each time; only the notice remains until a clean one arrives.
    EXPECT_EQ(take("13.00"), told);
    EXPECT_EQ(take("19.50"), told);
    EXPECT_EQ(take("1950"), "");
}

TEST_F(Zerbal, ACutFileWaitsForItsRest) {
    const QString file = path("artcon.dat"), whole = readText(file);
    const auto articles = [&] { return rows("select count(*) from articulo"); };
    // Losing 20 characters spoils the last of the three articles, so two go in and the file is
    // kept.
    replaceText(file, whole.chopped(20));
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Fallido);
    EXPECT_EQ(articles(), "2");
    // With the articles deleted, a count of 0 proves that the unchanged file wasn't read a second
    // time.
    shop.execute("delete from articulo");
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::SinFicheros);
    EXPECT_EQ(articles(), "0") << "it has not changed";

    replaceText(file, whole);
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho);
    EXPECT_EQ(articles(), "3");
    EXPECT_FALSE(hasMarker("artcon.dat"));

    replaceText(file, whole.chopped(20));
    QFile old(file);
    ASSERT_TRUE(old.open(QIODevice::ReadWrite));
    // Past ten minutes the rest is no longer awaited, and the cut file is set aside with its
    // content.
    old.setFileTime(QDateTime::currentDateTime().addSecs(-601), QFileDevice::FileModificationTime);
    old.close();
    ZB_ImportaFicheros();
    EXPECT_FALSE(hasMarker("artcon.dat"));
    EXPECT_EQ(readText(path("artcon.dat.err")), whole.chopped(20));
    EXPECT_TRUE(trace().contains("artcon.dat.err"));

    replaceText(file, "");  // its writer has only opened it
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::SinFicheros);
    EXPECT_TRUE(hasMarker("artcon.dat"));
}

TEST_F(Zerbal, AFileThatIsBeingWrittenWaitsForAnotherPass) {
    QFile writer(path("artcon.dat"));
    ASSERT_TRUE(writer.open(QIODevice::Append));
    // Within a cycle the pass must not wait for the writer; it reports nothing to do and leaves
    // the file to the next one.
    Estado.CicloEnCurso = true;
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::SinFicheros);
    writer.setFileTime(QDateTime::currentDateTime().addSecs(-601), QFileDevice::FileModificationTime);
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Fallido) << "nobody goes on with it";
    QElapsedTimer clock;
    clock.start();
    EXPECT_EQ(Importar_Background("artcon.dat").Exito, ImportFallida) << "as of a chain's own file";
    EXPECT_LT(clock.elapsed(), 30'000) << "each pass would wait so long";
    EXPECT_EQ(rows("select count(*) from articulo"), "0");

    Estado.CicloEnCurso = false;
    // The writer closes half a second later, from the event loop, so the import has to keep that
    // loop running while it waits.
    QTimer::singleShot(500, &writer, [&] { writer.close(); });
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Hecho) << "a command waits";
    EXPECT_EQ(rows("select count(*) from articulo"), "3");
    EXPECT_FALSE(hasMarker("artcon.dat"));
}

TEST_F(Zerbal, OneFailureStopsNoOtherPass) {
    Parametros.FicheroZerbal = "../artcon.dat";
    writeImportFile("bal3.dat", basicFields, {"9|9|1|100|PAN"});
    EXPECT_EQ(ZB_ImportaFicheros(), BalanceImport::Fallido);
    // Three articles from artcon.dat and one from bal3.dat make 4, although the pass for the
    // configured name failed.
    EXPECT_EQ(rows("select count(*) from articulo"), "4");
    EXPECT_FALSE(hasMarker("artcon.dat") || hasMarker("bal3.dat"));
}

}  // namespace

/*
 * Checks the services around the link that move files or rebuild data: pictures put on the scale,
 * dumps and ticket lists fetched into mbdfiles, a clean dump loaded into the scale, the article
 * list written by the link check, and VAT totals computed from article totals. The tests look at
 * both ends, the program folder and the scale's own file tree. Failures are provoked on purpose,
 * since a transfer that went wrong has to return false and leave no half-made file behind.
 */
#include <QDir>

#include "platform/files/textfile.h"
#include "scale/link/clave.h"
#include "scale/link/transferencias.h"
#include "scale/link/verificar.h"
#include "scale/link/volcados.h"
#include "tests/support/besidescale.h"

namespace {

class Volcados : public BesideScale {
  protected:
    QStringList fetched(const char* pattern) const {
        return QDir(path("mbdfiles")).entryList({pattern}, QDir::Files);
    }
};

TEST_F(Volcados, PicturesGoToTheirFolder) {
    replaceText(path("pan.png"), "bread");
    // TransferirBalanza needs the session opened here and doesn't open one by itself. A missing
    // source file gives false, not an exception.
    AbrirSesionSsh("127.0.0.1");
    Estado.BorrarAntesDeSubir = true;
    EXPECT_TRUE(TransferirBalanza(ImagenArticulo, "127.0.0.1", path("pan.png")));
    EXPECT_FALSE(TransferirBalanza(ImagenLogo, "127.0.0.1", path("missing.png")));
    CerrarSesionSsh();
    EXPECT_EQ(readText(scaleFile("home/dezazez/Pictures/Items/pan.png")), "bread");
    EXPECT_FALSE(TransferirBalanza(ImagenArticulo, "127.0.0.1", path("pan.png"))) << "without a session";
}

TEST_F(Volcados, AreFetchedWholeOrReportedAsFailed) {
    EXPECT_TRUE(CopiarBaseBalanza());
    ASSERT_EQ(fetched("ddbb-*dump.sql.gz").size(), 1);
    // The dump program writes this line last, so a dump that was cut off lacks it.
    EXPECT_TRUE(atScale({"sh", "-c", "zcat " + path("mbdfiles") + "/*.gz | tail -1"})
                    .startsWith("-- Dump completed"));
    // The second run shows that files left by the first are no obstacle.
    for (int run = 1; run <= 2; ++run) EXPECT_TRUE(DescargarTiquetsCsv());
    EXPECT_EQ(readTextLines(path("mbdfiles/" + fetched("*htickets.csv")[0])).size(), 32);
    EXPECT_FALSE(fetched("*ltickets.csv").isEmpty());
    // What was written to the scale's tmp folder on the way has been removed again.
    EXPECT_TRUE(QDir(scaleFile("tmp")).isEmpty());

    // The server's login fails while that of SSH is right.
    enBalanza("alter user corvMaster@'%' identified by 'other'");
    EXPECT_FALSE(CopiarBaseBalanza());
    EXPECT_FALSE(DescargarTiquetsCsv());
    enBalanza("alter user corvMaster@'%' identified by 'vorpid'");
    // Only the dump of the first, good call is there; the failed one left no file.
    EXPECT_EQ(QDir(scaleFile("home/dezazez/Documents/databases")).entryList(QDir::Files).size(), 1);

    // The folder on the scale is made again when it is gone.
    QDir(scaleFile("home/dezazez/Documents/databases")).removeRecursively();
    EXPECT_TRUE(CopiarBaseBalanza());
}

TEST_F(Volcados, CleanDumpIsLoaded) {
    EXPECT_FALSE(RestaurarBaseLimpia("127.0.0.1"));
    replaceText(path("backupLimpio.sql"), "delete from vats; insert into vats values (1,'CLEAN',4);");
    EXPECT_TRUE(RestaurarBaseLimpia("127.0.0.1"));
    EXPECT_EQ(enBalanza("select name from vats"), "CLEAN");
    // The file with the scale's version in its name goes before the plain one. That one is still
    // there and would load, so false proves which was taken.
    replaceText(path("backupLimpio3.5.sql"), "delete from nothing;");
    EXPECT_FALSE(RestaurarBaseLimpia("127.0.0.1")) << "the one for this version, which fails";
    atScale({"bench", "reload"});
}

TEST_F(Volcados, LinkCheckWritesTheArticles) {
    placeMarker(path("getitems"));
    // The text holds both the separator and a line break. Either would spoil the list if it were
    // copied as it is.
    enBalanza("update items set text='a;b\nc' where code=101");
    VerificarConexionBalanza();
    EXPECT_EQ(Monitor.Texto, "OK");
    const QStringList lines = readTextLines(path("items_to_import.csv"));
    ASSERT_GT(lines.size(), 12);
    // 36 columns make 35 separators, in the heading as in each article.
    for (const QString& line : lines) EXPECT_EQ(line.count(u';'), 35) << line.toStdString();
    EXPECT_TRUE(lines[0].startsWith("Code;PLU;Counter;"));
    // Besides the list itself there is one copy with twelve more characters in its name.
    EXPECT_EQ(QDir(folder.path()).entryList({"items_to_import????????????.csv"}).size(), 1);
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("ver export=1"));

    atScale({"bench", "stop", "db"});
    VerificarConexionBalanza();
    EXPECT_EQ(Monitor.Texto, "ERROR");
    EXPECT_TRUE(Monitor.PuedeSalir);
    atScale({"bench", "start", "db"});
    atScale({"bench", "reload"});
}

TEST_F(Volcados, VatTotalsFollowTheArticleTotals) {
    // Articles 1 and 3 share VAT 1, so 60 + 40 = 100 on the first day; the tax is 21% of that, 21,
    // and the base the remaining 79. Article 2 at 0% keeps its 1234.5 as base. Article 4 has a VAT
    // code that is not in vats, and the second day is negative: neither gives a row.
    enBalanza(
        "delete from totalitems; delete from vats; insert into vats values (1,'',21),(2,'',0);"
        "delete from items; insert into items (code,vat) values (1,1),(2,2),(3,1),(4,5);"
        "insert into totalitems values ('2026-03-02',1,60),('2026-03-02',3,40),('2026-03-02',2,1234.5),"
        "('2026-03-02',4,9),('2026-03-03',1,-5)");
    CuadrarTotalesIva();
    EXPECT_TRUE(person.messages.isEmpty());
    placeMarker(path("solofabrica"));
    CuadrarTotalesIva();
    EXPECT_EQ(
        enBalanza("select concat_ws(' ',date,workmode,netstat,vatcode,percentage,tax,base) from totalvats"),
        "2026-03-02 0 L 1 21 21 79\n2026-03-02 0 L 2 0 0 1234.5");
    // The totals above were written, so 1000 is not a sign of failure here.
    EXPECT_EQ(Estado.EstadoEnlace, 1000) << "no set-up";
    // No article has a known VAT code now, so the old rows go and none replace them.
    enBalanza("update items set vat=7");
    CuadrarTotalesIva();
    EXPECT_EQ(enBalanza("select count(*) from totalvats"), "0");
    atScale({"bench", "reload"});
}

}  // namespace

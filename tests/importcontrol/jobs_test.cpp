/*
 * Runs the shipped program as a separate process and checks what it leaves in the shop database,
 * on the scale and in its exit status. A test writes the office's files, starts TesselQN with one
 * command and then reads both databases. Because the work happens in another process, it can also
 * be killed halfway or run out of disk space. The tests tell three statuses apart: 0 when nothing
 * was refused or nothing was there, 2 for refused lines or a missing requested file, 1 when the
 * disk is full.
 */
#include "tests/importcontrol/importshop.h"
#include "tests/support/program.h"
#include "tests/support/scale.h"
#include "tests/support/smalldisk.h"

// The shipped program, as the shop's own system starts it.
class ImportJobs : public OnSmallDisk, public WithPrograms {
  protected:
    ImportJobs() { newShop(); }

    // Also used in the middle of a test: the database file is removed first, so the next run
    // starts without articles.
    void newShop() {
        removeFile(Rutas.RutaBaseDatos);
        makeShop().execute(
            "insert into seccion(codi_ident,secc_maqui,nombre,enviardatos) values(1,1,'CARNE','GA')");
    }
    QString onScale(const QString& sql) { return enBalanza(sql).replace(u'\t', u'|'); }

    // Each with a band and a key.
    void writeWholeArticles(int count) {
        QStringList lines;
        for (int n = 1; n <= count; ++n) lines.append(u"%1|1|%1|1500|99|%1|1|A%1"_qs.arg(n));
        writeImportFile("artcon.dat", "COD:6 MOS:1 PRC:6 TRM1:4 PRC1:4 TEC:5 JTEC:1 TXT0:9", lines);
    }
    // An article of writeWholeArticles has one row in each of three tables. Equal counts therefore
    // show that no article was stored without its band or its key. A difference fails the test but
    // still returns the count.
    int wholeArticles() const {
        const QString articles = enTienda("select count(*) from articulo");
        EXPECT_EQ(enTienda("select count(*) from tramos"), articles);
        EXPECT_EQ(enTienda("select count(*) from teclas"), articles);
        return articles.toInt();
    }
    QString everything() const {
        return enTienda("select codigo,euros,des_plu1,usatramos,tran_plu from articulo") +
               enTienda("select * from tramos") + enTienda("select * from teclas");
    }
};

TEST_F(ImportJobs, TheFilesReachTheScaleAndThenOnlyWhatChanged) {
    // The first newPrices articles cost 299 instead of 275 and only number 200 takes lastText, so
    // a second call decides exactly how many articles differ.
    const auto writeArticles = [](int newPrices, const QString& lastText) {
        QStringList lines;
        for (int n = 1; n <= 200; ++n)
            lines.append(u"%1|%2|1|12|%3|W|15|3|400638133393|%1|12|%4"_qs.arg(n)
                             .arg(n + 500)
                             .arg(n <= newPrices ? 299 : 275)
                             .arg(n == 200 ? lastText : "PAN"));
        writeImportFile("artcon.dat",
                        "COD:6 PLU:4 MOS:2 FAM:3 PRC:6 WGH:1 TAR:4 CAD:3 CBA:12 TEC:3 JTEC:2 TLarge:99",
                        lines);
    };
    writeArticles(0, "PAN");
    writeImportFile("bal.dat", basicFields, {"300|30|1|1999|JAMÓN"});
    replaceText(path("fampos.dat"), "01012PANES");
    replaceText(path("venpos.dat"), "010077" + leftField(u"ANA", 30) + "03");
    replaceText(path("clientes.dat"), "00123" + leftField(u"JUAN", 275) + "0750");
    EXPECT_EQ(run("TesselQN", {"/01EZ"}), 0);
    EXPECT_EQ(onScale("select plu,counter,family,familyorder,price,saleform,tare,expiring,ean13,text from "
                      "items where code=200"),
              "700|1|12|200|2.75|0|15|3|400638133393|PAN");
    // This article has no WGH field and arrives with saleform 1, while the W of the articles above
    // gives 0.
    EXPECT_EQ(onScale("select plu,price,saleform,name from items where code=300"), "30|19.99|1|JAMÓN");
    EXPECT_EQ(onScale("select name from families where code=12"), "PANES");
    EXPECT_EQ(onScale("select name,counter,department,isavailable from vendors v join vendorkeys on "
                      "vendor=v.code where v.code=77"),
              "ANA|1|1|1");
    EXPECT_EQ(onScale("select name,discount from customers where code=123"), "JUAN|7.5");

    // The log starts afresh, so that the count below covers the second run alone.
    removeFile(path("logtessel.txt"));
    writeArticles(50, "TORTA");
    EXPECT_EQ(run("TesselQN", {"/01EZ"}), 0);
    // 50 new prices and the new text of article 200 make 51; the 149 unchanged articles must not
    // be sent again.
    EXPECT_EQ(readText(path("logtessel.txt")).count("-->code:"), 51);
    EXPECT_EQ(
        onScale("select count(*) from items where code<=200 and (price between 2.98 and 3 or text='TORTA')"),
        "51");
}

TEST_F(ImportJobs, TheExitStatusTellsHowTheFilesWent) {
    for (const char* command : {"/01FZ", "/01EZ"})
        EXPECT_EQ(run("TesselQN", {command}), 0) << "the office has sent nothing";
    EXPECT_EQ(run("TesselQN", {"/FAMPOS"}), 2);
    writeImportFile("artcon.dat", "COD:3 MER:3", {"1|0"});
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 0);
    writeImportFile("artcon.dat", "COD:3 MER:3", {"1|100"});
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 2);

    QStringList lines = manyArticles(5001);
    lines[4999] = "5000|1|x|1|MALO";
    writeImportFile("artcon.dat", basicFields, lines);
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 2);
    EXPECT_EQ(enTienda("select count(*) from articulo"), "5000");
    EXPECT_TRUE(readText(path("logtessel.txt")).contains("artcon.dat, línea 5000: campo MOS"));

    replaceText(path("global.dat"), "C000123JUAN");
    EXPECT_EQ(run("TesselQN", {"/01GLOBAL"}), 0);
    EXPECT_EQ(enTienda("select cod_cli,nom_cli from cliente"), "123|JUAN");
}

TEST_F(ImportJobs, NeitherAKillNorAFullDiskLeavesHalfAnArticle) {
    constexpr int count = 2000;
    writeWholeArticles(count);
    QElapsedTimer whole;
    whole.start();
    ASSERT_EQ(run("TesselQN", {"/01FZ"}), 0);
    // The length of an undisturbed run sets the moments of the kills, and its rows are the model
    // for the later comparisons.
    const qint64 lasted = whole.elapsed();
    const QString unbroken = everything();

    newShop();
    for (int moment = 1; moment <= 10; ++moment) {
        // The kills are spread over the run: if it lasted 1100 ms, they come after 100, 200 and so
        // on up to 1000 ms. The shop is not renewed in between, so each run meets what the killed
        // ones left.
        killAfter("TesselQN", {"/01FZ"}, lasted * moment / 11);
        wholeArticles();
    }
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 0);
    // Compared inside EXPECT_TRUE, because EXPECT_EQ would print both texts of thousands of rows
    // on a failure.
    EXPECT_TRUE(everything() == unbroken);

    newShop();
    disk.fill(400'000);
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 1);
    disk.makeRoom();
    const int stored = wholeArticles();
    EXPECT_LT(stored, count);
    // The log may lack a stored article but must not report more articles than were stored.
    EXPECT_LE(readTextLines(path("artcon.log")).size(), stored);
    EXPECT_EQ(run("TesselQN", {"/01FZ"}), 0);
    EXPECT_TRUE(everything() == unbroken);
}

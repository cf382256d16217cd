/*
 * Moves files between the program's folder and a real FTP server and checks both ends. The
 * connection is global, shown by Estado.FtpConectado, and is made from the account file that the
 * fixture writes. Fetching needs a connection made beforehand, while uploads connect by themselves
 * and report how it went as a Subida. Tests stop the server, remove the account or change a file
 * halfway to see that nothing is lost or claimed wrongly.
 */
#include "scale/files/ftp.h"

#include <QProcess>
#include <QTimer>

#include "platform/files/textfile.h"
#include "scale/files/comprimidos.h"
#include "scale/files/subida.h"
#include "tests/support/programfolder.h"
#include "tests/support/rar.h"
#include "tests/support/scale.h"

namespace {

class ShopServer : public InProgramFolder {
  protected:
    // Host, user and password stand on the first lines in this order; tests shorten or remove the
    // file to spoil the account.
    ShopServer() { replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", "vorpid", "more"}); }

    // The look at the server is finished before the capture starts and is handed to it, so a
    // change since then can be noticed.
    static bool fetch(const QString& name) { return CapturarFicheroFtp(name, MirarSubidasFtp({name})); }
    static QString onServer(const QString& name) { return scaleFile("srv/ftp/" + name); }
    QString log() const { return readText(path("logtessel.txt")); }
};

TEST_F(ShopServer, AFailedPingLeavesNoConnection) {
    ASSERT_TRUE(ConectarFtpConfigurado());
    // The attempt with an empty host also ends the good connection made just before.
    EXPECT_FALSE(ConectarFtp("", "dezazez", "vorpid"));
    EXPECT_FALSE(Estado.FtpConectado);
}

TEST_F(ShopServer, AFetchedFileMovesHere) {
    replaceText(onServer("artcon.dat"), "price\r\n");
    replaceText(onServer("empty.dat"), "");
    ASSERT_TRUE(ConectarFtpConfigurado());
    EXPECT_TRUE(Estado.FtpConectado);
    EXPECT_TRUE(fetch("artcon.dat"));
    EXPECT_EQ(readText(path("artcon.dat")), "price\r\n");
    EXPECT_FALSE(QFile::exists(onServer("artcon.dat")));
    EXPECT_TRUE(log().contains("-->Intento captura fichero artcon.dat en FTP."));

    // The first fetch removed the file from the server, and an empty file counts as nothing to
    // fetch.
    EXPECT_FALSE(fetch("artcon.dat"));
    EXPECT_FALSE(fetch("empty.dat"));
    EXPECT_TRUE(QFile::exists(path("artcon.dat"))) << "a missing file on the server removes nothing here";

    atScale({"bench", "kill", "ftp"});
    // The dead connection is noticed during the fetch, which has to clear the flag as well.
    EXPECT_FALSE(fetch("empty.dat"));
    EXPECT_FALSE(Estado.FtpConectado);
    atScale({"bench", "start", "ftp"});
    EXPECT_TRUE(ConectarFtpConfigurado());

    removeFile(path("getputfileftp.dat"));
    EXPECT_FALSE(ConectarFtpConfigurado());
    EXPECT_FALSE(Estado.FtpConectado);
}

TEST_F(ShopServer, AFileThatIsStillBeingUploadedStaysThere) {
    const QString uploaded = onServer("artcon.dat");
    replaceText(uploaded, "1\r\n");
    ASSERT_TRUE(ConectarFtpConfigurado());
    // A timer fires only while events are processed, so this relies on the fetch letting them run
    // as it waits.
    QTimer::singleShot(500, [&] { appendTextLine(uploaded, "2"); });
    EXPECT_FALSE(fetch("artcon.dat"));
    EXPECT_FALSE(hasMarker("artcon.dat"));
    // The refused file stayed on the server and now arrives whole, with both lines.
    EXPECT_TRUE(fetch("artcon.dat"));
    EXPECT_EQ(readText(path("artcon.dat")), "1\r\n2\r\n");

    replaceText(uploaded, "1.00");
    // The new content is as long as the old, four characters, so the size alone would not show the
    // change.
    QTimer::singleShot(1000, [&] { replaceText(uploaded, "2.00"); });
    EXPECT_TRUE(fetch("artcon.dat"));
    EXPECT_EQ(readText(path("artcon.dat")), "2.00") << "deleted unread";
}

TEST_F(ShopServer, AnExportArrivesZippedUnderItsDaysName) {
    makeFolder(path("export"));
    const QDate day(2024, 3, 15);
    const QString sales = QString("1;2,50\r\n").repeated(1000);
    replaceText(path("export/ventas.2024.txt"), sales);
    ASSERT_EQ(SubirExportacion(path("export/ventas.2024.txt"), day), Subida::Hecha);
    QProcess unzip;
    // The archive is called after day, month and year and the name up to its first dot: 15-03-2024
    // and ventas.2024.txt make 150324ventas.zip.
    unzip.start("unzip", {"-p", onServer("150324ventas.zip")});
    ASSERT_TRUE(unzip.waitForFinished());
    EXPECT_EQ(QString::fromLatin1(unzip.readAllStandardOutput()), sales);

    // Both exports shorten to the same archive name. Sharing one run lets the second upload notice
    // that it replaces the first, which the log then tells.
    TandaFtp run;
    replaceText(path("export/ventas.lin"), "lines");
    EXPECT_EQ(SubirExportacion(path("export/ventas.2024.txt"), day, &run), Subida::Hecha);
    EXPECT_EQ(SubirExportacion(path("export/ventas.lin"), day, &run), Subida::Hecha);
    EXPECT_TRUE(log().contains("ventas.lin sustituye a " + path("export/ventas.2024.txt")));

    // With this marker the file goes up unpacked and under its own name.
    placeMarker(path("nozip.txt"));
    EXPECT_EQ(SubirExportacion(path("export/ventas.2024.txt"), day), Subida::Hecha);
    EXPECT_EQ(readTextLines(onServer("ventas.2024.txt")).size(), 1000);

    // Its archive from the steps above may still lie about; with the source gone the upload must
    // be refused instead of sending that.
    removeFile(path("export/ventas.2024.txt"));
    EXPECT_EQ(ComprimirYSubirFtp(path("export/ventas.2024.txt"), day), Subida::Rechazada)
        << "never an older archive";

    replaceText(path("own.zip"), sales);
    // The source already bears the ending of an archive, so packing must not write over it.
    EXPECT_EQ(ComprimirYSubirFtp(path("own.zip"), day), Subida::Hecha);
    EXPECT_EQ(readText(path("own.zip")), sales) << "never packed onto itself";
}

TEST_F(ShopServer, AnUploadConnectsAgainAndTellsTheTruth) {
    const QString ticket = path("ticket");
    replaceText(ticket, "H");
    ASSERT_EQ(SubirAlServidor(ticket, "t1"), Subida::Hecha);
    // The restarted server no longer knows the old connection, and the upload has to make a new
    // one without being told.
    atScale({"bench", "kill", "ftp"});
    atScale({"bench", "start", "ftp"});
    EXPECT_EQ(SubirAlServidor(ticket, "t2"), Subida::Hecha);
    EXPECT_EQ(readText(onServer("t2")), "H");

    // A folder of that name stands in the way: the server answers but refuses, which differs from
    // the lost connection below.
    makeFolder(onServer("taken"));
    EXPECT_EQ(SubirAlServidor(ticket, "taken"), Subida::Rechazada);
    atScale({"bench", "kill", "ftp"});
    EXPECT_EQ(SubirAlServidor(ticket, "t3"), Subida::SinConexion);
    EXPECT_FALSE(Estado.FtpConectado);
    atScale({"bench", "start", "ftp"});

    // An account without its password line gives no connection, whereas a missing file means that
    // there is no account at all.
    replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez"});
    EXPECT_EQ(SubirAlServidor(ticket, "t4"), Subida::SinConexion);
    removeFile(path("getputfileftp.dat"));
    EXPECT_EQ(SubirAlServidor(ticket, "t5"), Subida::SinCuenta);
    EXPECT_EQ(log().count("No se puede subir"), 3) << log().toStdString();
    // The password must not reach the log, not even with the failures above.
    EXPECT_FALSE(log().contains("vorpid"));
}

TEST_F(ShopServer, AFetchedArchiveIsUnpackedInTheWorkFolder) {
    replaceFile(path("fampos.rar"), rarArchive(rarEntry("fampos.dat", "families")));
    EXPECT_EQ(DescomprimirRar(0, "fampos.rar", {}, {}), 0);
    EXPECT_EQ(readText(path("fampos.dat")), "families");
    // An archive without entries is an error of its own, 1010, and not a success with nothing to
    // do.
    replaceFile(path("fampos.rar"), rarArchive({}));
    EXPECT_EQ(DescomprimirRar(0, "fampos.rar", {}, {}), 1010);
    EXPECT_NE(DescomprimirRar(0, "none.rar", {}, {}), 0);
}

}  // namespace

#include "scale/files/ftp.h"

#include <QProcess>

#include "platform/files/textfile.h"
#include "scale/files/comprimidos.h"
#include "tests/support/programfolder.h"
#include "tests/support/rar.h"
#include "tests/support/scale.h"

namespace {

class ShopServer : public InProgramFolder {
  protected:
    ShopServer() { replaceTextLines(path("getputfileftp.dat"), {"127.0.0.1", "dezazez", "vorpid", "more"}); }

    static QString onServer(const QString& name) { return scaleFile("srv/ftp/" + name); }
    QString log() const { return readText(path("logtessel.txt")); }
};

TEST_F(ShopServer, AFetchedFileMovesHere) {
    replaceText(onServer("artcon.dat"), "price\r\n");
    replaceText(onServer("empty.dat"), "");
    ASSERT_TRUE(ConectarFtpConfigurado());
    EXPECT_TRUE(Estado.FtpConectado);
    EXPECT_TRUE(CapturarFicheroFtp("artcon.dat"));
    EXPECT_EQ(readText(path("artcon.dat")), "price\r\n");
    EXPECT_FALSE(QFile::exists(onServer("artcon.dat")));
    EXPECT_TRUE(log().contains("-->Intento captura fichero artcon.dat en FTP."));

    EXPECT_FALSE(CapturarFicheroFtp("artcon.dat"));
    EXPECT_FALSE(CapturarFicheroFtp("empty.dat"));
    EXPECT_TRUE(QFile::exists(path("artcon.dat"))) << "a missing file on the server removes nothing here";

    atScale({"bench", "kill", "ftp"});
    EXPECT_FALSE(CapturarFicheroFtp("empty.dat"));
    EXPECT_FALSE(Estado.FtpConectado);
    atScale({"bench", "start", "ftp"});
    EXPECT_TRUE(ConectarFtpConfigurado());

    removeFile(path("getputfileftp.dat"));
    EXPECT_FALSE(ConectarFtpConfigurado());
    EXPECT_FALSE(Estado.FtpConectado);
}

TEST_F(ShopServer, AnExportArrivesZippedUnderTodaysName) {
    makeFolder(path("export"));
    Parametros.ExportRuta = path("export");
    const QString sales = QString("1;2,50\r\n").repeated(1000);
    replaceText(path("export/ventas.2024.txt"), sales);
    ASSERT_TRUE(ConectarFtpConfigurado());
    ASSERT_TRUE(ComprimirYSubirFtp(folder.path(), "ventas.2024.txt"));
    QProcess unzip;
    unzip.start("unzip", {"-p", onServer(QDate::currentDate().toString("ddMMyy") + "ventas.zip")});
    ASSERT_TRUE(unzip.waitForFinished());
    EXPECT_EQ(QString::fromLatin1(unzip.readAllStandardOutput()), sales);

    removeFile(path("export/ventas.2024.txt"));
    EXPECT_FALSE(ComprimirYSubirFtp(folder.path(), "ventas.2024.txt")) << "never an older archive";
}

TEST_F(ShopServer, AFetchedArchiveIsUnpackedInTheWorkFolder) {
    replaceFile(path("fampos.rar"), rarArchive(rarEntry("fampos.dat", "families")));
    EXPECT_EQ(DescomprimirRar(0, "fampos.rar", {}, {}), 0);
    EXPECT_EQ(readText(path("fampos.dat")), "families");
    replaceFile(path("fampos.rar"), rarArchive({}));
    EXPECT_EQ(DescomprimirRar(0, "fampos.rar", {}, {}), 1010);
    EXPECT_NE(DescomprimirRar(0, "none.rar", {}, {}), 0);
}

}  // namespace

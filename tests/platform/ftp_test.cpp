/*
 * Tests the ping helper and the FTP link against a server on a loopback address that must know the
 * account below. One link carries the same bytes twice, as text and unchanged, and has to survive
 * refused requests. The last test pauses the server with a bench command and resumes it before it
 * ends, because the Ftp tests share that server.
 */
#include "platform/link/ftp.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QFile>
#include <QTemporaryDir>

#include "platform/files/textfile.h"
#include "platform/link/ping.h"
#include "tests/support/scale.h"
#include "tests/support/text.h"

namespace {

const FtpAccount account{"127.000.000.001", "dezazez", "vorpid"};

TEST(Ping, AsksAddressesOnly) {
    EXPECT_EQ(plainAddress("192.168.001.010"), "192.168.1.10");
    EXPECT_EQ(plainAddress("192.168.1"), "192.168.1.0");
    EXPECT_EQ(plainAddress("scale1"), "scale1");
    EXPECT_TRUE(ComprobarPing("127.000.000.002"));
    // True is no proof of a reply: a host name, a part above 255 or a fifth part passes as well.
    for (const char* untested : {"scale1", "192.168.1.300", "10.0.0.1.5"})
        EXPECT_TRUE(ComprobarPing(untested));
    EXPECT_FALSE(ComprobarPing("")) << "no address is no scale";

    QElapsedTimer clock;
    clock.start();
    EXPECT_FALSE(ComprobarPing("10.0.0.1"));
    EXPECT_NEAR(double(clock.elapsed()), 5000, 2000);
}

TEST(Ftp, FilesArriveByteByByteAndTextsWithTheServersLineEnds) {
    const QTemporaryDir folder;
    // The explicit length 7 keeps the NUL and the byte after it. 700,000 bytes go out; as text,
    // \r\n becomes \n, which leaves 600,000.
    const QByteArray content = QByteArray("a\r\nb\n\0\xFF", 7).repeated(100'000);
    const QString name = "año 50%#.dat";
    replaceFile(folder.filePath("out"), content);
    FtpLink link;
    ASSERT_TRUE(link.open(account));
    // Text goes first, so that the unchanged copy with its 700,000 bytes is what remains in "in"
    // for the last check.
    for (const bool asText : {true, false}) {
        const QByteArray stored = asText ? QByteArray(content).replace("\r\n", "\n") : content;
        EXPECT_TRUE(link.put(folder.filePath("out"), name, asText));
        EXPECT_EQ(link.size(name), stored.size());
        EXPECT_EQ(link.length(name), stored.size());
        EXPECT_TRUE(link.list() == QStringList(name));
        EXPECT_TRUE(link.get(name, folder.filePath("in")));
        QFile in(folder.filePath("in"));
        ASSERT_TRUE(in.open(QIODevice::ReadOnly));
        EXPECT_TRUE(in.readAll() == stored);
        EXPECT_TRUE(link.remove(name));
        EXPECT_EQ(link.size(name), 0);
        EXPECT_TRUE(link.list().isEmpty());
    }
    EXPECT_FALSE(link.get("missing", folder.filePath("in")));
    EXPECT_FALSE(link.remove("missing"));
    EXPECT_TRUE(link.isOpen()) << "a refusal is no lost link";
    EXPECT_EQ(QFile(folder.filePath("in")).size(), content.size()) << "the former file stays";
}

TEST(Ftp, ADeadServerEndsSoonAndTheNextTryWorks) {
    const QTemporaryDir folder;
    FtpLink link;
    EXPECT_FALSE(link.open({"127.0.0.1", "dezazez", "wrong"}));
    ASSERT_TRUE(link.open(account));
    atScale({"bench", "pause", "ftp"});
    QElapsedTimer clock;
    clock.start();
    EXPECT_FALSE(link.get("any", folder.filePath("any")));
    EXPECT_LT(clock.elapsed(), 10000);
    EXPECT_FALSE(link.isOpen());
    atScale({"bench", "resume", "ftp"});
    EXPECT_TRUE(link.open(account));
}

}  // namespace

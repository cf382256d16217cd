/*
 * Checks file transfer, remote commands, host keys and time limits of the SSH link against a
 * running server, which atScale stops, pauses and starts again. The file of known hosts lies in a
 * temporary folder of each test, so the first open is a first contact that stores the key, and
 * later ones are measured against it. A test that pauses or stops the server must set it going
 * again for the next.
 */
#include "platform/link/ssh.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QFile>
#include <QTemporaryDir>

#include "platform/files/textfile.h"
#include "tests/support/scale.h"
#include "tests/support/text.h"

namespace {

class Ssh : public testing::Test {
  protected:
    // An action that succeeds throws here as well, so a missing failure cannot pass unnoticed.
    // Other kinds of exceptions go through to the test.
    SshError::Kind failureOf(const std::function<void()>& action) {
        try {
            action();
        } catch (const SshError& error) {
            return error.kind;
        }
        throw std::runtime_error("no failure");
    }

    const QTemporaryDir folder;
    // Uses the folder and therefore has to be declared after it.
    SshAddress scale = {"127.0.0.1", "dezazez", "vorpid", folder.filePath("hosts"), 1};
    SshLink link;
};

TEST_F(Ssh, MovesFilesByteByByte) {
    QByteArray bytes;
    // i * 7 alone would repeat after 256 bytes; i / 251 makes neighbouring blocks differ, so that
    // a lost or doubled block shows.
    for (int i = 0; i < 200'000; ++i) bytes += char(i * 7 + i / 251);
    replaceFile(folder.filePath("a.png"), bytes);
    link.open(scale);
    link.put(folder.filePath("a.png"), "/tmp/ñ.png");
    EXPECT_EQ(link.files("/tmp"), QStringList{"ñ.png"});
    link.get("/tmp/ñ.png", folder.filePath("b.png"));
    QFile back(folder.filePath("b.png"));
    ASSERT_TRUE(back.open(QIODevice::ReadOnly));
    EXPECT_EQ(back.readAll(), bytes);
    link.remove("/tmp/ñ.png");
    // Removing a file that is already gone is no error, while getting it is one.
    link.remove("/tmp/ñ.png");
    EXPECT_EQ(failureOf([&] { link.get("/tmp/ñ.png", folder.filePath("b.png")); }), SshError::Failed);
    // This file can be opened, but reading it from its start fails, so the error comes in the
    // middle of the transfer.
    const QString unreadable = "/proc/self/mem";
    EXPECT_EQ(failureOf([&] { link.put(unreadable, "/tmp/half"); }), SshError::Failed);
    // A failed transfer does not close the link, unlike a host that falls silent.
    EXPECT_TRUE(link.isOpen());
}

TEST_F(Ssh, RunsCommandsAndTellsTheirFailure) {
    link.open(scale);
    // tr reads until its input ends, so the second argument must be sent and the input closed.
    EXPECT_EQ(link.run("tr a-z A-Z", "secret"), "SECRET");
    EXPECT_EQ(failureOf([&] { link.run("false"); }), SshError::Failed);
    EXPECT_EQ(link.run("whoami"), "dezazez\n");
}

TEST_F(Ssh, RequiresTheKeyOfTheFirstContact) {
    link.open(scale);
    EXPECT_EQ(QFile::permissions(scale.knownHosts) & (QFile::ReadGroup | QFile::ReadOther), 0);
    link.open(scale);
    atScale({"bench", "stop", "ssh"});
    EXPECT_EQ(failureOf([&] { link.open(scale); }), SshError::NoAnswer);
    // Without its key file the server comes back with another key, as a different host at the same
    // address would.
    QFile::remove(scaleFile("etc/ssh/host_key"));
    atScale({"bench", "start", "ssh"});
    EXPECT_EQ(failureOf([&] { link.open(scale); }), SshError::OtherHost);
    EXPECT_FALSE(link.isOpen());
    // Once the old key is forgotten, the next login is a first contact again; otherwise the key
    // would be refused before the password is tried.
    QFile::remove(scale.knownHosts);
    scale.password = "wrong";
    EXPECT_EQ(failureOf([&] { link.open(scale); }), SshError::LoginRefused);
}

TEST_F(Ssh, GivesUpOnAHostThatFallsSilent) {
    link.open(scale);
    link.files("/");
    QElapsedTimer clock;
    clock.start();
    atScale({"bench", "pause", "ssh"});
    EXPECT_EQ(failureOf([&] { link.files("/"); }), SshError::NoAnswer);
    EXPECT_FALSE(link.isOpen());
    EXPECT_EQ(failureOf([&] { link.open(scale); }), SshError::NoAnswer);
    EXPECT_LT(clock.elapsed(), 8000);
    atScale({"bench", "resume", "ssh"});
    link.open(scale);
}

}  // namespace

/*
 * Checks how files are found, written and watched on a file system that tells letter cases apart.
 * Paths in Windows form are led to the real names; texts are replaced through FileWriter or
 * lengthened by a line, and a failure must leave the earlier content whole. Links, modes and
 * owners have to survive a replacement, except where a link leads to a file the program claims
 * through isOwnFile. The last test uses other processes to show when a file counts as still being
 * written.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "platform/files/filestamp.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "tests/support/fulldisk.h"
#include "tests/support/otherprogram.h"
#include "tests/support/text.h"

TEST(Paths, FoundInAnyLetterCaseAndWithBothSeparators) {
    const QTemporaryDir folder;
    const QString root = folder.path();
    // Both levels are created from one path with backslashes, in the letter case given here.
    makeFolder(root + u"\\T05\\Imports");
    replaceText(root + u"/T05/Imports/Items.CSV", "x");
    EXPECT_TRUE(isPlainFile(root + u"\\t05\\imports\\items.csv"));
    EXPECT_FALSE(isPlainFile(root + u"\\t05\\imports"));
    // T05 exists and gets its real spelling, while New.txt does not and keeps the one it was
    // given.
    EXPECT_EQ(resolvePath(root + u"\\t05\\New.txt"), root + u"/T05/New.txt");
    replaceText(root + u"/0312.15a", "x");
    EXPECT_EQ(resolvePath(root + u"/0312.15A"), root + u"/0312.15a");
    EXPECT_EQ(fileName("C:\\fotos\\pan.png"), u"pan.png");
    // After a trailing separator there is no name left.
    EXPECT_EQ(fileName("a/b\\"), u"");
}

TEST(Paths, AnExeIsTheProgramOfThatName) {
    const QTemporaryDir folder;
    replaceText(folder.filePath("ortalin"), "x");
    // The extension is dropped and the letter case ignored; a program that isn't there gives an
    // empty path instead of an error.
    EXPECT_EQ(findProgram(folder.path() + u"\\Ortalin.EXE"), folder.filePath("ortalin"));
    EXPECT_EQ(findProgram(folder.path() + u"\\dupliva.exe"), u"");
}

TEST(TextFile, ReplacedWholeOrNotAtAll) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt");
    replaceTextLines(path, {"número", ""});
    appendTextLine(path, "€");
    EXPECT_EQ(readTextLines(path), QStringList({"número", "", "€"}));
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    // On disk the text is Windows-1252 with one byte per character, FA for ú and 80 for €, and
    // each line ends in CR LF.
    EXPECT_EQ(file.readAll(), QByteArray("n\xFAmero\r\n\r\n\x80\r\n"));
    // A lone CR ends a line too. The last one closes b and doesn't begin a fourth line.
    replaceText(path, "a\r\rb\r");
    EXPECT_EQ(readTextLines(path), QStringList({"a", "", "b"}));
    EXPECT_THROW(replaceText(folder.filePath("missing/a.txt"), "x"), FileError);
    EXPECT_THROW(readText(folder.filePath("none")), FileError);
}

TEST(TextFile, AFullDiskLeavesNoHalfLine) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt"), line(80, u'x');
    appendTextLine(path, line);
    {
        // The file already holds 82 bytes, 80 and the line end. A second such line would bring it
        // to 164, beyond the 100 given here, and so would a replacement of 160.
        const FullDisk full(100);
        EXPECT_THROW(appendTextLine(path, line), FileError);
        EXPECT_THROW(replaceText(path, line + line), FileError);
    }
    appendTextLine(path, "after");
    // Any remains of the refused line would stand before "after" and show up here.
    EXPECT_EQ(readTextLines(path), QStringList({line, "after"}));
}

TEST(FileWriter, TheEarlierFileStaysUntilAWholeOneIsCommitted) {
    const QTemporaryDir folder;
    // 998 characters and CR LF make 1000 bytes, so fill writes a million bytes, far past the limit
    // of the full disk.
    const QString path = folder.filePath("a.txt"), line(998, u'ñ');
    const auto fill = [&](FileWriter& file) {
        for (int i = 0; i < 1000; ++i) file.writeLine(line);
    };
    replaceText(path, "earlier");
    {
        // Two writers share one target: the first is filled but never committed, the second fails
        // midway. Neither may touch the file or the work of the other.
        FileWriter forgotten(path), broken(path);
        fill(forgotten);
        try {
            const FullDisk full(100);
            fill(broken);
            ADD_FAILURE();
        } catch (const FileError& error) {
            EXPECT_EQ(error.path, path);
        }
        // The disk has room again by now, yet the writer must remember its failure, or it would
        // put an incomplete file in place.
        EXPECT_THROW(broken.commit(), FileError) << "a part is missing";
    }
    EXPECT_EQ(readText(path), "earlier");
    // Hidden files are listed as well, so a leftover temporary file can't go unseen.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList{"a.txt"});

    FileWriter file(path);
    fill(file);
    file.write(QByteArray(300'000, 'x'));
    file.writeText(u"€");
    file.commit();
    EXPECT_TRUE(readText(path) == QString(line + "\r\n").repeated(1000) + QString(300'000, u'x') + "€");
}

TEST(FileWriter, KeepsLinkModeAndOwner) {
    const QTemporaryDir folder;
    const QString real = folder.filePath("real"), link = folder.filePath("link");
    const QByteArray name = QFile::encodeName(real);
    // The link names a file that doesn't exist yet; the first write through it must create that
    // file and not replace the link.
    ASSERT_TRUE(QFile::link("real", link));
    replaceText(link, "first");
    chmod(name.constData(), 0664);
    // Giving a file away takes special rights. Without them chown fails, and the expected owner is
    // the current user.
    const uid_t owner = chown(name.constData(), 1234, 1234) == 0 ? 1234 : getuid();
    replaceText(link, "second");
    struct stat status;
    stat(name.constData(), &status);
    EXPECT_EQ(readText(real), "second");
    EXPECT_EQ(status.st_mode & 0777, 0664u);
    EXPECT_EQ(status.st_uid, owner);

    // With true the file is closed to group and others, whatever mode it had before.
    replaceText(link, "secret", true);
    stat(name.constData(), &status);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    EXPECT_THROW(replaceText(folder.path(), "x"), FileError);
}

TEST(FileWriter, NoLinkLeadsToAFileOfTheProgram) {
    const QTemporaryDir folder;
    const auto at = [&](const char* name) { return folder.filePath(name); };
    const QString shop = at("disk/shop");
    isOwnFile = [&](const QString& path) { return path == shop; };
    makeFolder(at("disk/out"));
    ASSERT_TRUE(QFile::link("disk/out", at("out")) && QFile::link("real", shop));
    // out/day reaches shop through two links, and shop is itself a link to real. Comparing the
    // final target alone would miss it, so the names along the way have to be asked about as well.
    ASSERT_TRUE(QFile::link("../shop", at("out/day")) && QFile::link("../sales", at("out/month")));
    // Writing to the program's file by its own name is allowed; what is refused is arriving there
    // over a link.
    replaceText(shop, "earlier");
    EXPECT_THROW(replaceText(at("out/day"), "x"), FileError);
    EXPECT_THROW(placeMarker(at("out/day")), FileError);
    EXPECT_EQ(readText(at("disk/real")), "earlier");
    replaceText(at("out/month"), "x");
    EXPECT_EQ(readText(at("disk/sales")), "x");
    // The hook is shared by the whole process and holds a reference to the local shop, so it must
    // be put back before the test returns.
    isOwnFile = answersNo;
}

TEST(FileStamp, AFileIsBeingWrittenUntilItsWriterHasGone) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("artcon.dat");
    EXPECT_FALSE(isBeingWritten(path));
    replaceText(path, "1");
    const FileStamp read(path);
    EXPECT_TRUE(isUntouched(path, read));
    OtherProgram writer([&](auto ready) {
        QFile file(path);
        file.open(QIODevice::Append);
        ready();
        pause();
    });
    EXPECT_TRUE(isBeingWritten(path));
    // The writer has added nothing, but an open writer alone is enough. Once it has gone, the old
    // stamp fits again.
    EXPECT_FALSE(isUntouched(path, read));
    writer.stop();
    EXPECT_TRUE(isUntouched(path, read));

    OtherProgram fileServer([&](auto ready) {
        QFile file(path);
        file.open(QIODevice::ReadWrite);
        // When a lease is broken, the holder gets SIGIO by default, which would end it. SIGURG is
        // ignored by default, so the process keeps its lease and goes on.
        fcntl(file.handle(), F_SETSIG, SIGURG);
        fcntl(file.handle(), F_SETLEASE, F_WRLCK);
        ready();
        pause();
    });
    EXPECT_TRUE(isBeingWritten(path)) << "lent to a client";
    fileServer.stop();
    EXPECT_FALSE(isBeingWritten(path));

    const OtherProgram busy([&](auto ready) {
        // ready runs once as the start of the loop. After that the file is opened and closed
        // without pause, so the checks below meet it in changing states.
        for (ready(); true;) QFile(path).open(QIODevice::Append);
    });
    for (int i = 0; i < 20'000; ++i) isBeingWritten(path);  // none of its openings ends this program
}

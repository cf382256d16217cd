#include <gtest/gtest.h>
#include <sys/resource.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <csignal>

#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "tests/support/text.h"

TEST(Paths, FoundInAnyLetterCaseAndWithBothSeparators) {
    const QTemporaryDir folder;
    const QString root = folder.path();
    makeFolder(root + u"\\T05\\Imports");
    replaceText(root + u"/T05/Imports/Items.CSV", "x");
    EXPECT_TRUE(isPlainFile(root + u"\\t05\\imports\\items.csv"));
    EXPECT_FALSE(isPlainFile(root + u"\\t05\\imports"));
    EXPECT_EQ(resolvePath(root + u"\\t05\\New.txt"), root + u"/T05/New.txt");
    EXPECT_EQ(fileName("C:\\fotos\\pan.png"), u"pan.png");
    EXPECT_EQ(fileName("a/b\\"), u"");
}

TEST(Paths, AnExeIsTheProgramOfThatName) {
    const QTemporaryDir folder;
    replaceText(folder.filePath("ortalin"), "x");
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
    EXPECT_EQ(file.readAll(), QByteArray("n\xFAmero\r\n\r\n\x80\r\n"));
    EXPECT_THROW(replaceText(folder.filePath("missing/a.txt"), "x"), FileError);
    EXPECT_THROW(readText(folder.filePath("none")), FileError);
}

TEST(TextFile, AFullDiskLeavesNoHalfLine) {
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.txt"), line(80, u'x');
    appendTextLine(path, line);
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    signal(SIGXFSZ, SIG_IGN);
    const rlimit full{100, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THROW(appendTextLine(path, line), FileError);
    EXPECT_THROW(replaceText(path, line + line), FileError);
    setrlimit(RLIMIT_FSIZE, &before);
    appendTextLine(path, "after");
    EXPECT_EQ(readTextLines(path), QStringList({line, "after"}));
}

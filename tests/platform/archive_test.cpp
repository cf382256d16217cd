/*
 * Checks packing by letting the unzip command read the result, and unpacking with small RAR
 * archives built in memory. Each test works in a temporary folder of its own. faultOf turns an
 * ArchiveError into a value and success into an empty optional, so good and bad archives go
 * through the same comparison.
 */
#include "platform/link/archive.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QProcess>
#include <QTemporaryDir>
#include <optional>

#include "platform/files/textfile.h"
#include "tests/support/rar.h"
#include "tests/support/text.h"

namespace {

// Catches ArchiveError alone; another exception passes through and fails the test.
std::optional<ArchiveError::Kind> faultOf(const std::function<void()>& action) {
    try {
        action();
    } catch (const ArchiveError& error) {
        return error.kind;
    }
    return {};
}

TEST(Zip, AnyUnzipProgramReadsIt) {
    const QTemporaryDir folder;
    const QByteArray content = QByteArray("1;2,50\r\n").repeated(200'000);
    replaceFile(folder.filePath("ventas.txt"), content);
    // The source is named with a backslash and in capitals, yet must be found as ventas.txt and
    // stored under that name, which unzip asks for below.
    zipFile(folder.path() + u"\\VENTAS.TXT", folder.filePath("ventas.zip"));
    QProcess unzip;
    unzip.start("unzip", {"-p", folder.filePath("ventas.zip"), "ventas.txt"});
    ASSERT_TRUE(unzip.waitForFinished());
    EXPECT_EQ(unzip.exitCode(), 0);
    EXPECT_EQ(unzip.readAllStandardOutput(), content);

    EXPECT_EQ(faultOf([&] { zipFile(folder.filePath("none"), folder.filePath("none.zip")); }),
              ArchiveError::NotOpened);
    EXPECT_FALSE(QFile::exists(folder.filePath("none.zip")));
}

TEST(Rar, TheFirstEntryLandsInTheFolderAndNowhereElse) {
    const QTemporaryDir folder;
    makeFolder(folder.filePath("in"));
    const QString archive = folder.filePath("artcon.rar");
    const QByteArray damaged = [] {
        QByteArray entry = rarEntry("artcon.dat", "one");
        entry[20] = '?';
        return entry;
    }();
    // The folder in "c\artcon.dat" is dropped, but a path that climbs or starts at the root is
    // refused, and so is a symbolic link, which is what mode 0120777 makes of the entry. Changing
    // "one" to "onf" leaves the checksum of the old content, so the entry counts as damaged. An
    // archive without entries does too.
    const struct {
        QByteArray entries;
        std::optional<ArchiveError::Kind> fault;
        QStringList files;
    } cases[] = {
        {rarEntry("artcon.dat", "one") + rarEntry("second.dat", "two"), {}, {"artcon.dat"}},
        {rarEntry("c\\artcon.dat", "one"), {}, {"artcon.dat"}},
        {rarEntry("..\\artcon.dat", "one"), ArchiveError::Refused, {}},
        {rarEntry("/etc/artcon.dat", "one"), ArchiveError::Refused, {}},
        {rarEntry("artcon.dat", "/etc/passwd", 0120777), ArchiveError::Refused, {}},
        {damaged, ArchiveError::Damaged, {}},
        {rarEntry("artcon.dat", "one").replace("one", "onf"), ArchiveError::Damaged, {}},
        {{}, ArchiveError::Damaged, {}},
    };
    for (const auto& [entries, fault, files] : cases) {
        SCOPED_TRACE(entries.toPercentEncoding().toStdString());
        replaceFile(archive, rarArchive(entries));
        EXPECT_EQ(faultOf([&] { openRar(archive, RarWork::Extract, folder.filePath("in")); }), fault);
        QDir in(folder.filePath("in"));
        EXPECT_EQ(in.entryList(QDir::Files), files);
        for (const QString& file : files) EXPECT_EQ(readText(in.filePath(file)), "one");
        // The next case needs an empty folder, because the whole list of files is compared, also
        // to show that a refused archive leaves nothing behind.
        for (const QString& file : files) in.remove(file);
    }
    EXPECT_EQ(faultOf([&] { openRar(folder.filePath("none.rar"), RarWork::Look); }), ArchiveError::NotOpened);
}

TEST(Rar, ADamagedArchiveOfVersion5IsRefused) {
    const QTemporaryDir folder;
    const QByteArray content = QByteArray("one\r\n").repeated(40);
    const QByteArray start = QByteArray::fromHex("526172211a070100c1df5f5603010400"),
                     end = QByteArray::fromHex("1d77565103050400");
    // The stored form holds the content as it is, so a test can change its text.
    const QByteArray stored =
        start + QByteArray::fromHex("057a5175170202c80104c801a483026abf5d0080000105612e646174") + content +
        end;
    const QByteArray packed = start +
                              QByteArray::fromHex(
                                  "ee976d89170202950004c801a483026abf5d0080030105612e646174"
                                  "c78f123332fc32fc90661e99fe9bc86bc5761f5886") +
                              end;
    const auto extract = [&](const QByteArray& archive) {
        replaceFile(folder.filePath("a.rar"), archive);
        return faultOf([&] { openRar(folder.filePath("a.rar"), RarWork::Extract, folder.path()); });
    };
    EXPECT_EQ(extract(stored), std::nullopt);
    EXPECT_EQ(extract(packed), std::nullopt);
    EXPECT_EQ(extract(QByteArray(stored).replace("one", "onf")), ArchiveError::Damaged);
    // Cuts off the 8 bytes of the end and the last 7 of the packed data.
    EXPECT_EQ(extract(packed.chopped(15)), ArchiveError::Damaged);
    // Both failed runs wrote to the same name, and the file from the good run must survive them.
    EXPECT_EQ(readFile(folder.filePath("a.dat")), content);
}

}  // namespace

/*
 * Writes one file into a new zip, looks for a file in a zip, reads the first entry of a RAR
 * archive and appends to a gzip file. The zip and RAR calls work inside inWorker(), the gzip call
 * in place. Failures of libarchive are thrown as ArchiveError when writing a zip or reading a RAR,
 * while the search in a zip just answers false. New files go through a FileWriter that is
 * committed after the last check, so an error on the way skips the commit.
 */
#include "platform/link/archive.h"

#include <archive.h>
#include <archive_entry.h>
#include <zlib.h>

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <memory>

#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/rarchecksum.h"
#include "platform/pump/pump.h"

namespace {

using Reader = std::unique_ptr<archive, int (*)(archive*)>;
using Writer = Reader;
using Entry = std::unique_ptr<archive_entry, void (*)(archive_entry*)>;

constexpr qsizetype blockSize = 256 * 1024;

// The handle owns the message, so it is copied before the throw unwinds and frees the handle.
[[noreturn]] void fail(ArchiveError::Kind kind, archive* handle) {
    throw ArchiveError(kind, QString::fromUtf8(archive_error_string(handle)));
}

// Called from C code, which a FileError must not cross. Its text is left in the handle instead,
// where fail() finds it after the -1 has made the library's call fail.
la_ssize_t toFile(archive* handle, void* file, const void* bytes, size_t size) {
    try {
        static_cast<FileWriter*>(file)->write({static_cast<const char*>(bytes), qsizetype(size)});
        return la_ssize_t(size);
    } catch (const FileError& error) {
        archive_set_error(handle, EIO, "%s", error.what());
        return -1;
    }
}

// For callers a target that can't be written is an ArchiveError like the others, so FileError is
// translated here.
void writeInWorker(const std::function<void()>& work) {
    try {
        inWorker(work);
    } catch (const FileError& error) {
        throw ArchiveError(ArchiveError::NotWritten, QString::fromUtf8(error.what()));
    }
}

void writeZip(const QString& file, const QString& zip) {
    QFile source(file);
    if (!source.open(QIODevice::ReadOnly)) throw ArchiveError(ArchiveError::NotOpened, source.errorString());
    FileWriter target(zip);

    // Declared after `target` and so destroyed before it: freeing an unfinished writer may still
    // send bytes to toFile().
    const Writer writer(archive_write_new(), archive_write_free);
    archive_write_set_format_zip(writer.get());
    // Without this the library fills the last block up with zeros.
    archive_write_set_bytes_in_last_block(writer.get(), 1);
    const Entry entry(archive_entry_new(), archive_entry_free);
    archive_entry_set_pathname(entry.get(), QFile::encodeName(fileName(file)).constData());
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    archive_entry_set_perm(entry.get(), 0644);
    archive_entry_set_size(entry.get(), source.size());
    archive_entry_set_mtime(entry.get(), QFileInfo(source).lastModified().toSecsSinceEpoch(), 0);
    if (archive_write_open(writer.get(), &target, nullptr, toFile, nullptr) != ARCHIVE_OK ||
        archive_write_header(writer.get(), entry.get()) != ARCHIVE_OK)
        fail(ArchiveError::NotWritten, writer.get());
    while (!source.atEnd()) {
        const QByteArray block = source.read(blockSize);
        // Nothing read before the end means a read error. Without the throw the loop would never
        // finish.
        if (block.isEmpty()) throw ArchiveError(ArchiveError::NotOpened, source.errorString());
        if (archive_write_data(writer.get(), block.constData(), size_t(block.size())) != block.size())
            fail(ArchiveError::NotWritten, writer.get());
    }
    // Closing writes the zip's directory, so it must succeed before the commit.
    if (archive_write_close(writer.get()) != ARCHIVE_OK) fail(ArchiveError::NotWritten, writer.get());
    target.commit();
}

// A hard link can carry the type of a regular file, so links are asked for separately.
bool isPlain(archive_entry* entry) {
    return archive_entry_filetype(entry) == AE_IFREG && !archive_entry_hardlink(entry) &&
           !archive_entry_symlink(entry);
}

// A wrong checksum shows with the last block.
bool hasContent(archive* reader, const QString& path) {
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) return false;
    QByteArray block(blockSize, Qt::Uninitialized);
    la_ssize_t size = 0;
    // Both sides advance together: 300000 bytes are compared as 262144 and 37856. A file that is
    // too short gives fewer bytes and so differs.
    while ((size = archive_read_data(reader, block.data(), size_t(blockSize))) > 0)
        if (file.read(size) != QByteArrayView(block).first(size)) return false;
    // A negative size is a read error, not the end; and a file with bytes left over is longer than
    // the entry.
    return size == 0 && file.atEnd();
}

bool findInZip(const QString& zip, const QString& name, const QString& file) {
    const Reader reader(archive_read_new(), archive_read_free);
    archive_read_support_format_zip_seekable(reader.get());
    if (archive_read_open_filename(reader.get(), QFile::encodeName(zip).constData(), size_t(blockSize)) !=
        ARCHIVE_OK)
        return false;
    archive_entry* entry = nullptr;
    while (true) {
        const int result = archive_read_next_header(reader.get(), &entry);
        // After a warning the entry can still be used. The end of the zip and real errors both end
        // the search.
        if (result != ARCHIVE_OK && result != ARCHIVE_WARN) return false;
        const QString found = QFile::decodeName(archive_entry_pathname(entry));
        // The content is read last, only for an entry whose name and type match. If it differs,
        // the search goes on, as a zip may hold a name twice.
        if (found.compare(name, Qt::CaseInsensitive) == 0 && isPlain(entry) && hasContent(reader.get(), file))
            return true;
    }
}

// The bare name, or nothing for an entry that would land outside the folder.
QString safeName(archive_entry* entry) {
    // Backslashes count as separators too: "docs\a.txt" gives "a.txt", while "C:a.txt" and
    // "..\a.txt" give nothing. Only a whole part ".." is refused, so "a..b" passes.
    const QString path = QFile::decodeName(archive_entry_pathname(entry)).replace(u'\\', u'/');
    const bool leadsElsewhere =
        path.startsWith(u'/') || path.mid(1, 1) == u':' || path.split(u'/').contains(QString(".."));
    return isPlain(entry) && !leadsElsewhere ? fileName(path) : QString();
}

// Reads the entry to its end, because damage may show only there. Without a target the content is
// just tested.
void readContent(archive* reader, archive_entry* entry, const QString& path, FileWriter* target) {
    const void* block = nullptr;
    size_t size = 0;
    la_int64_t offset = 0, total = 0;
    int result = ARCHIVE_OK;
    uLong sum = 0;
    while ((result = archive_read_data_block(reader, &block, &size, &offset)) == ARCHIVE_OK) {
        // For a null buffer crc32_z() returns its starting value, which would wipe out the sum so
        // far.
        if (size > 0) sum = crc32_z(sum, static_cast<const Bytef*>(block), size);
        if (target) target->write({static_cast<const char*>(block), qsizetype(size)});
        total += la_int64_t(size);
    }
    if (result != ARCHIVE_EOF) fail(ArchiveError::Damaged, reader);
    // The length and checksum below are compared for plain files only.
    if (!isPlain(entry)) return;
    // libarchive takes the end of a RAR 5 archive that was cut off for the end of the entry.
    if (total < archive_entry_size(entry)) throw ArchiveError(ArchiveError::Damaged, "Truncated file data");
    // Where no checksum is found, the library's own checks and the length have to do.
    if (const auto checksum = firstRarChecksum(path); checksum && sum != *checksum)
        throw ArchiveError(ArchiveError::Damaged, "File CRC error");
}

QString readRar(const QString& path, RarWork work, const QString& folder, const QString& password) {
    const Reader reader(archive_read_new(), archive_read_free);
    archive_read_support_format_rar(reader.get());
    archive_read_support_format_rar5(reader.get());
    if (!password.isEmpty()) archive_read_add_passphrase(reader.get(), password.toUtf8().constData());
    if (archive_read_open_filename(reader.get(), QFile::encodeName(path).constData(), size_t(blockSize)) !=
        ARCHIVE_OK)
        fail(ArchiveError::NotOpened, reader.get());
    archive_entry* entry = nullptr;
    // An archive without any entry also ends up here, as Damaged.
    if (archive_read_next_header(reader.get(), &entry) != ARCHIVE_OK)
        fail(ArchiveError::Damaged, reader.get());
    const QString name = safeName(entry);
    if (work == RarWork::Test) readContent(reader.get(), entry, path, nullptr);
    // Look and Test return an empty name for an entry that Extract refuses below, before any
    // target is made.
    if (work != RarWork::Extract) return name;

    if (name.isEmpty()) throw ArchiveError(ArchiveError::Refused, "the entry is no file for this folder");
    FileWriter target(resolvePath(folder, name));
    readContent(reader.get(), entry, path, &target);
    target.commit();
    return name;
}

}  // namespace

void zipFile(const QString& file, const QString& zip) {
    writeInWorker([&] { writeZip(resolvePath(file), resolvePath(zip)); });
}

bool zipHolds(const QString& zip, const QString& name, const QString& file) {
    return inWorker([&] { return findInZip(resolvePath(zip), name, resolvePath(file)); });
}

void openRar(const QString& archive, RarWork work, const QString& folder, const QString& password) {
    writeInWorker([&] { readRar(resolvePath(archive), work, folder, password); });
}

QString rarEntryName(const QString& archive) {
    return inWorker([&] { return readRar(resolvePath(archive), RarWork::Look, {}, {}); });
}

bool appendGzipped(const QString& file, qint64 bytes, const QString& gzip) {
    QFile source(resolvePath(file)), target(resolvePath(gzip));
    if (!source.open(QIODevice::ReadOnly)) return false;
    // 0 if the gzip file doesn't exist yet. A failure cuts the file back to this length.
    const qint64 before = target.size();
    gzFile packed = gzopen(QFile::encodeName(target.fileName()).constData(), "abe");
    if (!packed) return false;
    bool written = true;
    // 600000 bytes go as 262144, 262144 and 75712; `bytes` then falls below zero and ends the
    // loop.
    for (; written && bytes > 0; bytes -= blockSize) {
        const QByteArray block = source.read(qMin<qint64>(bytes, blockSize));
        // A source shorter than `bytes` gives an empty block, for which gzwrite() returns 0, so
        // that counts as a failure.
        written = gzwrite(packed, block.constData(), unsigned(block.size())) > 0;
    }
    // gzclose() stands first because it must run after a failed write too. It also writes out what
    // is still buffered, so its result counts.
    if (gzclose(packed) == Z_OK && written) return true;
    target.resize(before);  // nothing behind half a member could be read
    return false;
}

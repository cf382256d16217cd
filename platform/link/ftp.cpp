/*
 * Keeps one FTP session through libcurl and runs one request at a time on it. Each request calls
 * prepare(), which resets the options but keeps the connection, then sets what it needs and calls
 * perform(). That one works inside inWorker() with `busy` set, and a request or close() that comes
 * meanwhile returns at once. An error outside `refusals` closes the session, and until the next
 * open() the requests answer false, 0 or an empty list.
 */
#include "platform/link/ftp.h"

#include <curl/curl.h>

#include <QElapsedTimer>
#include <QFile>
#include <memory>

#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/giveup.h"
#include "platform/link/ping.h"
#include "platform/pump/pump.h"
#include "platform/text/codepage.h"

namespace {

constexpr long answerSeconds = 4;
// 2000 + 4 * 1000 = 6000 milliseconds for connecting and login together.
constexpr long connectMilliseconds = 2000 + answerSeconds * 1000;  // the library counts the login in
constexpr long stallSeconds = 30;                                  // a transfer without a byte

// What the server refuses leaves the connection as good as it was.
constexpr CURLcode refusals[] = {
    CURLE_REMOTE_ACCESS_DENIED, CURLE_REMOTE_FILE_NOT_FOUND, CURLE_FTP_COULDNT_RETR_FILE, CURLE_QUOTE_ERROR,
    CURLE_UPLOAD_FAILED,        CURLE_REMOTE_DISK_FULL,      CURLE_WRITE_ERROR,           CURLE_READ_ERROR,
    CURLE_URL_MALFORMAT,
};

// Owns a command list. libcurl keeps only the pointer, so the object has to outlive the request
// that uses it, and a copy would free the list twice.
struct Commands {
    explicit Commands(const QByteArray& command) : list(curl_slist_append(nullptr, command.constData())) {}
    ~Commands() { curl_slist_free_all(list); }
    Commands(const Commands&) = delete;
    curl_slist* list;
};

// Claims to have taken everything, since a smaller count would stop the transfer. Without a write
// function libcurl would print the bytes to standard output.
size_t drop(const char*, size_t size, size_t count, void*) { return size * count; }

size_t toFile(const char* bytes, size_t size, size_t count, void* file) {
    try {
        static_cast<FileWriter*>(file)->write({bytes, qsizetype(size * count)});
        return size * count;
    } catch (const FileError&) {
        // Fewer bytes than offered end the transfer with CURLE_WRITE_ERROR. That is among the
        // refusals, so a failing local file doesn't cost the connection.
        return 0;
    }
}

size_t toBytes(const char* bytes, size_t size, size_t count, void* all) {
    static_cast<QByteArray*>(all)->append(bytes, qsizetype(size * count));
    return size * count;
}

size_t fromFile(char* bytes, size_t size, size_t count, void* file) {
    const qint64 read = static_cast<QIODevice*>(file)->read(bytes, qint64(size * count));
    // The abort code isn't among the refusals, so a source that can't be read does close the
    // session.
    return read < 0 ? CURL_READFUNC_ABORT : size_t(read);
}

// Lets the library go back in the source when it has to send bytes again.
int seekFile(void* file, curl_off_t offset, int) {
    return static_cast<QIODevice*>(file)->seek(offset) ? CURL_SEEKFUNC_OK : CURL_SEEKFUNC_FAIL;
}

// Any answer but 0 stops the transfer as aborted, after which perform() closes the session.
int isGivenUp(void* since, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return waitIsGivenUp(static_cast<QElapsedTimer*>(since)->elapsed());
}

}  // namespace

bool FtpLink::open(const FtpAccount& account) {
    if (busy) return false;
    close();
    // Runs once for the whole program; later calls reuse the result.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (ready != CURLE_OK) return false;
    address = "ftp://" + plainAddress(account.server).toUtf8() + '/';
    user = toAnsi(account.user);
    password = toAnsi(account.password);
    session = curl_easy_init();
    // A request without a name or transfer still connects and logs in, so it shows whether the
    // server takes the account.
    prepare({});
    // perform() keeps the session after a refusal, but a link whose first request failed must not
    // count as open.
    if (!perform()) close();
    return isOpen();
}

void FtpLink::close() {
    // The worker is still using the session, so it can't be freed now.
    if (busy) return;
    if (session) curl_easy_cleanup(session);
    session = nullptr;
}

// The state of a request without a transfer; the connection itself stays.
void FtpLink::prepare(const QString& remoteName) {
    // Static, because the session holds on to this list from one request to the next.
    static const Commands binary("TYPE I");
    curl_easy_reset(session);
    const QByteArray name = toAnsi(remoteName);
    // The name becomes part of a URL: "a b.txt" is written "a%20b.txt", and a slash becomes "%2F".
    const std::unique_ptr<char, void (*)(void*)> escaped(
        curl_easy_escape(session, name.constData(), int(name.size())), curl_free);
    curl_easy_setopt(session, CURLOPT_URL, (name.isEmpty() ? address : address + escaped.get()).constData());
    curl_easy_setopt(session, CURLOPT_PROTOCOLS_STR, "ftp");
    curl_easy_setopt(session, CURLOPT_FTP_FILEMETHOD, long(CURLFTPMETHOD_NOCWD));
    curl_easy_setopt(session, CURLOPT_USERNAME, user.constData());
    curl_easy_setopt(session, CURLOPT_PASSWORD, password.constData());
    // The library's timeouts must not rely on signals when it runs outside the main thread.
    curl_easy_setopt(session, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(session, CURLOPT_CONNECTTIMEOUT_MS, connectMilliseconds);
    curl_easy_setopt(session, CURLOPT_SERVER_RESPONSE_TIMEOUT, answerSeconds);
    // Together with the next line: less than 1 byte a second for 30 seconds ends the transfer.
    curl_easy_setopt(session, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(session, CURLOPT_LOW_SPEED_TIME, stallSeconds);
    curl_easy_setopt(session, CURLOPT_WRITEFUNCTION, drop);
    // No transfer unless a request sets this back to 0, as put(), get(), length() and list() do.
    curl_easy_setopt(session, CURLOPT_NOBODY, 1L);
    // A text upload leaves the server in the other mode, which the library doesn't know.
    curl_easy_setopt(session, CURLOPT_QUOTE, binary.list);
}

bool FtpLink::perform() {
    busy = true;
    QElapsedTimer since;
    since.start();
    curl_easy_setopt(session, CURLOPT_XFERINFOFUNCTION, isGivenUp);
    curl_easy_setopt(session, CURLOPT_XFERINFODATA, &since);
    // The library calls isGivenUp() only while this is 0. It is switched off again below, as
    // `since` lives no longer than this call.
    curl_easy_setopt(session, CURLOPT_NOPROGRESS, 0L);
    const CURLcode code = inWorker([this] { return curl_easy_perform(session); });
    curl_easy_setopt(session, CURLOPT_NOPROGRESS, 1L);
    busy = false;
    reason = code == CURLE_OK ? "" : curl_easy_strerror(code);
    if (code != CURLE_OK && std::find(std::begin(refusals), std::end(refusals), code) == std::end(refusals))
        close();
    return code == CURLE_OK;
}

bool FtpLink::put(const QString& file, const QString& remoteName, bool asText) {
    QFile source(resolvePath(file));
    if (busy || !isOpen() || remoteName.isEmpty() || !source.open(QIODevice::ReadOnly)) return false;
    // Its own text mode would write CR CR LF: only the server is told.
    const Commands text("TYPE A");
    // Has to come before the other options, because it resets them all.
    prepare(remoteName);
    curl_easy_setopt(session, CURLOPT_NOBODY, 0L);
    curl_easy_setopt(session, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(session, CURLOPT_INFILESIZE_LARGE, curl_off_t(source.size()));
    curl_easy_setopt(session, CURLOPT_READFUNCTION, fromFile);
    curl_easy_setopt(session, CURLOPT_READDATA, static_cast<QIODevice*>(&source));
    curl_easy_setopt(session, CURLOPT_SEEKFUNCTION, seekFile);
    curl_easy_setopt(session, CURLOPT_SEEKDATA, static_cast<QIODevice*>(&source));
    // PREQUOTE commands go out after the library has set its own transfer type, so this one
    // prevails. The next request's QUOTE puts the server back to binary.
    if (asText) curl_easy_setopt(session, CURLOPT_PREQUOTE, text.list);
    return perform();
}

bool FtpLink::get(const QString& remoteName, const QString& file) {
    if (busy || !isOpen() || remoteName.isEmpty()) return false;
    try {
        FileWriter target(file);
        prepare(remoteName);
        curl_easy_setopt(session, CURLOPT_NOBODY, 0L);
        curl_easy_setopt(session, CURLOPT_IGNORE_CONTENT_LENGTH, 1L);  // not every server tells the size
        curl_easy_setopt(session, CURLOPT_WRITEFUNCTION, toFile);
        curl_easy_setopt(session, CURLOPT_WRITEDATA, &target);
        if (!perform()) return false;
        // Only a complete transfer is committed; the return above leaves the target uncommitted.
        target.commit();
        return true;
    } catch (const FileError& error) {
        reason = QString::fromUtf8(error.what());
        return false;
    }
}

bool FtpLink::remove(const QString& remoteName) {
    const QByteArray name = toAnsi(remoteName);
    // A line break would split the DELE line into two commands.
    if (busy || !isOpen() || name.isEmpty() || name.contains('\r') || name.contains('\n')) return false;
    const Commands erase("DELE " + name);
    prepare({});
    // Takes the place of the binary command that prepare() has just set.
    curl_easy_setopt(session, CURLOPT_QUOTE, erase.list);
    return perform();
}

qint64 FtpLink::size(const QString& remoteName) {
    if (busy || !isOpen() || remoteName.isEmpty()) return 0;
    prepare(remoteName);
    curl_off_t bytes = 0;
    if (!perform() || curl_easy_getinfo(session, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &bytes) != CURLE_OK)
        return 0;
    // libcurl reports -1 when the server tells no size. So 0 may mean an empty file, an unknown
    // size or a failure.
    return qMax<qint64>(bytes, 0);
}

// Fetches the whole file, throws the bytes away and counts them, so it takes as long as a download
// but needs no size from the server.
qint64 FtpLink::length(const QString& remoteName) {
    if (busy || !isOpen() || remoteName.isEmpty()) return 0;
    prepare(remoteName);
    curl_easy_setopt(session, CURLOPT_NOBODY, 0L);
    curl_easy_setopt(session, CURLOPT_IGNORE_CONTENT_LENGTH, 1L);  // else it asks for the size first
    curl_off_t bytes = 0;
    return perform() && curl_easy_getinfo(session, CURLINFO_SIZE_DOWNLOAD_T, &bytes) == CURLE_OK ? bytes : 0;
}

// Not with the library's own listing of names and sizes, which loses memory for each file.
QStringList FtpLink::list() {
    QStringList files;
    if (busy || !isOpen()) return files;
    QByteArray names;
    prepare({});
    curl_easy_setopt(session, CURLOPT_NOBODY, 0L);
    curl_easy_setopt(session, CURLOPT_DIRLISTONLY, 1L);
    curl_easy_setopt(session, CURLOPT_WRITEFUNCTION, toBytes);
    curl_easy_setopt(session, CURLOPT_WRITEDATA, &names);
    if (!perform()) return files;
    // "a.txt", CR LF, "sub/b.txt", CR LF becomes "a.txt" and "b.txt": the CRs are removed first
    // and empty lines skipped.
    for (const QString& name : fromAnsi(names.replace("\r", "")).split(u'\n', Qt::SkipEmptyParts))
        files.append(fileName(name));  // some servers write the folder too
    return files;
}

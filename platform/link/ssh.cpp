#include "platform/link/ssh.h"

#include <fcntl.h>
#include <libssh/libssh.h>
#include <libssh/sftp.h>
#include <sys/socket.h>

#include <QFile>
#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>

#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/link/keepalive.h"
#include "platform/pump/pump.h"

namespace {

constexpr size_t blockSize = 32000;

template <class Object, void (*release)(Object*)>
struct Release {
    void operator()(Object* object) const { release(object); }
};
using Session = std::unique_ptr<ssh_session_struct, Release<ssh_session_struct, ssh_free>>;
using Channel = std::unique_ptr<ssh_channel_struct, Release<ssh_channel_struct, ssh_channel_free>>;
struct CloseFile {
    void operator()(sftp_file file) const { sftp_close(file); }
};
struct CloseFolder {
    void operator()(sftp_dir folder) const { sftp_closedir(folder); }
};
using RemoteFile = std::unique_ptr<std::remove_pointer_t<sftp_file>, CloseFile>;

// The library waits without end for a host that keeps the line and says nothing. This cuts the line then.
class Watchdog {
  public:
    Watchdog(ssh_session session, int seconds)
        : seconds(seconds), watcher([this, line = ssh_get_fd(session)](const std::stop_token& stop) {
              std::unique_lock lock(mutex);
              while (!stop.stop_requested()) {
                  const int before = progress;
                  wake.wait_for(lock, stop, std::chrono::seconds(this->seconds), [] { return false; });
                  if (stop.stop_requested() || progress != before) continue;
                  barked = true;
                  shutdown(line, SHUT_RDWR);
                  return;
              }
          }) {}
    void feed() { ++progress; }
    bool hasBarked() const { return barked; }

  private:
    const int seconds;
    std::atomic<int> progress = 0;
    std::atomic<bool> barked = false;
    std::mutex mutex;
    std::condition_variable_any wake;
    std::jthread watcher;
};

// All that the library knows, the safe ones first. By itself it doesn't offer those that have grown weak, but
// old scales have no others. From this one list it picks what belongs to each setting.
constexpr char methods[] =
    "curve25519-sha256,curve25519-sha256@libssh.org,ecdh-sha2-nistp256,ecdh-sha2-nistp384,ecdh-sha2-nistp521,"
    "diffie-hellman-group18-sha512,diffie-hellman-group16-sha512,diffie-hellman-group-exchange-sha256,"
    "diffie-hellman-group14-sha256,diffie-hellman-group-exchange-sha1,diffie-hellman-group14-sha1,"
    "diffie-hellman-group1-sha1,"
    "ssh-ed25519,ecdsa-sha2-nistp521,ecdsa-sha2-nistp384,ecdsa-sha2-nistp256,rsa-sha2-512,rsa-sha2-256,"
    "ssh-rsa,"
    "chacha20-poly1305@openssh.com,aes256-gcm@openssh.com,aes128-gcm@openssh.com,aes256-ctr,aes192-ctr,"
    "aes128-ctr,aes256-cbc,aes192-cbc,aes128-cbc,3des-cbc,"
    "hmac-sha2-256-etm@openssh.com,hmac-sha2-512-etm@openssh.com,hmac-sha2-256,hmac-sha2-512,"
    "hmac-sha1-etm@openssh.com,hmac-sha1";

Session prepared(const SshAddress& address) {
    Session session(ssh_new());
    const auto set = [&](ssh_options_e option, const QString& value) {
        ssh_options_set(session.get(), option, value.toUtf8().constData());
    };
    const bool no = false;
    const long seconds = address.seconds;
    ssh_options_set(session.get(), SSH_OPTIONS_PROCESS_CONFIG, &no);
    ssh_options_set(session.get(), SSH_OPTIONS_TIMEOUT, &seconds);
    set(SSH_OPTIONS_HOST, address.host);
    set(SSH_OPTIONS_USER, address.user);
    set(SSH_OPTIONS_KNOWNHOSTS, address.knownHosts);
    set(SSH_OPTIONS_GLOBAL_KNOWNHOSTS, "/dev/null");
    for (const ssh_options_e kind : {SSH_OPTIONS_KEY_EXCHANGE, SSH_OPTIONS_HOSTKEYS, SSH_OPTIONS_CIPHERS_C_S,
                                     SSH_OPTIONS_CIPHERS_S_C, SSH_OPTIONS_HMAC_C_S, SSH_OPTIONS_HMAC_S_C})
        set(kind, methods);
    return session;
}

// Some hosts ask for the password as a question.
bool isLetIn(ssh_session session, const QByteArray& password) {
    if (ssh_userauth_password(session, nullptr, password.constData()) == SSH_AUTH_SUCCESS) return true;
    int answer = 0;
    while ((answer = ssh_userauth_kbdint(session, nullptr, nullptr)) == SSH_AUTH_INFO)
        for (int i = 0; i < ssh_userauth_kbdint_getnprompts(session); ++i)
            ssh_userauth_kbdint_setanswer(session, unsigned(i), password.constData());
    return answer == SSH_AUTH_SUCCESS;
}

Session login(const SshAddress& address) {
    Session session = prepared(address);
    const auto reason = [&] { return QString::fromUtf8(ssh_get_error(session.get())); };
    if (!isPlainFile(address.knownHosts)) replaceFile(address.knownHosts, {}, true);
    if (ssh_connect(session.get()) != SSH_OK) throw SshError(SshError::NoAnswer, reason());
    std::unique_ptr<ssh_session_struct, Release<ssh_session_struct, ssh_disconnect>> line(session.get());

    switch (ssh_session_is_known_server(session.get())) {
        case SSH_KNOWN_HOSTS_OK:
            break;
        case SSH_KNOWN_HOSTS_NOT_FOUND:
        case SSH_KNOWN_HOSTS_UNKNOWN:
            if (ssh_session_update_known_hosts(session.get()) != SSH_OK)
                throw SshError(SshError::Failed, "the host's key cannot be kept: " + reason());
            break;
        case SSH_KNOWN_HOSTS_CHANGED:
        case SSH_KNOWN_HOSTS_OTHER:
            throw SshError(SshError::OtherHost, "the host shows another key than before");
        case SSH_KNOWN_HOSTS_ERROR:
            throw SshError(SshError::Failed, reason());
    }
    if (!isLetIn(session.get(), address.password.toUtf8())) throw SshError(SshError::LoginRefused, reason());
    keepAlive(ssh_get_fd(session.get()));
    // From here on the watchdog counts, and a silent host must not look like a refusal.
    const long aDay = 86'400;
    ssh_options_set(session.get(), SSH_OPTIONS_TIMEOUT, &aDay);
    line.release();
    return session;
}

}  // namespace

bool isKnownHost(const SshAddress& address) {
    return ssh_session_has_known_hosts_entry(prepared(address).get()) == SSH_KNOWN_HOSTS_OK;
}

// Runs a call in a worker, under the watchdog. A line that was cut can't be used again.
template <class Call>
auto SshLink::inSession(int limit, Call call) {
    if (!session) throw SshError(SshError::Failed, "no session is open");
    if (busy) throw SshError(SshError::Failed, "the session is busy with another call");
    struct Busy {
        SshLink& link;
        bool cut = false;
        ~Busy() {
            link.busy = false;
            if (cut || std::exchange(link.closing, false)) link.close();
        }
    } guard{*this};
    busy = true;
    return inWorker([&] {
        Watchdog dog(session, limit);
        try {
            return call(dog);
        } catch (const SshError&) {
            guard.cut = dog.hasBarked() || !ssh_is_connected(session);
            if (dog.hasBarked()) throw SshError(SshError::NoAnswer, "the host does not answer any more");
            throw;
        }
    });
}

void SshLink::fail(const QString& what) const {
    QString reason = QString::fromUtf8(ssh_get_error(session));
    if (reason.isEmpty() && sftp) reason = u"error %1"_qs.arg(sftp_get_error(sftp));
    throw SshError(SshError::Failed, what + ": " + reason);
}

void SshLink::open(const SshAddress& address) {
    if (busy) throw SshError(SshError::Failed, "the session is busy with another call");
    close();
    seconds = address.seconds;
    session = inWorker([&] { return login(address).release(); });
}

void SshLink::close() {
    if (busy) {
        closing = true;
        return;
    }
    if (sftp) sftp_free(sftp);
    sftp = nullptr;
    if (!session) return;
    ssh_disconnect(session);
    ssh_free(session);
    session = nullptr;
}

QByteArray SshLink::run(const QString& command, const QByteArray& input, int limit) {
    return inSession(limit, [&](Watchdog& dog) {
        const Channel channel(ssh_channel_new(session));
        if (!channel || ssh_channel_open_session(channel.get()) != SSH_OK ||
            ssh_channel_request_exec(channel.get(), command.toUtf8().constData()) != SSH_OK)
            fail("the command does not start");
        if (!input.isEmpty()) ssh_channel_write(channel.get(), input.constData(), uint32_t(input.size()));
        ssh_channel_send_eof(channel.get());

        QByteArray printed[2];
        for (const bool errors : {false, true}) {
            char block[blockSize];
            int size = 0;
            while ((size = ssh_channel_read(channel.get(), block, sizeof block, errors)) > 0) {
                printed[errors].append(block, size);
                dog.feed();
            }
            if (size < 0) fail("the command was cut");
        }
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"  // libssh 0.10 lacks what 0.11 has in its place
        const int status = ssh_channel_get_exit_status(channel.get());
#pragma GCC diagnostic pop
        if (status != 0)
            throw SshError(SshError::Failed,
                           u"status %1: %2"_qs.arg(status).arg(QString::fromUtf8(printed[true].trimmed())));
        return printed[false];
    });
}

sftp_session SshLink::transfers() {
    if (sftp) return sftp;
    sftp = sftp_new(session);
    if (!sftp || sftp_init(sftp) != SSH_OK) fail("the host takes no files");
    return sftp;
}

QStringList SshLink::files(const QString& remoteFolder) {
    return inSession(seconds, [&](Watchdog& dog) {
        const std::unique_ptr<std::remove_pointer_t<sftp_dir>, CloseFolder> folder(
            sftp_opendir(transfers(), remoteFolder.toUtf8().constData()));
        if (!folder) fail(remoteFolder);
        QStringList names;
        while (const auto entry = sftp_readdir(sftp, folder.get())) {
            const bool isFile =
                entry->type == SSH_FILEXFER_TYPE_REGULAR || entry->type == SSH_FILEXFER_TYPE_SYMLINK;
            if (isFile) names += QString::fromUtf8(entry->name);
            sftp_attributes_free(entry);
            dog.feed();
        }
        if (!sftp_dir_eof(folder.get())) fail(remoteFolder);
        return names;
    });
}

void SshLink::get(const QString& remotePath, const QString& file) {
    inSession(seconds, [&](Watchdog& dog) {
        const RemoteFile remote(sftp_open(transfers(), remotePath.toUtf8().constData(), O_RDONLY, 0));
        if (!remote) fail(remotePath);
        try {
            FileWriter local(file);
            char block[blockSize];
            ssize_t size = 0;
            while ((size = sftp_read(remote.get(), block, sizeof block)) > 0) {
                local.write({block, size});
                dog.feed();
            }
            if (size < 0) fail(remotePath);
            local.commit();
        } catch (const FileError& error) {
            throw SshError(SshError::Failed, QString::fromUtf8(error.what()));
        }
    });
}

void SshLink::put(const QString& file, const QString& remotePath) {
    inSession(seconds, [&](Watchdog& dog) {
        QFile local(resolvePath(file));
        if (!local.open(QIODevice::ReadOnly))
            throw SshError(SshError::Failed, file + ": " + local.errorString());
        RemoteFile remote(
            sftp_open(transfers(), remotePath.toUtf8().constData(), O_WRONLY | O_CREAT | O_TRUNC, 0644));
        if (!remote) fail(remotePath);
        for (QByteArray block; !(block = local.read(blockSize)).isEmpty(); dog.feed())
            if (sftp_write(remote.get(), block.constData(), size_t(block.size())) != block.size())
                fail(remotePath);
        if (local.error() != QFileDevice::NoError)
            throw SshError(SshError::Failed, file + ": " + local.errorString());
        if (sftp_close(remote.release()) != SSH_OK) fail(remotePath);
    });
}

void SshLink::remove(const QString& remotePath) {
    inSession(seconds, [&](Watchdog&) {
        if (sftp_unlink(transfers(), remotePath.toUtf8().constData()) != SSH_OK &&
            sftp_get_error(sftp) != SSH_FX_NO_SUCH_FILE)
            fail(remotePath);
    });
}

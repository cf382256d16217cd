#pragma once
#include <QByteArray>
#include <QString>
#include <QStringList>

#include "platform/text/failure.h"

struct ssh_session_struct;
struct sftp_session_struct;

class SshError : public Failure {
  public:
    enum Kind { NoAnswer, LoginRefused, OtherHost, Failed };
    SshError(Kind kind, const QString& reason) : Failure(reason), kind(kind), reason(reason) {}
    const Kind kind;
    const QString reason;
};

struct SshAddress {
    QString host, user, password;
    QString knownHosts;  // file: keeps a host's key at the first contact and requires it from then on
    int seconds = 10;    // without any progress
};

// Whether its key is kept from an earlier contact; asks no host.
bool isKnownHost(const SshAddress& address);

// A login on another machine, for shell commands and files. Failures are thrown as SshError. Events run while
// a call waits; if one of them calls this object too, that call is refused.
class SshLink {
  public:
    SshLink() = default;
    ~SshLink() { close(); }
    SshLink(const SshLink&) = delete;

    void open(const SshAddress& address);
    void close();
    bool isOpen() const { return session != nullptr; }

    // What the command prints. `input` is given to it as its standard input: the way for passwords, which any
    // process list would show in a command. Throws when the command ends with another status than 0, or
    // prints nothing for `limit` seconds.
    QByteArray run(const QString& command, const QByteArray& input = {}, int limit = 60);

    QStringList files(const QString& remoteFolder);            // names of the plain files there
    void get(const QString& remotePath, const QString& file);  // never leaves half a file
    void put(const QString& file, const QString& remotePath);
    void remove(const QString& remotePath);  // a missing file is no failure

  private:
    template <class Call>
    auto inSession(int limit, Call call);
    [[noreturn]] void fail(const QString& what) const;
    sftp_session_struct* transfers();

    ssh_session_struct* session = nullptr;
    sftp_session_struct* sftp = nullptr;
    int seconds = 10;
    bool busy = false, closing = false;
};

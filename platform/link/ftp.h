#pragma once
#include <QByteArray>
#include <QStringList>

struct FtpAccount {
    QString server, user, password;
};

// A passive connection to an FTP server. Each call tells by its result whether it has succeeded. Events run
// while it waits; if one of them calls this object too, that call is refused. Remote names are relative to
// the login folder.
class FtpLink {
  public:
    FtpLink() = default;
    ~FtpLink() { close(); }
    FtpLink(const FtpLink&) = delete;

    bool open(const FtpAccount& account);
    void close();
    bool isOpen() const { return session != nullptr; }  // False too after a failure of the link itself
    QString failure() const { return reason; }          // of the last request; empty when it went well

    // The file's bytes go as they are; `asText` lets the server store them with its own line ends.
    bool put(const QString& file, const QString& remoteName, bool asText = false);
    bool get(const QString& remoteName, const QString& file);  // never leaves half a file
    bool remove(const QString& remoteName);
    qint64 size(const QString& remoteName);    // 0: no such file, or the server tells no sizes
    qint64 length(const QString& remoteName);  // the same by reading it, also where the server tells none
    QStringList list();                        // the names in the login folder

  private:
    void prepare(const QString& remoteName);
    bool perform();

    void* session = nullptr;
    QByteArray address, user, password;
    QString reason;
    bool busy = false;
};

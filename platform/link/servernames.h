#pragma once
#include <QHash>
#include <QSet>
#include <QString>
#include <QStringList>

// Lets statements be written with our names for tables and columns while a server calls some of them
// differently. Where nothing differs it costs nothing.
class ServerNames {
  public:
    struct Table {
        const char* name;     // "items", or "items=products" for a table that the server calls products
        const char* columns;  // "code counter=counterno price": ours, or ours=the server's
    };
    ServerNames() = default;
    template <size_t N>
    explicit ServerNames(const Table (&tables)[N]) {
        for (const Table& table : tables) add(table);
    }

    QString toServer(const QString& sql) const;
    // The server's name for a table, in lower case; also for "mbd.items".
    QString tableOnServer(const QString& table) const;
    // Our name for a column of an answer.
    QString fromServer(const QString& table, const QString& column) const;

    // Ours, also of "mbd.items".
    QStringList columnNames(const QString& table) const {
        return tables[table.section(u'.', -1)].columns.keys();
    }

    // What isn't `there`; all in the server's names and in lower case.
    QStringList missing(const QSet<QString>& there) const;

  private:
    struct Known {
        QString server;
        QHash<QString, QString> columns;  // ours to the server's
    };
    void add(const Table& table);
    QHash<QString, Known> tables;  // by our name
    bool differs = false;
};

#pragma once
#include <QHash>
#include <QString>
#include <QStringList>
#include <functional>
#include <vector>

#include "platform/data/value.h"
#include "platform/link/servercolumns.h"
#include "platform/link/servernames.h"
#include "platform/text/failure.h"

struct st_mysql;
struct st_mysql_stmt;

class ServerError : public Failure {
  public:
    ServerError(int number, const QString& description)
        : Failure(description), number(number), description(description) {}
    bool linkLost() const;
    bool groupLost() const;   // the server may have undone the whole group, not only the statement
    bool lacksValue() const;  // of a column that new rows must have
    const int number;
    const QString description;
};

struct ServerAddress {
    QString host;
    int port = 3306;
    QString user, password, database;
    int seconds = 10;         // to connect
    int answerSeconds = 120;  // for the answer to a statement: a slow scale may have years to search
};

// All rows of an answer, read at once.
class ServerRows {
  public:
    class Row {
      public:
        // A column by its name in any letter case; null when the table lacks it, ask hasColumn() where it
        // matters.
        Value operator[](const char* name) const { return rows.at(index, QString::fromLatin1(name)); }
        Value operator[](int column) const { return rows.cells[index][size_t(column)]; }

      private:
        friend class ServerRows;
        Row(const ServerRows& rows, size_t index) : rows(rows), index(index) {}
        const ServerRows& rows;
        size_t index;
    };
    struct Iterator {
        const ServerRows& rows;
        size_t index;
        Row operator*() const { return rows[index]; }
        Iterator& operator++() { return ++index, *this; }
        bool operator!=(const Iterator& other) const { return index != other.index; }
    };
    Row operator[](size_t index) const { return Row(*this, index); }
    Iterator begin() const { return {*this, 0}; }
    Iterator end() const { return {*this, cells.size()}; }
    size_t size() const { return cells.size(); }
    bool isEmpty() const { return cells.empty(); }
    bool hasColumn(const QString& name) const { return names.contains(name.toLower()); }
    QStringList columnNames() const { return columns; }

  private:
    friend class ScaleDatabase;
    Value at(size_t row, const QString& name) const;
    QStringList columns;
    QHash<QString, int> names;
    std::vector<std::vector<Value>> cells;
};

// The database server on a scale. Statements are prepared once and kept; texts go as Windows-1252 bytes, one
// for each character. Errors are thrown and also kept in `errors` until they are cleared. Events run while a
// slow server is waited for; whoever uses the connection meanwhile gets error 2014.
class ScaleDatabase {
  public:
    explicit ScaleDatabase(ServerNames names = {}) : names(std::move(names)) {}
    ~ScaleDatabase() { close(); }
    ScaleDatabase(const ScaleDatabase&) = delete;

    void open(const ServerAddress& address);  // events run meanwhile
    void close();
    bool isOpen() const { return server != nullptr; }
    bool answers();  // within seconds; the other end may be gone without a word

    // Tables, and columns like "items.plu", that the server lacks. From then on each column gets what it can
    // hold; before, values go as they are.
    QStringList missing();

    const ServerColumns& columnsOf(const char* table) const;  // as far as they are known
    // These values as their columns can hold them.
    Columns fitting(const char* table, Columns row) const;

    // For an event that asks the running work to stop: it then no longer waits for an answer that doesn't
    // come.
    void hurryUp() { hurry = busy; }

    ServerRows query(const QString& sql, const Values& values = {});
    qint64 execute(const QString& sql, const Values& values = {});  // rows matched or added

    // Changes all rows with this key, or `onlyOne`: the row that agrees best already, the first value
    // counting most. Names only these columns. False: there is none.
    bool update(const char* table, const Columns& key, const Columns& values, bool onlyOne = false);
    // The same for many rows in few statements, each row found by its first column.
    void update(const char* table, const QList<Columns>& rows);
    void insert(const char* table, const QList<Columns>& rows) { add("insert into", table, rows); }
    void remove(const char* table, const Columns& key);
    // Adds rows in few statements too, with this SQL before and behind them. Which NULLs it names depends on
    // the column, so give them as they are and not as fitting() would have them.
    void add(const char* begin, const char* table, const QList<Columns>& rows, const QString& end = {},
             const Values& endValues = {});
    // Updates the row or adds it; `onlyNew` are columns that only an added row gets. True: added.
    bool save(const char* table, const Columns& key, const Columns& values, const Columns& onlyNew = {});

    // False: the server refuses it with such an error, which is then not kept. Others are thrown.
    bool takes(const std::function<void()>& write, const std::function<bool(const ServerError&)>& such);

    std::vector<ServerError> errors;
    const ServerNames names;

  private:
    std::pair<QString, Values> rowsWith(const char* table, const Columns& key) const;  // " where code<=>?"
    qint64 packetLimit();  // bytes; a packet must be shorter
    void together(const QList<Columns>& rows, const std::function<void(const QList<Columns>& some)>& write);
    st_mysql_stmt* prepared(const QString& sql);
    void executeWith(st_mysql_stmt* statement, const QString& sql, const Values& values);
    template <class Start, class Continue, class... Arguments>
    void finish(st_mysql_stmt* statement, Start start, Continue proceed, Arguments... arguments);
    template <class Call>
    auto busyWith(Call call) -> decltype(call());
    st_mysql* server = nullptr;
    bool busy = false, closing = false, hurry = false;
    int patience = 0;  // milliseconds
    QHash<QString, st_mysql_stmt*> statements;
    qsizetype boundValues = 0;            // by all of them
    qint64 knownLimit = 0;                // of its packets; 0: not yet asked for
    QHash<QString, ServerColumns> known;  // by the server's names of the tables
};

#pragma once
#include <QString>
#include <iterator>
#include <memory>
#include <string_view>

#include "platform/data/value.h"

class Database;

// The rows of a query. Opening it fixes which rows they are, so they may be changed or deleted while you go
// through them. Rows of a single table can be edited; an edit stays in memory until update().
//
//   for (Recordset& row : db.query("select * from iva order by tipo")) storeRow(row, {{"valor", 0}});
class Recordset {
  public:
    Recordset();  // holds nothing: eof() is True
    Recordset(const Database& database, const QString& sql, const Values& values);
    Recordset(Recordset&&) noexcept;
    Recordset& operator=(Recordset&&) noexcept;
    ~Recordset();

    const Database& database() const;  // the one it reads from
    bool eof() const;
    bool bof() const;
    int count() const;  // rows at the opening, and those added since

    void moveFirst();
    void moveNext();
    void movePrevious();
    void moveLast();
    void moveTo(int row);  // from 0

    // For range-based loops. The loop's variable is the recordset itself, which stands on one row after the
    // other.
    struct Walk {
        Recordset& rows;
        Recordset& operator*() const { return rows; }
        void operator++() { rows.moveNext(); }
        bool operator==(std::default_sentinel_t) const { return rows.eof(); }
    };
    Walk begin();
    std::default_sentinel_t end() const { return {}; }

    // A column by its name in any letter case, or by its place from 0.
    class Field {
      public:
        operator Value() const { return rows.valueAt(column); }
        Value value() const { return rows.valueAt(column); }
        Field& operator=(const Value& value) {
            rows.assign(column, value);
            return *this;
        }
        Field& operator=(const Field& other) { return *this = other.value(); }
        QString text() const { return value().text(); }
        double number() const { return value().number(); }
        qint64 whole() const { return value().whole(); }
        bool isTrue() const { return value().isTrue(); }
        bool isNull() const { return value().isNull(); }
        QDate date() const { return value().date(); }
        QTime time() const { return value().time(); }

      private:
        friend class Recordset;
        Field(Recordset& rows, int column) : rows(rows), column(column) {}
        Recordset& rows;
        int column;
    };
    Field operator[](const char* name) { return Field(*this, columnIndex(QString::fromUtf8(name))); }
    Field operator[](const QString& name) { return Field(*this, columnIndex(name)); }
    Field operator[](int place) { return Field(*this, place); }
    QStringList columnNames() const;

    void edit();  // reads the row again
    void addNew();
    // Writes only the columns that were set. Error 3197 when someone else has changed one of them since
    // edit().
    void update();
    bool editing() const;
    void remove();  // deletes the row; moveNext() then goes to the one behind it

  private:
    int columnIndex(const QString& name) const;
    Value valueAt(int column) const;
    void assign(int column, const Value& value);

    struct State;
    std::unique_ptr<State> state;
};

// Changes the row that `found` stands on or, if it found none, adds one. True: it has added one.
bool storeRow(Recordset& found, const Columns& columns);

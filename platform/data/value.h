#pragma once
#include <QDateTime>
#include <QString>
#include <variant>

// What one column of one row holds. Null, "" and " " are three different values. Booleans are -1 and 0, dates
// are ISO texts ("2026-12-24", with a time "2026-12-24 09:07:33", a time alone on the day 1899-12-30).
class Value {
  public:
    Value() = default;
    Value(bool flag) : held(qint64(flag ? -1 : 0)) {}
    Value(int number) : held(qint64(number)) {}
    Value(qint64 number) : held(number) {}
    Value(double number);  // a whole number is kept as one: 5, not 5.0
    Value(const QString& text) : held(text) {}
    Value(const char16_t* text) : held(QString::fromUtf16(text)) {}
    Value(const char* text) : held(QString::fromUtf8(text)) {}
    Value(QDate day, QTime time = {});
    Value(QTime time);
    Value(const QDateTime& moment);

    bool isNull() const { return held.index() == 0; }
    bool isText() const { return held.index() == 3; }
    bool isNumber() const { return held.index() == 1 || held.index() == 2; }

    // Readers never fail: null reads as "", 0, False or no date.
    QString text() const;   // numbers with a point: 12.5, 5
    double number() const;  // of a text: its leading number
    qint64 whole() const;   // half to even; beyond its range, the nearest end
    bool isTrue() const { return number() != 0; }
    QDate date() const;
    QTime time() const;  // midnight where only a day is held

    // Exact: 5 equals 5.0, but null, "" and " " differ, and so do "a" and "A".
    friend bool operator==(const Value& a, const Value& b) { return a.held == b.held; }

  private:
    std::variant<std::monostate, qint64, double, QString> held;
};

using Values = QList<Value>;

// "?,?,?": the places of so many bound values in a statement.
inline QString valueMarks(qsizetype count) { return QString(",?").repeated(count).mid(1); }

// Columns by name, of a shop's row or a scale's: {{"tipo", 1}, {"valor", 21}}.
struct ColumnValue {
    const char* name;
    Value value;
    friend bool operator==(const ColumnValue& a, const ColumnValue& b) {
        return qstricmp(a.name, b.name) == 0 && a.value == b.value;
    }
};
using Columns = QList<ColumnValue>;

#pragma once
#include <QList>
#include <QString>

// The type with which a column is declared tells its kind and size. SQLite alone would ignore them;
// constraints in the table make them hold, whichever program writes.
enum class ColumnType {
    Boolean = 1,  // -1 or 0, 0 unless set
    Byte = 2,
    Integer = 3,  // 16 bits
    Long = 4,     // 32 bits
    Currency = 5,
    Single = 6,
    Double = 7,
    DateTime = 8,
    Text = 10,
    Binary = 11,
    Memo = 12,
    BigInteger = 16,
    Numeric = 19,
};

struct Column {
    QString name;
    ColumnType type = ColumnType::Text;
    int size = 0;  // of a Text; 0: 255
    bool allowEmpty = true;

    bool isText() const { return type == ColumnType::Text || type == ColumnType::Memo; }
    bool isNumber() const { return !isText() && type != ColumnType::DateTime && type != ColumnType::Binary; }
};

// The definition of a column in CREATE TABLE, and back.
QString columnDefinition(const Column& column);
Column columnFromDefinition(const QString& name, const QString& declaredType, const QString& tableSql);

// The part of a definition that refuses the empty text.
QString emptyTextRule(const QString& name);

QString quotedName(const QString& name);  // in [ ]

/*
 * Gives the layout files a small vocabulary for writing a table as a list of lines. A kind such as
 * Double or Text(30) fixes type, size and whether empty values are allowed, a ColumnLine ties it
 * to a name, and table() turns the lines into a ShopTable. The lists declared at the end are
 * joined by shopTables(), from which new files are created and older ones completed. Nothing here
 * opens a database.
 */
#pragma once
#include "database/schema/tables.h"

// The words in which the table files are written.

struct ColumnKind {
    ColumnType type;
    // Only Text sets a size. The other kinds keep 0, and LargoColumna hands that 0 on unchanged
    // when it is asked about such a column.
    int size = 0;
    // The upgrade of an older file only loosens this: a column that refuses empty values there and
    // allows them here is changed, while the opposite case is left as it is in the file.
    bool allowEmpty = true;
    // Returns a changed copy, so the shared constants keep allowing empty values.
    // Text(16).notEmpty() is a Text of 16 that refuses them.
    constexpr ColumnKind notEmpty() const { return {type, size, false}; }
};

constexpr ColumnKind Boolean{ColumnType::Boolean};
constexpr ColumnKind Byte{ColumnType::Byte};
constexpr ColumnKind Integer{ColumnType::Integer};
constexpr ColumnKind Long{ColumnType::Long};
constexpr ColumnKind Double{ColumnType::Double};
constexpr ColumnKind DateTime{ColumnType::DateTime};
constexpr ColumnKind Memo{ColumnType::Memo};
constexpr ColumnKind Text(int size = 255) { return {ColumnType::Text, size}; }

// "txt{01..40}" stands for txt01, txt02 ... txt40.
struct ColumnLine {
    // May be a series; the kind, the first value and the note then apply alike to each column that
    // it expands to.
    QString name;
    ColumnKind kind;
    // Pasted unquoted behind "=" in an SQL update, so a text needs its own quotes: "'*'" is a
    // star, while "imagen" is the value of that column in the same row. With EmptySource it must
    // be a plain column name, because the same update also sets it to ''.
    QString first = {};
    ShopColumn::Note note = ShopColumn::None;
};

ShopTable table(const QString& name, std::initializer_list<ColumnLine> lines, const QStringList& indexes = {},
                const QStringList& remadeWithout = {});

const QList<ShopTable>& articleTables();
const QList<ShopTable>& masterDataTables();
const QList<ShopTable>& ticketTables();
const QList<ShopTable>& totalsTables();

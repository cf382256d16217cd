#pragma once
#include <QString>
#include <algorithm>

#include "platform/text/failure.h"

// Errors of the shop database carry the numbers that callers test.
class DatabaseError : public Failure {
  public:
    enum Number {
        NotANumber = 13,
        OutOfRange = 6,
        NoRecordset = 91,
        NoCurrentRow = 3021,
        ReadOnly = 3027,
        InUse = 3045,  // another program holds the file
        DiskFull = 3183,
        TooLong = 3163,
        ChangedByAnother = 3197,
        RowLocked = 3260,
        UnknownColumn = 3265,
        EmptyText = 3315,  // the column refuses it
        Damaged = 3343,    // no database file
        NoTable = 3078,
        SqlFault = 3075,
        Exists = 3010,  // file, table or column
        NotFound = 3024,
    };

    DatabaseError(int number, const QString& description)
        : Failure(description), number(number), description(description) {}

    bool isOneOf(std::initializer_list<int> numbers) const { return std::ranges::count(numbers, number) > 0; }

    const int number;
    const QString description;
};

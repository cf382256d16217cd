#pragma once
#include <QString>
#include <map>

#include "platform/data/value.h"

// What a column of a server can hold.
struct ServerColumn {
    // As information_schema.columns tells it.
    ServerColumn(const QString& type, const Value& byDefault, bool takesNull, const QString& extra);

    Value fitting(const Value& value) const {
        if (value.isNull()) return takesNull ? value : initial;
        return isEnum ? value.text() : value;  // there the number 1 means the first value, which may be '0'
    }

    Value initial;  // what it has in a new row; null also where only the server can tell
    bool takesNull, isEnum;
    bool hasDefault;  // which is not NULL
    bool isNeeded;    // a new row must have a value, from us or from the server's own rules
};

// The columns of a table by our names, in any letter case.
struct AnyCase {
    bool operator()(const char* a, const char* b) const { return qstricmp(a, b) < 0; }
};
using ServerColumns = std::map<const char*, ServerColumn, AnyCase>;

// For a ColumnValue, which doesn't own its name: kept until the program ends, because the connection may
// close before.
const char* lastingName(const QString& name);

#pragma once
#include <mysql.h>

#include <vector>

#include "platform/data/value.h"

// Values on their way to a scale's database and back.

// What the statement reads while it runs.
struct ServerParameters {
    std::vector<MYSQL_BIND> binds;
    std::vector<QByteArray> texts;
    std::vector<qint64> wholes;
    std::vector<double> numbers;

    explicit ServerParameters(const Values& values);
};

// How many bytes the values of a statement take on their way to the server.
qint64 packetLength(const Values& values);

Value cellValue(const MYSQL_FIELD& field, const QByteArray& bytes);

#pragma once
#include <QString>

// A statement in the dialect that this shop's people know, in the words of the database engine: true and
// false, isnull(x), #12/24/2026# (month first), texts in double quotes, the column types of create table, and
// the column name Index.
QString TraducirSql(const QString& sql);

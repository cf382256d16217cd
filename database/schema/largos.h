#pragma once
#include <QString>

// Characters that a text column of a shop takes. The windows' boxes take no more.
int LargoColumna(const QString& tabla, const QString& columna);

#pragma once
#include <QSet>
#include <QStringList>

#include "platform/data/database.h"

// For imports, which never change the PLU of a stored article. Tells each PLU that one of these articles, by
// their codes, shares with another one on its section of the scales: there, either may be sold for the other.
QStringList PlusRepetidos(const Database& tienda, const QSet<int>& codigos);

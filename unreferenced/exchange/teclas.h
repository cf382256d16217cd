#pragma once
#include <QString>

// Key assignments from a small file of their own, which is deleted when all of it is stored. False: an error,
// which stands in the log; the lines before it are stored.
bool ImportarTeclas(const QString& fichero);

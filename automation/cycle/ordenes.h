#pragma once
#include <QString>

// The orders that other programs leave in the folder `asorden`.

bool HayOrden(const QString& nombre);

// True when it was there; it is gone then. One that can't be deleted counts once.
bool TomarOrden(const QString& nombre);

// Runs the templates that `export.ord` names. The lines that failed stay in it, and so does what was written
// meanwhile.
void AtenderExportOrd();

#pragma once
#include "importcontrol/runs/run.h"

extern const ImportFormat articleFormat, chainFormat, bandFormat, beefFormat;
extern const ImportFormat customerFormat, tareFormat, familyFormat, sellerFormat;

// A line of `clientes.dat`. `global.dat` has the same, behind two characters of its own. BadValue.
void storeCustomer(const Database& shop, const QString& line);
// How long the last one must be at least not to have been cut off.
qsizetype wholeCustomer(const QStringList& lines);

// Both return when the run is over, and leave its result in EstadoImport.

// The name chooses the format. While `olmera.txt` exists, that chain's file is read whatever the name.
void importByName(const ImportRequest& request);

// A format that has a file of its own.
void importFormat(const ImportFormat& format);

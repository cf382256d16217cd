#pragma once
#include "interchange/convert/conversion.h"

// The item list of a scale, or that of the CSV export: `imports/items_to_import.csv`.
QString FicheroItemsCsv();

// Makes `global.dat` of it. Then a list that was fetched into the program folder takes its place, for the
// next run. FileError.
Convertido ConvertirItemsCsv();

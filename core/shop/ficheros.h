#pragma once
#include <QString>

// The sub-folder of the shop in use, "t07" beside the program.
QString CarpetaTienda();

// A file of which each shop has its own: in that folder where there are several shops, else beside the
// program.
QString FicheroTienda(const QString& nombre);

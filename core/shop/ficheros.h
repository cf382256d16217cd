#pragma once
#include <QString>

// The sub-folder of the shop in use, "t07" beside the program.
QString CarpetaTienda();
QString CarpetaTienda(int tienda);

// A path that the launcher has written; unless it is a full one, it counts from the program's folder.
QString RutaDesdePrograma(const QString& ruta);

// A file of which each shop has its own: in that folder where there are several shops, else beside the
// program.
QString FicheroTienda(const QString& nombre);

// A file of the work folder, where the files of imports and exports lie.
QString FicheroTrabajo(const QString& nombre);

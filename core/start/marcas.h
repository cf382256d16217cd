#pragma once
#include <QString>

// Files beside the program whose mere presence switches something.

void LeerMarcas();  // the switches of `Marcas`, once at the start

// The exchange folder of the retail chain, from `pathmaj.txt`.
void LeerRutaMaj();

// Which program a shop runs, told by its description `tienda.cfg`: "rarozuvidad.exe" is this one.
QString NombreEjecutable(const QString& ruta);

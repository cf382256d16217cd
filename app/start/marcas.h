#pragma once

// Files beside the program whose mere presence switches something.

void LeerMarcas();  // the switches of `Marcas`, once at the start

// The exchange folder of the retail chain, from `pathmaj.txt`.
void LeerRutaMaj();

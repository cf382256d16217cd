#pragma once

// Mends of the shop's data that older versions left to do. Each can be cut off and run again.

void AgregarFamilia1();
void AdaptarFamilias();          // asked for by the file `adaptafam`
void PartirDescripciones();      // once; leaves the file `des2`
void MarcarTiquetsExportados();  // all stored tickets count as exported

#pragma once

// Connects anew and says "OK" or "ERROR" on the monitor, which stays open. With the file `getitems` beside
// the program the scale's articles are also written to `items_to_import.csv`.
void VerificarConexionBalanza();

// Factory command: computes the scale's VAT totals again from its article totals. Does nothing without the
// file `solofabrica` beside the program, and asks first.
void CuadrarTotalesIva();

#pragma once

// PLU of a live article, 0 when there is none. One try to open the shop database; DatabaseError.
int PluDeCodigo(int codigo);

// Gives every article the PLU and the position 1, 2, 3 ... in the order of the codes, after the factory
// password and two questions. Those that had others are marked to be sent.
void RenumerarPluPosicion();

// Imports call it when the marker `asign.tst` lies beside the program. The scales place the articles
// themselves, so there is nothing to assign.
inline void AsignarPosicionesFamilias() {}

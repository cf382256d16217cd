#pragma once
#include "automation/commands/resultado.h"

// Copies the master data of a shop to the others of its group, those of shop 999 to all. Where
// `transfertable.cfg` lies beside the program it copies whole tables, else the changed articles by way of
// `global.dat`.
//
// The result is Hecho when every shop has its data and Fallido when none has; the log names each that hasn't.
// `sinGrupo`: the result if `tiendas.mdb` doesn't list the shop of origin, so that there is nothing to do.
// Afterwards the shop of origin is the one in use. If it is interrupted at any moment, a second transfer
// leads to the same result.
ResultadoTrabajo TransferShop(int origen, ResultadoTrabajo sinGrupo = ResultadoTrabajo::Fallido);

#pragma once
#include "automation/commands/resultado.h"

// Copies the master data of a shop to the others of its group, those of shop 999 to all: whole tables where
// `transfertable.cfg` lies beside the program, else the changed articles by way of `global.dat`.
//
// Done when every target has its data, failed when none has; the log names each that hasn't. The origin is
// the shop in use afterwards. Cut off at any moment, a second transfer leads to the same end.
ResultadoTrabajo TransferShop(int origen);

#pragma once
#include "interchange/records/registro.h"

// The records of `totales.dat`, by the shop's currency and the markers as they are now.
Registro RegistroLOG();  // of `log`
Registro RegistroCTQ();  // of `cabecera`
Registro RegistroLTQ();  // of `tickets`
Registro RegistroSEC();  // of `gtsecs`
Registro RegistroART();  // of `gtarti`
Registro RegistroVND();  // of `gtvend`

// A line of the retail chain's sales file, of `gtarti`.
Registro RegistroMAJ();

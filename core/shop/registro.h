#pragma once
#include "platform/data/recordset.h"

// The way to change or delete one existing row: waits while another program writes (up to the database's
// wait, 25 s). False: not possible now, write nothing. An error that nobody expects is a FatalError.

// True: the current row is in edit, set its columns and call update().
bool EditarRegistro(Recordset& filas);
bool BorrarRegistro(Recordset& filas);

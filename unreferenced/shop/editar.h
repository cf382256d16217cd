#pragma once
#include "platform/data/recordset.h"

// Puts the current row in edit: set its columns and call update(). Waits while another program writes, up to
// the database's wait. False: not possible now, write nothing. An error that nobody expects is a FatalError.
bool EditarRegistro(Recordset& filas);

#pragma once
#include "platform/data/recordset.h"

// Deletes the current row: waits while another program writes (up to the database's wait, 25 s). False: not
// possible now. An error that nobody expects is a FatalError.
bool BorrarRegistro(Recordset& filas);

#pragma once

// Makes the shop database as small as its content; of several shops each at every eleventh call. A failure
// stands in the log, and the database is as it was.
void CompactarBaseDatos();

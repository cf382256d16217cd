#pragma once

// Ends this start when the program runs already in this folder, unless the marker `reinit.slave` lets it
// through once.
void ComprobarInstanciaPrevia();

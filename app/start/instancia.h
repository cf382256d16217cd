#pragma once

// Ends this start when the program runs already in this folder, unless the marker `reinit.slave` lets it
// through once. Deletes the results of earlier jobs, but a start that ends here leaves those of
// the run at work.
void ComprobarInstanciaPrevia();

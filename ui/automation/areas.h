#pragma once

// Gives the start of the program the jobs of the command line, and these their windows.
void ConectarAutomatizacion();

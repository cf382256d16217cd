#pragma once

// Gives the jobs of the command line their windows.
void ConectarAutomatizacion();

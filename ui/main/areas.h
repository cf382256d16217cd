#pragma once

// Gives the start of the program its main window.
void ConectarPrincipal();

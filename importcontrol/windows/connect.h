#pragma once

// Gives the import control its dialog and its layout editor.
void ConectarVentanasImport();

#pragma once

int ContarSistemasActivos();  // how many of the five scale families the shop has

// From now on the program talks to the server scale of the settings. Always True.
bool SeleccionarIpBalanza();

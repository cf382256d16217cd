#pragma once

int ValorCasilla(int valor);  // 1 for a ticked check box, else 0
int ContarSistemasActivos();  // how many of the five scale families the shop has

// Makes the configured server scale the one that is addressed; always True.
bool SeleccionarIpBalanza();

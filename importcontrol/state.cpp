/*
 * Defines the state and the window hooks that the control shares.
 */
#include "importcontrol/state.h"

EstadoControlImport EstadoImport;
VentanasControlImport VentanasImport;

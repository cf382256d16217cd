/*
 * Defines the globals through which runs, windows and host meet.
 */
#include "importcontrol/state/state.h"

EstadoControlImport EstadoImport;
VentanasControlImport VentanasImport;

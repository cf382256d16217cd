// The state lives in this library and nowhere else, so that a program and what it loads see the same.
#include "core/state/estado.h"

#include "core/start/areas.h"
#include "core/state/parametros.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"

EstadoPrograma Estado;
RutasPrograma Rutas;
MarcasPrograma Marcas;
Usuario UsuarioActual;
ParametrosTienda Parametros;
EstadoVentana Ventana;
TemporizadoresPrograma Temporizadores;
AreasPrograma Areas;
int SistemaOcupado::dentro = 0;

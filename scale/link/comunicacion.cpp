/*
 * Sets the monitor, the error state and the count of open runs when a communication starts, and
 * puts them back when it ends.
 */
#include "scale/link/comunicacion.h"

#include "core/texts/textos.h"
#include "scale/link/conexion.h"
#include "scale/link/monitor.h"

ComunicacionBalanza::ComunicacionBalanza() {
    ++abiertas;
    Estado.ErrorComunicacion = 0;
    Monitor.PuedeSalir = false;
    Monitor.PuedeDetener = true;
    Monitor.Texto.clear();
    IniciarMonitor();
}

ComunicacionBalanza::~ComunicacionBalanza() {
    CerrarConexionBalanza();
    --abiertas;
    Monitor.PuedeDetener = false;
    TerminarMonitor();
    // Whether the user stopped the run decides the closing text.
    Monitor.Texto = Estado.DetenerComunicacion ? "Comunicación suspendida por Usuario"
                                               : LeerTextoIdioma(Txt::FinComunicaciones);
}

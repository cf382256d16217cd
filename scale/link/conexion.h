#pragma once
#include <optional>

#include "platform/link/scaledatabase.h"
#include "scale/link/tablas.h"

// The one connection to the scale in use. Statements are written with the names of tablas.h.
inline ScaleDatabase ConexionBalanza{ServerNames(TablasBalanza)};

// Marks tickets as collected ('*') or as new (''): `ejecutar` gets the beginning of the statement. On some
// scales a ticket gets the time of its last change, unless the statement names its own; others refuse that.
void MarcarTiques(const std::function<void(const QString& marcar)>& ejecutar);

// Connects to the scale. Call it before every use of the connection, and go on only when Estado.EstadoEnlace
// is 0 then. A connection that works is used again. A failure is told on the monitor and sets
// Estado.ErrorComunicacion to 1.
void Switch_mode(int tipo = 0);  // the number is not read

// The same for one address, without the set-up; the next Switch_mode connects anew.
void Switch_M(const QString& direccion);

// Nothing but the connection: no ping, no set-up, no word on the monitor, and the link state stays. The next
// Switch_mode connects anew. ServerError, FileError
void ConectarSinPuesta();

// Ends the connection; every exchange does so after an error and at the end of a run.
void CerrarConexionBalanza();

// The connected scale's counters, and the first one if it has any.
QList<int> MostradoresBalanza();
std::optional<int> PrimerMostrador();

// "host:port" from dns.txt, which goes before the configured address; empty: none.
QString LeerNombreServidor();

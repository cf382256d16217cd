#pragma once
#include <QString>

// By these a run reports how it goes.

// Something has arrived: the monitor's lights change, and the main window shows the time of the contact.
void Balanza_ComOK();

// The connection has failed: the monitor tells it, EstadoEnlace becomes 1000 and ErrorComunicacion 1. After
// the user's "Detener" no error is shown. This doesn't close the connection.
void Balanza_ComError(int codigo = 0);

// Something else has failed, mostly in the shop's own files: the monitor tells it, and ErrorComunicacion
// becomes 1. After "Detener" this is not shown either.
void AvisarFallo(const QString& motivo);

// Some tickets stay on the scale, and the run goes on: the monitor tells it and keeps it in QuedanTiques.
void AvisarTiquesRetenidos(const QString& motivo);

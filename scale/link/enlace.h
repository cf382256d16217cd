#pragma once
#include <QString>

// Reports of an exchange while it runs.

// A piece went through: the monitor's lights change, the main window shows the time of the contact.
void Balanza_ComOK();

// The exchange failed: the monitor tells it, EstadoEnlace becomes 1000 and ErrorComunicacion 1. After the
// user's "Detener" no error is shown. The connection is not closed here.
void Balanza_ComError(int codigo = 0);

// Something else than the link has failed, mostly in the shop's own files: the monitor tells it, and
// ErrorComunicacion becomes 1. Nor is this shown after "Detener".
void AvisarFallo(const QString& motivo);

// Some tickets stay on the scale, and the run goes on: the monitor tells it and keeps it in QuedanTiques.
void AvisarTiquesRetenidos(const QString& motivo);

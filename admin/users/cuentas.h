#pragma once
#include "core/state/estado.h"

// The installation's own accounts, `etc\cuentas.ini`, readable by its owner only. What an installer has
// written there beforehand holds; missing entries get random passwords. FileError when it can't be written.

// First password of the administrator, there until it was used or changed.
QString ClaveInicialAdministrador();
bool HayClaveInicialAdministrador();
void OlvidarClaveInicialAdministrador();  // a failure stands in the log

// The account of jobs that are started by a command line, with its password.
Usuario CuentaComandos();
void CambiarCuentaComandos(const Usuario& cuenta);

// The digits that the scale puts behind a row before it takes its checksum.
QString SufijoFiscal();

// Special accounts have no record in the users file; "FABRICA" is the only one.
bool ClaveEspecialCorrecta(const QString& cuenta, const QString& clave);

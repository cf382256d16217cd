#pragma once
#include "auxiliary/listings/informe.h"

class QWidget;

// Whether a window would be seen and answered.
bool HayUsuario();

// Prepares it behind the wait notice, shows it, or in web mode the choice of output, and returns when that is
// closed. Without a user it only prepares it, and in web mode writes the page.
void MostrarDocumento(const std::function<PrintDocument()>& preparar, QWidget* sobre = nullptr);
void MostrarInforme(const Informe& informe, QWidget* sobre = nullptr);

#pragma once
#include <QString>

// The program's own files: programs, libraries, scripts, databases, settings, orders, users, passwords and
// keys. No export and no dropped file may write one of them. Only its name and its folder count: any other
// name is free.
bool EsDelPrograma(const QString& ruta);
void ExigirAjeno(const QString& ruta);  // FileError for one of them

#pragma once
#include <QString>

// The password of every login to a scale. It stands in `etc/clavebalanza.txt` beside the program, which only
// the owner may read; the first use writes the one that scales are delivered with.
QString LeerClaveBalanza();
void GuardarClaveBalanza(const QString& clave);

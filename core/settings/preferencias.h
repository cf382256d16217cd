#pragma once
#include <QString>

// What the program remembers from one use to the next, such as how the user left a window, in
// `etc\preferencias.ini`. Keys have up to ten characters, indexes two digits. Failures are not told: the text
// is empty, nothing is changed.
QString LeerPreferencia(const QString& clave, int indice);
void GuardarPreferencia(const QString& clave, int indice, const QString& valor);

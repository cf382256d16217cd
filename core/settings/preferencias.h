#pragma once
#include <QStringList>
#include <functional>

// What the program remembers from one use to the next, such as how the user left a window, in
// `etc\preferencias.ini`. Keys have up to ten characters, indexes two digits. Failures are not told: the text
// is empty, nothing is changed.
QString LeerPreferencia(const QString& clave, int indice);
QStringList LeerPreferencias(const QString& clave, int ultimo);  // of the indexes from 0, in one reading
void GuardarPreferencia(const QString& clave, int indice, const QString& valor);

// Makes the new value of the old one. No other program changes the file meanwhile.
void CambiarPreferencia(const QString& clave, int indice,
                        const std::function<QString(const QString& antes)>& cambio);

#pragma once
#include <QString>

// Passwords are kept as salted, slow hashes. Case and blanks around them don't count.
QString CifrarClave(const QString& clave);
bool ClaveCorrecta(const QString& clave, const QString& cifrada);  // an empty password never is

QString ClaveAleatoria();

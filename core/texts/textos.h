#pragma once
#include <QString>
#include <exception>

// Captions and messages by number, in the language of the settings.

// Reads all texts of Parametros.IdiomaActual. DatabaseError when the text database or the language's column
// is missing; the texts loaded before stay then.
void CargarTextosIdioma();

// "Cad : " and the number when there is no such text.
QString LeerTextoIdioma(int numero);

// What the user is told of an error. Of the shop database: who holds the file, or what went wrong.
QString errorText(const std::exception& error);

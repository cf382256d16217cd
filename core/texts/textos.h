#pragma once
#include <QString>

// Captions and messages by number, in the language of the settings.

// Reads all texts of Parametros.IdiomaActual. DatabaseError when the text database or the language's column
// is missing; the texts loaded before stay then.
void CargarTextosIdioma();

// "Cad : " and the number when there is no such text.
QString LeerTextoIdioma(int numero);

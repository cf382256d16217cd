#pragma once
#include <QString>
#include <exception>

#include "langqn/txt/common.h"

// Captions and messages, in the language of the settings. Their names, Txt::..., stand in langqn/texts.tsv;
// those of an area's own range come with its header, "langqn/txt/settings.h".

// Reads all texts of Parametros.IdiomaActual. DatabaseError when the text database or the language's column
// is missing; the texts loaded before stay then.
void CargarTextosIdioma();

// "Cad : " and the number when there is no such text.
QString LeerTextoIdioma(TextId texto);

// What the user is told of an error. Of the shop database: who holds the file, or what went wrong.
QString errorText(const std::exception& error);

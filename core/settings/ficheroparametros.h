#pragma once
#include <QString>

#include "core/state/parametros.h"

// The shop's settings file, Rutas.RutaParametros.

// Reads it into `Parametros`, sets the timers that depend on it and loads the texts of its language. Without
// a file the defaults hold. A damaged file is a FatalError.
void LeerParametros();

// Writes `valores` into the file. They hold once LeerParametros() has read it again. A file that is
// write-protected is a FatalError. FileError when it can't be written.
void GuardarParametros(ParametrosTienda valores = Parametros);

// How often the automatic cycle comes, from what a person has typed: of "5 minutos" it makes "5    min". A
// number alone means minutes. What isn't understood gives an empty text.
QString IntervaloEntendido(const QString& texto);
inline constexpr const char* IntervaloUsual = "30  sec";

// The settings at the start: the first run of a shop asks for them, or takes the defaults where nobody can be
// asked.
void Crea_fichero_ini();

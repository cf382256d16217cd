#pragma once
#include <optional>

// Which shop a run serves: the one that the launcher's start order or the command line names, else the one
// beside the program.

// Sets its paths, number, group, language and user. A start that names no shop that is there is a FatalError,
// and nothing was created for it.
void Check_Multi();

// The shop that this start is for, as far as that can be told before anything is changed.
std::optional<int> TiendaPedida();

// Once the shop's settings are read: with users in force, a name that the users file doesn't know is nobody.
void ComprobarUsuarioDeOrden();

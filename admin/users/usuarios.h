#pragma once
#include <QList>

#include "core/state/estado.h"

// The users file `pass.sec` beside the program, shared by all its shops. Made with the default accounts when
// it is missing.

// Looks the name up, compares the password unless told otherwise, and loads rights and counter. False: the
// user has none of them. The password doesn't stay in the record. A record that was tampered with is a
// FatalError.
bool CargarUsuario(Usuario& usuario, bool sinClave);

// Checks a name and password as they were typed; the user becomes the current one only when accepted.
// A refusal stands in the log.
bool Entrar(const QString& nombre, const QString& clave);

// Replaces the users file by the administrator and the command-line account, both with every right.
void CrearUsuariosDefecto();

// --- For the users editor; each call rewrites the file at once. FileError ---

QList<Usuario> LeerUsuarios();  // without passwords

// Adds a user, or changes the one that was called `anterior`. An empty password leaves the known one.
// The reason when the record can't be taken, else nothing.
enum class FaltaUsuario { Ninguna, Nombre, NombreRepetido, Clave, Administrador, Comandos };
FaltaUsuario GuardarUsuario(Usuario usuario, const QString& anterior = {});
FaltaUsuario BorrarUsuario(const QString& nombre);

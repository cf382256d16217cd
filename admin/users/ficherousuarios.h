#pragma once
#include <QList>

#include "core/state/estado.h"

// The lines of `pass.sec`. Each is name;hash;rights;section;check, changed so that nobody reads it at a
// glance. The check character shows accidents and clumsy edits.

struct RegistroUsuario : Usuario {
    QString Cifrada = {};  // the password's hash
    bool Integro = true;
    QString Linea = {};  // as read: a damaged record is kept so until it is saved anew
};

bool HayFicheroUsuarios();
QList<RegistroUsuario> LeerFicheroUsuarios();
void GuardarFicheroUsuarios(const QList<RegistroUsuario>& usuarios);

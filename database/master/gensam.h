#pragma once
#include <QStringList>
#include <optional>

#include "database/master/destino.h"

// The live row of a type and target in `gen_sam`, as a list of its texts from txt01 on. Storing and deleting
// mark it for the next send.

std::optional<QStringList> LeerGenSam(const QString& tipo, Destino destino, int cuantos);

// Trims the texts and leaves the columns after them alone. True: there was no row.
bool GuardarGenSam(const QString& tipo, Destino destino, const QStringList& textos);

// False: there was no row.
bool BorrarGenSam(const QString& tipo, Destino destino);

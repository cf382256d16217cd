#pragma once
#include <QStringList>
#include <optional>

#include "database/master/destino.h"

// The free texts of a department or of one scale: five header lines, five legend lines, a description and
// five label texts.
constexpr int NumeroTextosLibres = 16;

std::optional<QStringList> LeerTextoLibre(Destino destino);

// Marks them to be sent. True: there were none before.
bool GuardarTextoLibre(Destino destino, const QStringList& textos);

void BorrarTextoLibre(Destino destino);

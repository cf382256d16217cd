#pragma once
#include <QStringList>
#include <optional>

// The free texts of a department or of one scale: five header lines, five legend lines, a description and
// five label texts.
constexpr int NumeroTextosLibres = 16;

struct DestinoTextos {
    int departamento = 0;
    int equipo = 0;  // 0: the department's texts
};

std::optional<QStringList> LeerTextoLibre(DestinoTextos destino);

// Marks them to be sent. True: there were none before.
bool GuardarTextoLibre(DestinoTextos destino, const QStringList& textos);

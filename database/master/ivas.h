#pragma once
#include <QString>
#include <array>

enum class ResultadoIva { Hecho = 0, Bloqueado = 60 };

struct TiposDeIva {
    std::array<double, 6> valores = {};
    std::array<QString, 6> nombres = {};
};
TiposDeIva LeerIvas();  // 0 for a type that isn't stored

// Gives all articles of the family this type, and marks them for the scales.
void AsignarIvaAFamilia(int familia, int tipo);

// Rates and names of the six VAT types, and marks them all for the scales.
ResultadoIva GuardarIvas(const std::array<double, 6>& valores, const std::array<QString, 6>& nombres);

#pragma once
#include <QString>
#include <array>
#include <optional>

enum class ResultadoIva { Hecho = 0, Bloqueado = 60 };

// A rate that nobody has entered is none; the scales keep theirs. Type 0 is free of tax.
using ValoresIva = std::array<std::optional<double>, 6>;

struct TiposDeIva {
    ValoresIva valores = {0};
    std::array<QString, 6> nombres = {};
};
TiposDeIva LeerIvas();

// Gives all articles of the family that the user may change this type, and marks them for the scales. False:
// there are none.
bool AsignarIvaAFamilia(int familia, int tipo);

// Rates and names of the six VAT types, and marks them all for the scales.
ResultadoIva GuardarIvas(const ValoresIva& valores, const std::array<QString, 6>& nombres);

#pragma once
#include <QString>
#include <array>

enum class ResultadoIva { Hecho = 0, Bloqueado = 60 };

// Rates and names of the six VAT types, and marks them all for the scales.
ResultadoIva GuardarIvas(const std::array<double, 6>& valores, const std::array<QString, 6>& nombres);

#pragma once
#include <QString>
#include <array>

// The shop's general ticket data, the one row of `trade`: three header lines, then five legend lines.
constexpr int CabecerasTique = 3, LeyendasTique = 5, AnchoDatoTique = 50;
using DatosTique = std::array<QString, CabecerasTique + LeyendasTique>;

// Both trim the lines.
DatosTique LeerDatosTique();
void GuardarDatosTique(const DatosTique& datos);

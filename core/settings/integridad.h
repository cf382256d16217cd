#pragma once
#include <QString>
#include <optional>

// Line 0 of the settings file proves that it is whole and tells whether users and rights are in force.
QString LineaIntegridad(bool usuariosActivos);

enum class Integridad { SinUsuarios, ConUsuarios, NoEsNumero, Falsa };
Integridad ComprobarIntegridad(const QString& valor);

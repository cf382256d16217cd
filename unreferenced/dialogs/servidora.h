#pragma once
#include <QString>
#include <optional>

constexpr int AnchoDireccionServidora = 15;

// The address that a typed text means, without leading zeros; nothing when it is none. A missing fourth group
// is 0, a fifth is dropped. Where it can be, the text is rewritten with three digits a group.
std::optional<QString> NormalizarDireccionServidora(QString& texto);

// Writes `servidoraqn.ini`, then makes it the address in use. FileError.
void GuardarDireccionServidora(const QString& direccion);

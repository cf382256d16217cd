#pragma once
#include "interchange/fields/campos.h"

// The family line; the export writes it as the import reads it.
namespace CamposFamilia {
constexpr Campo mostrador{3, 2}, codigo{5, 3}, posicion{8, 3}, nombre{11, 30}, imagen{41};
constexpr int LargoSinImagen = 40;
}  // namespace CamposFamilia

// Saves or deletes the family; LineaErronea.
void ImportarFamilia(const QString& linea);
void ImportarFamiliaAntigua(const QString& linea);

#include "interchange/exchange/familia.h"

#include "database/master/familias.h"

void ImportarFamilia(const QString& linea) {
    const int code = entero(linea, CamposFamilia::codigo);
    if (linea[1] != u'0') {
        BorrarFamilia(code);
        return;
    }
    RegFamilia family;
    family.codi_fam = code;
    family.txt_fam = recortado(linea, CamposFamilia::nombre);
    family.dpto = entero(linea, CamposFamilia::mostrador);
    family.posicion = entero(linea, CamposFamilia::posicion);
    family.imagen = recortado(linea, CamposFamilia::imagen);
    family.visible = true;
    for (int i = 0; i < 10; ++i) family.dpt[i] = family.dpto == i + 1;
    family.visible0 = family.visible1 = true;
    GuardarFamilia(family);
}

void ImportarFamiliaAntigua(const QString& linea) {
    RegFamilia family;
    family.codi_fam = family.posicion = entero(linea, {4, 2});
    family.txt_fam = recortado(linea, {6, 30});
    family.imagen = recortado(linea, {36});
    for (std::optional<bool>& department : family.dpt) department = false;
    family.visible0 = family.visible1 = family.visible2 = false;
    GuardarFamilia(family);
    // The family keeps its counters and takes the new name.
    ActualizarFamiliaMostrador(family.codi_fam, family.txt_fam, entero(linea, {2, 2}), false);
}

#include "interchange/exchange/familia.h"

#include "core/shop/tienda.h"
#include "database/master/familias.h"

namespace {

// A stored family stays as it is in all that a line doesn't say. One that only came with an article has no
// index yet, and nobody has said where it is shown.
RegFamilia familyOf(const QString& linea, int code, Campo name, Campo picture, const RegFamilia& fresh) {
    Recordset stored = FamiliaViva(Tienda(), code);
    RegFamilia family = stored.eof() || stored["index"].isNull() ? fresh : *LeerFamilia(code);
    family.codi_fam = code;
    const auto take = [&](QString& member, Campo field) {
        if (const QString given = recortado(linea, field); !given.isEmpty()) member = given;
    };
    take(family.txt_fam, name);
    take(family.imagen, picture);
    return family;
}

bool isInDepartment(int family, int department) {
    Recordset stored = FamiliaViva(Tienda(), family);
    if (stored.eof()) return false;
    if (stored["dpto"].whole() == department) return true;
    return department <= int(std::size(ColumnasDepartamento)) &&
           stored[ColumnasDepartamento[department - 1]].isTrue();
}

}  // namespace

void ImportarFamilia(const QString& linea) {
    const int code = entero(linea, CamposFamilia::codigo);
    if (linea[1] != u'0') {
        BorrarFamilia(code);
        return;
    }
    RegFamilia family = familyOf(linea, code, CamposFamilia::nombre, CamposFamilia::imagen,
                                 {.visible = true, .visible0 = true, .visible1 = true});
    family.posicion = entero(linea, CamposFamilia::posicion);
    const int department = entero(linea, CamposFamilia::mostrador);
    if (department > 0 && !isInDepartment(code, department)) {
        family.dpto = department;
        for (int i = 0; i < int(std::size(family.dpt)); ++i) family.dpt[i] = department == i + 1;
    }
    GuardarFamilia(family);
}

void ImportarFamiliaAntigua(const QString& linea) {
    const int code = entero(linea, {4, 2});
    RegFamilia family = familyOf(linea, code, {6, 30}, {36}, {});
    family.posicion = code;
    GuardarFamilia(family);
    // The family keeps its counters and takes the new name.
    ActualizarFamiliaMostrador(code, family.txt_fam, entero(linea, {2, 2}), false);
}

/*
 * Lets a caller reach the import control's settings and methods by number or by name, through one
 * table. Both forms of Invocar search the table and call the matching row's function with the
 * control and the argument. Rows for settings store the argument in Ajustes, rows for methods run
 * them, and three rows return a value; the others return an empty QVariant. A member that isn't in
 * the table ends in std::invalid_argument.
 */
#include <stdexcept>

#include "importcontrol/control.h"

namespace {

using Control = ControlImportQN;

// Makes one setter for each setting named in the table. The type to convert to comes from the
// member itself, so a setting can change its type without a change here. A value that QVariant
// can't convert becomes that type's default, such as 0 for a number, and no error is raised.
template <auto setting>
QVariant sets(Control& control, const QVariant& value) {
    control.Ajustes.*setting = value.value<std::remove_reference_t<decltype(control.Ajustes.*setting)>>();
    return {};
}

// Takes both kinds of method: the address of a static one is a plain function pointer and is
// called without the control. The argument is dropped.
template <auto method>
QVariant calls(Control& control, const QVariant&) {
    if constexpr (std::is_member_function_pointer_v<decltype(method)>) {
        (control.*method)();
    } else {
        method();
    }
    return {};
}

// For members that a caller may still use but that do nothing here. Without their rows Invocar
// would throw.
QVariant ignores(Control&, const QVariant&) { return {}; }

QVariant setsLanguage(Control& control, const QVariant& value) {
    control.Idioma(value.toInt());
    return {};
}

// The only method in the table that uses its argument, which is why it can't go through calls.
QVariant importsFile(Control& control, const QVariant& file) {
    control.Importar_Background(file.toString());
    return {};
}

// clang-format off
const struct {
    // The search stops at the first match, so numbers must be unique, and names too, even when
    // capitals are ignored. Callers may hold either, so changing one breaks those that use it.
    const char* name;
    int number;
    QVariant (*invoke)(Control&, const QVariant&);
} members[] = {
    {"RechazarPrecioCero",    0x68030015, sets<&AjustesImport::RechazarPrecioCero>},
    {"FactorEuro",            0x68030014, sets<&AjustesImport::FactorEuro>},
    {"MuestraMensajes",       0x68030013, sets<&AjustesImport::MuestraMensajes>},
    {"NumeroDecimales",       0x68030012, sets<&AjustesImport::NumeroDecimales>},
    {"MostrarFormulario",     0x68030011, sets<&AjustesImport::MostrarFormulario>},
    {"Euros",                 0x68030010, sets<&AjustesImport::Euros>},
    {"ActivarLog",            0x6803000F, sets<&AjustesImport::ActivarLog>},
    {"No_modWGH",             0x6803000E, sets<&AjustesImport::No_modWGH>},
    {"Supermercado",          0x6803000D, ignores},
    {"FamVacuno",             0x6803000C, sets<&AjustesImport::FamVacuno>},
    {"EtiquetaEspecial",      0x6803000B, sets<&AjustesImport::EtiquetaEspecial>},
    {"PathKRW",               0x6803000A, sets<&AjustesImport::PathKRW>},
    {"PathFile",              0x68030009, sets<&AjustesImport::PathFile>},
    {"PathBase",              0x68030008, sets<&AjustesImport::PathBase>},
    {"Fichero",               0x68030007, sets<&AjustesImport::Fichero>},
    {"activarJ4COD",          0x68030006, sets<&AjustesImport::activarJ4COD>},
    {"Porcentaje",            0x68030005, [](Control& c, const QVariant&) -> QVariant { return c.Porcentaje(); }},
    {"Exito",                 0x68030004, [](Control& c, const QVariant&) -> QVariant { return int(c.Exito()); }},
    {"version",               0x68030003, [](Control& c, const QVariant&) -> QVariant { return c.version(); }},
    {"configurar",            0x60030016, calls<&Control::configurar>},
    {"importar",              0x60030017, calls<&Control::importar>},
    {"ImportarFichaVacuno",   0x60030018, calls<&Control::ImportarFichaVacuno>},
    {"ImportarTramos",        0x60030019, calls<&Control::ImportarTramos>},
    {"CancelarImportacion",   0x6003001A, calls<&Control::CancelarImportacion>},
    {"Importar_Background",   0x6003001B, importsFile},
    {"LblProgreso_Click",     0x6003001C, ignores},
    {"Idioma",                0x68030002, setsLanguage},
    {"FamFijas",              0x68030001, sets<&AjustesImport::FamFijas>},
    {"SubFijas",              0x68030000, sets<&AjustesImport::SubFijas>},
    {"UserControl_Terminate", 0x6003001F, calls<&Control::UserControl_Terminate>},
};
// clang-format on

}  // namespace

// A number that is found runs its row at once, and exceptions from the member pass through to the
// caller.
QVariant ControlImportQN::Invocar(int numero, const QVariant& argumento) {
    for (const auto& member : members)
        if (member.number == numero) return member.invoke(*this, argumento);
    throw std::invalid_argument("ControlImportQN: no member " + std::to_string(numero));
}

// Capitals don't matter, but the whole name must match: "IMPORTAR" runs importar and never
// ImportarTramos.
QVariant ControlImportQN::Invocar(const QString& nombre, const QVariant& argumento) {
    for (const auto& member : members)
        if (nombre.compare(QLatin1String(member.name), Qt::CaseInsensitive) == 0)
            return member.invoke(*this, argumento);
    throw std::invalid_argument("ControlImportQN: no member " + nombre.toStdString());
}

/*
 * Holds the table that ties each field code to its reader, reset value, description and column,
 * and lays out the cells of an import record by it. The small readers at the top turn a field's
 * text into a Value and differ in what they forgive: strict ones throw BadValue at a text that is
 * no number, lenient ones take its leading number. A record keeps one flat list of cells, and
 * place() finds a field's cells by adding up the element counts of the table.
 */
#include "importcontrol/layout/fields.h"

#include "importcontrol/layout/values.h"
#include "platform/text/regional.h"

namespace {

Value asText(const QString& text) { return text; }
Value whole32(const QString& text) { return strictWhole(text); }
Value whole16(const QString& text) { return strictWhole<qint16>(text); }
Value strict(const QString& text) { return strictNumber(text); }
Value lenient(const QString& text) { return leadingNumber(text); }
// Lenient about what follows the number, but not about its size: a number that doesn't fit still
// throws BadValue.
Value lenientWhole(const QString& text) { return fitted<qint32>(leadingNumber(text)); }
Value flag(const QString& text) { return leadingNumber(text) != 0; }
// Any whole number but 0 becomes 1, and a text that is no number throws, unlike in flag.
Value zeroOrOne(const QString& text) { return strictWhole<qint16>(text) != 0 ? 1 : 0; }
// Only a number above 1 or exactly "B" deletes, and both give 2. A "1" gives 0, as does any other
// text without a leading number.
Value deletion(const QString& text) { return leadingNumber(text) > 1 || text == u"B" ? 2 : 0; }

template <class Whole>
Value wholeOrZero(const QString& text) {
    // A text that is no number counts as 0, while a number outside the range of Whole still
    // throws.
    return fitted<Whole>(regionalNumber(text).value_or(0));
}

// Where numbers are small, a point with one or two digits behind it is a decimal sign: "5.0" days are 5, and
// "1.095" are three years.
template <Value (*read)(const QString&)>
Value small(const QString& text) {
    // Blanks may follow the digits. Three digits don't match, so the point in "1.095" stays for
    // the regional reading.
    static const QRegularExpression point(R"(\.(\d\d?\s*)$)");
    // Where the decimal sign is a comma, "5.0" becomes "5,0" before it is read.
    return read(QString(text).replace(point, regional().decimalSign + QString("\\1")));
}

using T = TxtImport;
using enum FieldCode::Storing;

}  // namespace

// The rows must stand in the order of CampoImport, because field() takes a row's position as its
// enum value and place() counts cells in the same order. The static_assert below notices a missing
// row but not two that changed places. A new code therefore needs its enumerator and its row at
// the same position.
std::span<const FieldCode> fieldCodes() {
    // clang-format off
    static const FieldCode codes[] = {
        {"COD",    whole32,             0,     {T::Codigo}},
        {"PLU",    wholeOrZero<qint32>, 0,     {{}, "Plu"},              "plu"},
        {"MOS",    whole32,             0,     {T::Mostrador},           "codi_ident"},
        {"SUB",    whole32,             -1,    {T::Subseccion},          "codi_sub",      Stored},
        {"FAM",    whole32,             -1,    {T::Familia},             "codi_fam"},
        {"PRC",    lenient,             -1,    {T::Precio}},
        {"WGH",    asText,              "-1",  {T::Pesado, "/", T::NoPesado}, "codi_pes"},
        {"CAD",    small<whole32>,      -1,    {T::Caducidad},           "caducidad",     Compared},
        {"PRE",    small<whole32>,      -1,    {T::ConsumoPreferente},   "pref",          Compared},
        {"TAR",    whole32,             -1,    {T::Tara},                "tara",          Compared},
        {"ETQ",    whole32,             -1,    {T::Etiqueta},            "etq",           Compared},
        {"CBA",    asText,              "",    {T::CodigoBarras},        "art_cb"},
        {"TLT",    whole32,             0,     {T::TipoLetra},           "tip_let",       OwnRule, 12},
        {"TXT",    asText,              "",    {T::Texto},               "des_plu",       OwnRule, 122},
        {"TYP",    asText,              "-1",  {{}, "Tipo de descriptivo"}},
        {"GPC",    lenientWhole,        -1,    {T::GruposConservacion},  "grupo_conserv", Stored},
        {"TRM1",   whole32,             0,     {T::Tramo, " 1"}},
        {"PRC1",   strict,              0,     {T::PrecioTramo, " 1"}},
        {"TRM2",   whole32,             0,     {T::Tramo, " 2"}},
        {"PRC2",   strict,              0,     {T::PrecioTramo, " 2"}},
        {"IVA",    small<wholeOrZero<qint16>>, 0, {T::TipoIva},             "tipo_iva",      Compared},
        {"TEC",    whole16,             -1,    {T::Tecla}},
        {"JTEC",   whole16,             -1,    {T::JuegoTeclas}},
        {"NPR",    small<whole16>,      0,     {{}, "Nº de Paquete Preseleccionado"},          "ning",    Compared},
        {"MER",    small<whole16>,      0,     {{}, "Merma en tanto por ciento"},              "fcb",     Compared},
        {"PRC100", flag,                false, {{}, "Flag Precio por 100 gramos (ZemoLabel)"}, "prc100g", Compared},
        {"BAJA",   deletion,            0,     {{}, "Baja de artículo: 2 o B"}},
        {"IMAGE",  asText,              "",    {{}, "fichero Imagen"}},
        {"TARIF.", lenient,             0,     {{}, "TARIFAS 1 a 10"},   nullptr,         OwnRule, 11},
        {"ONKEY",  zeroOrOne,           0,     {{}, "Activar o no tecla en Balanza Vekta"}},
        {"TLarge", asText,              "",    {{}, "Texto Largo Artículo"}},
    };
    // clang-format on
    static_assert(std::size(codes) == size_t(CampoImport::TLarge) + 1);
    return codes;
}

// Works only on a row of the table itself, as findFieldCode returns it. A copied FieldCode lies
// elsewhere, and the distance between the pointers would mean nothing.
CampoImport FieldCode::field() const { return CampoImport(this - fieldCodes().data()); }

// WGH shows two texts with a slash between them, and TRM1 one text with " 1" behind it.
QString FieldCode::describe() const {
    return TextoImport(description.text) + QString::fromUtf8(description.fixed) +
           TextoImport(description.second);
}

// The code must match exactly, capitals and the point of "TARIF." included.
const FieldCode* findFieldCode(const QString& code) {
    for (const FieldCode& known : fieldCodes())
        if (code == QLatin1String(known.code)) return &known;
    return nullptr;
}

RegArticuloImport::RegArticuloImport() {
    // Built once from the table and then copied into each new record. A field with several
    // elements gets its reset value in every one of them, and no cell counts as given.
    static const std::vector<Cell> reset = [] {
        std::vector<Cell> all;
        for (const FieldCode& code : fieldCodes()) all.insert(all.end(), size_t(code.elements), {code.reset});
        return all;
    }();
    cells = reset;
}

size_t RegArticuloImport::place(CampoImport field, int element) {
    // The running sum of the element counts. The twelve fields before TLT have one cell each, so
    // TLT starts at 12; its 12 cells put TXT at 24, and the 122 of TXT put TYP at 146.
    static const std::vector<size_t> firsts = [] {
        std::vector<size_t> places{0};
        for (const FieldCode& code : fieldCodes()) places.push_back(places.back() + size_t(code.elements));
        return places;
    }();
    // The element isn't checked here and must be below the field's count: element 12 of TLT would
    // be the first cell of TXT.
    return firsts[size_t(field)] + size_t(element);
}

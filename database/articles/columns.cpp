/*
 * Expands a table of column descriptions into one ArticleColumn for each database column, and
 * converts between those columns and the members of RegArticulo. An array member yields an entry
 * per slot, whose name ends in the slot's suffix. of() takes a value out of a record, fill() puts
 * a stored one in and differs() compares the two; they pick the conversion by the member's type,
 * through std::visit. The list is built once and shared by its callers.
 */
#include "database/articles/columns.h"

#include "platform/text/records.h"

namespace {

using Column = ArticleColumn;

// Names for the `compared` field of the table, so that its lines can be read without counting
// fields.
constexpr bool Compared = true, Stored = false;

// A line may cover just a range of an array's slots, so that one member can have different groups:
// des_plu has a line for slot 0, one for 1 to 10 and one for 11 to 20. Ranges of the same member
// must not overlap, or a column would be listed twice.
struct Line {
    const char* name;  // of an array: without its slot
    Column::Member member;
    bool compared;
    Column::Import import;
    int groups = NoGroup;
    size_t firstSlot = 0, lastSlot = 99;
};

// clang-format off
const Line lines[] = {
    {"codi_sub",      &RegArticulo::codi_sub,      Compared, Column::WhenGiven, ArticleData},
    {"codi_fam",      &RegArticulo::codi_fam,      Compared, Column::WhenGiven, ArticleData},
    {"caducidad",     &RegArticulo::caducidad,     Compared, Column::WhenGiven, ArticleData},
    {"pref",          &RegArticulo::pref,          Compared, Column::WhenGiven, ArticleData},
    {"tara",          &RegArticulo::tara,          Compared, Column::WhenGiven, ArticleData},
    {"tipo_iva",      &RegArticulo::tipo_iva,      Compared, Column::WhenGiven, ArticleData},
    {"fcb",           &RegArticulo::fcb,           Compared, Column::WhenGiven, ArticleData},
    {"ning",          &RegArticulo::ning,          Compared, Column::WhenGiven, ArticleData},
    {"prc100g",       &RegArticulo::prc100g,       Compared, Column::Always,    ArticleData},
    {"onkey",         &RegArticulo::onkey,         Compared, Column::Always,    ArticleData},
    {"tar",           &RegArticulo::tar,           Compared, Column::Always,    ArticleData},
    {"lmix",          &RegArticulo::lmix,          Compared, Column::Always},
    {"poid",          &RegArticulo::poid,          Compared, Column::Always},
    {"grupo_conserv", &RegArticulo::grupo_conserv, Stored,   Column::NotErased, Texts | TextLines},
    {"tip_let",       &RegArticulo::tip_let,       Compared, Column::WhenGiven, Texts},
    {"des_plu",       &RegArticulo::des_plu,       Compared, Column::WhenGiven, Texts | ArticleData, 0, 0},
    {"des_plu",       &RegArticulo::des_plu,       Compared, Column::WhenGiven, Texts, 1, 10},
    {"des_plu",       &RegArticulo::des_plu,       Compared, Column::WhenGiven, Texts | TextLines, 11, 20},
    {"art_cb",        &RegArticulo::art_cb,        Compared, Column::NotErased, BarCodes},
    {"art_cb8",       &RegArticulo::art_cb8,       Compared, Column::NotErased, BarCodes},
    {"art_cb128",     &RegArticulo::art_cb128,     Compared, Column::NotErased, BarCodes},
    {"art_cbtipo",    &RegArticulo::art_cbtipo,    Compared, Column::WhenGiven, BarCodes},
    {"imagen",        &RegArticulo::imagen,        Compared, Column::OnlyNew},
    {"imagen2",       &RegArticulo::imagen2,       Compared, Column::Untouched},
    {"art_cb14",      &RegArticulo::art_cb14,      Stored,   Column::Untouched},
    {"label1",        &RegArticulo::label1,        Stored,   Column::Untouched},
    {"label2",        &RegArticulo::label2,        Stored,   Column::Untouched},
    {"posicion",      &RegArticulo::posicion,      Stored,   Column::Untouched},
    {"lmixlabel",     &RegArticulo::lmixlabel,     Stored,   Column::Untouched},
    {"nutri",         &RegArticulo::nutri,         Stored,   Column::Untouched},
};
// clang-format on

template <class T>
constexpr size_t slotCount = 0;
// The 0 of the general case above marks a member that is no array.
template <class T, size_t n>
constexpr size_t slotCount<std::array<T, n>> = n;

// The des_plu line for slot 0 gives "des_plu1", and the one for slots 11 to 20 gives "des_plu11"
// to "des_plu20". The last slot is included, and the array's own size cuts off the default of 99.
std::vector<ArticleColumn> expanded() {
    std::vector<ArticleColumn> columns;
    for (const Line& line : lines) {
        const size_t count = std::visit([]<class T>(T RegArticulo::*) { return slotCount<T>; }, line.member);
        const QString name = line.name;
        if (count == 0) columns.push_back({name, line.member, 0, line.compared, line.import, line.groups});
        for (size_t slot = line.firstSlot; slot < count && slot <= line.lastSlot; ++slot)
            columns.push_back(
                {name + slotName(slot), line.member, slot, line.compared, line.import, line.groups});
    }
    return columns;
}

// One overload for each type of number or flag, so that fill() can treat plain members and array
// slots alike.
void read(int& member, const Value& stored) { member = int(stored.whole()); }
void read(double& member, const Value& stored) { member = stored.number(); }
void read(bool& member, const Value& stored) { member = stored.isTrue(); }

}  // namespace

// Slots count from 0 but suffixes from 1, so slot 8 is "9". Slots 9 and 10 are "0" and "x"; from
// slot 11 on the suffix is the slot's own number.
QString slotName(size_t slot) {
    if (slot == 9) return "0";
    if (slot == 10) return "x";
    return QString::number(slot < 9 ? slot + 1 : slot);
}

// The reference stays valid for the rest of the run, so callers may loop over it without a copy.
const std::vector<ArticleColumn>& articleColumns() {
    static const std::vector<ArticleColumn> columns = expanded();
    return columns;
}

Value ArticleColumn::of(const RegArticulo& articulo) const {
    return std::visit(
        [&]<class T>(T RegArticulo::*at) -> Value {
            if constexpr (slotCount<T> != 0) {
                return (articulo.*at)[slot];
            } else if constexpr (std::is_same_v<T, QString>) {
                return trimBlanks(articulo.*at);
            } else {
                return articulo.*at;
            }
        },
        member);
}

void ArticleColumn::fill(RegArticulo& articulo, const Value& stored) const {
    std::visit(
        [&]<class T>(T RegArticulo::*at) {
            // read() has no overload for texts, so both text cases must be caught before the
            // general ones.
            if constexpr (std::is_same_v<T, QString>) {
                articulo.*at = trimBlanks(stored.text());
            } else if constexpr (std::is_same_v<T, decltype(RegArticulo::des_plu)>) {
                (articulo.*at)[slot] = stored.text();
            } else if constexpr (slotCount<T> != 0) {
                read((articulo.*at)[slot], stored);
            } else {
                read(articulo.*at, stored);
            }
        },
        member);
}

bool ArticleColumn::differs(const Value& stored, const RegArticulo& articulo) const {
    // An exception to the rule that a column without a value never differs: here a null equals 0,
    // and any other value is a change.
    if (stored.isNull() && name == u"tipo_iva") return articulo.tipo_iva != 0;  // the scales have it as 0
    // Trims the stored side just as of() trims the record's, for single texts only. A stored "123
    // " therefore equals "123", while a text line with another blank at its end differs.
    const bool code = std::holds_alternative<QString RegArticulo::*>(member);
    return ::differs(code && stored.isText() ? trimBlanks(stored.text()) : stored, of(articulo));
}

bool differs(const Value& stored, const Value& value) { return !stored.isNull() && !(stored == value); }

// Compares with == and not with differs(), which would take a column without a value as unchanged
// and never fill it.
void put(Recordset& row, const QString& column, const Value& value) {
    if (!(row[column].value() == value)) row[column] = value;
}

// Customers, tares, families and sellers.
#include "core/shop/tienda.h"
#include "database/master/familias.h"
#include "database/master/vendedores.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/formats/places.h"
#include "importcontrol/layout/values.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"

namespace {

template <class Whole>
Value leading(const QString& text) {
    return fitted<Whole>(leadingNumber(text));
}

// Else a heading would become record 0.
template <class Whole>
Value recordNumber(const QString& text) {
    if (const QString number = trimBlanks(text); number.isEmpty() || !number[0].isDigit())
        throw BadValue(u"\"%1\" no es un número"_qs.arg(text));
    return leading<Whole>(text);
}

Value trimmed(const QString& text) { return trimBlanks(text); }

// What a line leaves blank stays as it is stored.
template <Value (*read)(const QString&)>
Value ifGiven(const QString& text) {
    return isBlank(text) ? Value() : read(text);
}

// --- Customers ---

// In hundredths: "7,50" would be 0.07. "0,00" is none in any case.
Value discount(const QString& text) {
    static const QRegularExpression inPercent(R"(^(?=.*[1-9])[-+\s0-9]*[.,%])");
    if (inPercent.match(text).hasMatch()) throw BadValue(u"\"%1\" no son centésimas enteras"_qs.arg(text));
    return text.size() < 2 ? 0 : leadingNumber(text) / 100;
}

constexpr Place customerPlaces[] = {
    {"cod_cli", 1, 5, recordNumber<qint32>},
    {"nom_cli", 6, 100, trimmed},
    {"data3", 106, 25, trimmed},   // tax number
    {"data1", 131, 100, trimmed},  // address
    {"data4", 231, 25, trimmed},   // post code
    {"adc2", 256, 25, trimmed},    // telephone
    {"discount", 281, toTheEnd, discount},
};

void readCustomers(ImportRun& run) {
    run.needFile();
    const FileLines file = run.readLines();
    run.openShop();
    EscribirTraza(u"Registros:%1"_qs.arg(file.lines.size()));
    storeFixedLines(run, file, wholeCustomer(file.lines),
                    [&](const QString& line) { storeCustomer(run.shop, line); });
}

// --- Tares ---

Value wholeOrNone(const QString& text) {
    const auto number = regionalNumber(text);
    return number ? roundHalfEven(*number) : Value();
}

constexpr Place tarePlaces[] = {
    {"tipo", 1, 2, wholeOrNone},
    {"valor", 3, toTheEnd, wholeOrNone},
};

void readTares(ImportRun& run) {
    run.needFile();
    run.openShop();
    EscribirTraza("Importando Fichero : " + run.path());
    const FileLines file = run.readLines();
    storeFixedLines(run, file, wholeLength(file.lines, tarePlaces, 2), [&](const QString& line) {
        const Columns columns = readPlaces(tarePlaces, line);
        const Value type = valueOf(columns, "tipo"), tare = valueOf(columns, "valor");
        if (type.number() <= 0 || tare.isNull() || tare.number() >= 10000)
            return EscribirTraza(run.where() + ": tara no válida: " + line);
        Recordset row = run.shop.query("select * from tipotara where tipo=?", {type});
        storeRow(row, columns + Columns{{"tran_el", " "}});
    });
}

// --- What belongs to a counter and has a picture ---

Value counterCode(const QString& text) {
    const int counter = fitted<qint16>(leadingNumber(text));
    if (counter < 0) throw BadValue(text + " no es un mostrador");
    return counter;
}

struct Counters {
    QMap<int, Value> sections;  // their numbers on the scales, by those in the shop
    bool namesFurther = false;  // the file does: not only the first one
};

// The columns of each line, with the picture from that place on.
void storeByCounter(ImportRun& run, std::span<const Place> places, int numberEnd, int picturePlace,
                    void (*store)(const ImportRun&, Columns, const Counters&)) {
    run.needFile();
    run.openShop();
    Counters counters;
    for (Recordset& counter : run.shop.query("select codi_ident,secc_maqui from seccion where borrado=0"))
        counters.sections.insert(int(counter["codi_ident"].whole()), counter["secc_maqui"]);
    if (counters.sections.isEmpty())
        throw RunEnd{ImportSinFichero, run.where() + ": la tienda no tiene mostradores"};

    const FileLines file = run.readLines();
    for (const QString& line : file.lines)
        counters.namesFurther =
            counters.namesFurther || leadingWhole(line.left(2)) > counters.sections.firstKey();
    storeFixedLines(run, file, wholeLength(file.lines, places, numberEnd), [&](const QString& line) {
        Columns columns = readPlaces(places, line);
        const QString picture = cutTrimmed(line, picturePlace, toTheEnd);
        const bool exists = isPlainFile(picture) || hasMarker(picture);
        if (!picture.isEmpty() && picture != u"NO IMAGE")
            columns.append({"imagen", exists ? picture.left(250) : ""});
        columns.removeIf([](const ColumnValue& column) { return column.value.isNull(); });
        store(run, columns, counters);
    });
}

constexpr Place familyPlaces[] = {
    {"codi_ident", 1, 2, counterCode},
    {"codi_fam", 3, 3, recordNumber<qint16>},
    {"txt_fam", 6, 35, ifGiven<trimmed>},
};

void storeFamily(const ImportRun& run, Columns columns, const Counters& counters) {
    const Value family = valueOf(columns, "codi_fam");
    Recordset row = FamiliaViva(run.shop, int(family.whole()));
    if (row.eof()) columns.prepend({"imagen", ""});  // the scales keep theirs
    columns +=
        Columns{{"secc_maqui", counters.sections.value(int(valueOf(columns, "codi_ident").whole()), 0)},
                {"tran_fam", PorEnviar}};
    // By its index a send knows that somebody has asked for the first family, also under its preset name.
    if (run.markers.positionIsPlu || row.eof() || row["index"].isNull())
        columns.append({"index", run.markers.positionIsPlu ? family : 0});
    storeRow(row, columns);
}

// Only one seller can have the key 0 of a counter: who is given none keeps his own.
Value sellersKey(const QString& text) {
    const Value key = leading<qint16>(text);
    return key.whole() == 0 ? Value() : key;
}

constexpr Place sellerPlaces[] = {
    {"codi_ident", 1, 2, counterCode},    {"ident_vend", 3, 4, recordNumber<qint16>},
    {"codi_vend", 3, 4, leading<qint16>},  // the same
    {"nombre", 7, 30, ifGiven<trimmed>},  {"tec_vend", 37, 2, sellersKey},
};

// The department that has most of the articles on a counter. A seller's own one holds if most of its articles
// lie there; where she stands already, one is enough, or none anywhere.
int departmentOn(const Database& shop, const Value& section, int own, bool stands, int otherwise) {
    std::pair most(0.0, otherwise);
    for (int department = 1; const char* column : ColumnasDepartamento) {
        Recordset articles = shop.query(
            u"select sum(a.secc_maqui=?),count(*) from articulo a join fam_code f using(codi_fam)"
            " where a.borrado=0 and f.%1<>0"_qs.arg(QLatin1String(column)),
            {section});
        const double here = articles[0].number(), all = articles[1].number();
        if (department == own && here >= (stands ? std::min(all, 1.0) : std::max(all / 2, 1.0))) return own;
        if (here > most.first) most = {here, department};
        ++department;
    }
    return most.second;
}

void storeSeller(const ImportRun& run, Columns columns, const Counters& counters) {
    const auto& [sections, namesFurther] = counters;
    const Value seller = valueOf(columns, "ident_vend");
    Recordset row = run.shop.query("select * from vendedor where ident_vend=? and borrado=0", {seller});
    const int own = row.eof() ? 0 : int(row["dpto"].whole());
    const int given = int(columns.takeFirst().value.whole()), number = given ? given : sections.firstKey();
    // A shop with one counter gives its sellers the numbers of its departments.
    const bool isSingle = sections.size() == 1, isCounter = sections.contains(number),
               isDepartment = (isSingle || !isCounter) && HayDepartamento(number, run.shop);
    if (!isCounter && !isDepartment) throw BadValue(u"no existe el mostrador %1"_qs.arg(number));
    const Value section = isSingle ? sections.first() : sections.value(number, 0);
    // A file that names the first counter for everybody only moves those whom the office had put elsewhere.
    const bool isMeant =
        own == 0 ||
        (given != 0 && (namesFurther || (!row["fecha"].isNull() && row["secc_maqui"].whole() != 0)));
    if (isMeant) {
        const bool stands = own != 0 && row["secc_maqui"] == section && HayDepartamento(own, run.shop);
        // Everybody may have got this number for the counter before a family brought the department.
        const bool givesDepartment =
            isDepartment && (namesFurther || !stands || row["codi_ident"] != Value(number));
        const int otherwise = own == 0 || HayDepartamento(number, run.shop) ? number : own;
        columns += Columns{
            {"codi_ident", number},
            {"secc_maqui", section},
            {"fecha", QDateTime::currentDateTime()},
            {"dpto", givesDepartment ? number : departmentOn(run.shop, section, own, stands, otherwise)}};
    }
    if (own == 0) {
        columns.append({"visible", true});  // else no scale would offer him
        columns.prepend({"tec_vend", 0});   // unless it is given
    }
    storeRow(row, columns + Columns{{"tienda", 0}, {"prog_vend", "*"}, {"tran_vend", PorEnviar}});
    if (own == 0 && row["tec_vend"].whole() == 0) DarTeclaLibre(run.shop, seller);
}

}  // namespace

void storeCustomer(const Database& shop, const QString& line) {
    const Columns columns = readPlaces(customerPlaces, line);
    Recordset row =
        shop.query("select * from cliente where cod_cli=? and borrado=0", {valueOf(columns, "cod_cli")});
    storeRow(row, columns + Columns{{"factura", false}, {"tran_cli", NoEnviado}});
}

qsizetype wholeCustomer(const QStringList& lines) { return wholeLength(lines, customerPlaces, 5); }

const ImportFormat customerFormat{"clientes.dat", "Clientes.DAT", "CLIENTES.dat", readCustomers};
const ImportFormat tareFormat{"taras.dat", "TARAS.DAT", "taras.dat", readTares,
                              "Importando el Fichero. Por favor, espere"};
const ImportFormat familyFormat{"fampos.dat", "FAMPOS.DAT", "FAMPOS.DAT", [](ImportRun& run) {
                                    storeByCounter(run, familyPlaces, 5, 41, storeFamily);
                                }};
const ImportFormat sellerFormat{"venpos.dat", "VENPOS.DAT", "VENPOS.DAT", [](ImportRun& run) {
                                    storeByCounter(run, sellerPlaces, 6, 39, storeSeller);
                                }};

// Customers, tares, families and sellers.
#include "core/shop/tienda.h"
#include "database/master/familias.h"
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

// The columns of each line, with its counter's number on the scales and the picture from that place on.
void storeByCounter(ImportRun& run, std::span<const Place> places, int numberEnd, int picturePlace,
                    void (*store)(const ImportRun&, Columns, bool severalCounters)) {
    run.needFile();
    run.openShop();
    QHash<qint64, Value> sections;
    for (Recordset& counter : run.shop.query("select codi_ident,secc_maqui from seccion where borrado=0"))
        sections.insert(counter["codi_ident"].whole(), counter["secc_maqui"]);
    if (sections.isEmpty()) throw RunEnd{ImportSinFichero, run.where() + ": la tienda no tiene mostradores"};

    const FileLines file = run.readLines();
    QSet<int> counters;
    for (const QString& line : file.lines) counters += leadingWhole(line.left(2));
    counters.remove(0);  // a heading, or none given
    storeFixedLines(run, file, wholeLength(file.lines, places, numberEnd), [&](const QString& line) {
        Columns columns = readPlaces(places, line);
        columns.append({"secc_maqui", sections.value(valueOf(columns, "codi_ident").whole(), 0)});
        const QString picture = cutTrimmed(line, picturePlace, toTheEnd);
        const bool exists = isPlainFile(picture) || hasMarker(picture);
        if (!picture.isEmpty() && picture != u"NO IMAGE")
            columns.append({"imagen", exists ? picture.left(250) : ""});
        columns.removeIf([](const ColumnValue& column) { return column.value.isNull(); });
        store(run, columns, counters.size() > 1);
    });
}

constexpr Place familyPlaces[] = {
    {"codi_ident", 1, 2, counterCode},
    {"codi_fam", 3, 3, recordNumber<qint16>},
    {"txt_fam", 6, 35, ifGiven<trimmed>},
};

// A family that came with an article lies on counter 0.
void storeFamily(const ImportRun& run, Columns columns, bool) {
    const Value family = valueOf(columns, "codi_fam");
    Recordset row = run.shop.query("select * from fam_code where codi_ident in (?1,0) and codi_fam=?2 and " +
                                       FamiliasVivas + " order by codi_ident is not ?1, rowid",
                                   {valueOf(columns, "codi_ident"), family});
    // The scales have one family, whatever its counters: a further row begins as a copy of the last one.
    if (row.eof() && run.shop.execute("insert into fam_code select * from fam_code where rowid="
                                      "(select max(rowid) from fam_code where codi_fam=? and " +
                                          FamiliasVivas + ")",
                                      {family}) > 0)
        row = FamiliaViva(run.shop, int(family.whole()));
    if (row.eof()) columns.prepend({"imagen", ""});  // the scales keep theirs
    columns.append(ColumnValue{"tran_fam", PorEnviar});
    // By its index a send knows that somebody has asked for the first family, also under its preset name.
    if (run.markers.positionIsPlu || row.eof() || row["index"].isNull())
        columns.append({"index", run.markers.positionIsPlu ? family : 0});
    storeRow(row, columns);
    // The scales have one name for all counters: that of the last row.
    run.shop.execute(
        "update fam_code set rowid=(select max(rowid)+1 from fam_code) where rowid=(select min(rowid) from"
        " fam_code where codi_ident=?1 and codi_fam=?2 and " +
            FamiliasVivas + ") and rowid<(select max(rowid) from fam_code where codi_fam=?2)",
        {valueOf(columns, "codi_ident"), family});
}

// Only one seller can have the key 0 of a counter: who is given none keeps his own.
Value sellersKey(const QString& text) {
    const Value key = leading<qint16>(text);
    return key.whole() == 0 ? Value() : key;
}

Value freeKey(const Database& shop, const Value& department) {
    return shop.value(
        "with taken as (select tec_vend as k from vendedor where borrado=0 and dpto=? and tec_vend>0)"
        " select min(k)+1 from (select 0 as k union select k from taken) where k+1 not in taken",
        {department});
}

constexpr Place sellerPlaces[] = {
    {"codi_ident", 1, 2, counterCode},    {"ident_vend", 3, 4, recordNumber<qint16>},
    {"codi_vend", 3, 4, leading<qint16>},  // the same
    {"nombre", 7, 30, ifGiven<trimmed>},  {"tec_vend", 37, 2, sellersKey},
};

// How much of a department's articles lies on a counter.
double share(const Database& shop, int department, const Value& section) {
    if (department < 1 || department > int(std::size(ColumnasDepartamento))) return 0;
    const QLatin1String column(ColumnasDepartamento[department - 1]);
    return shop
        .value(
            u"select avg(a.secc_maqui=?) from articulo a join fam_code f using(codi_fam)"
            " where a.borrado=0 and f.%1<>0"_qs.arg(column),
            {section})
        .number();
}

// The department of a seller on a counter: hers or the one with the counter's number, if that is at home
// there, or else the one with the largest share of its articles there.
int departmentOn(const Database& shop, int counter, const Value& section, int own) {
    int first = own, second = counter;
    // A shop with one counter gives it the numbers of its departments.
    if (shop.value("select count(*)=1 from seccion where borrado=0").isTrue()) std::swap(first, second);
    for (const int department : {first, second})
        if (share(shop, department, section) >= 0.5) return department;
    std::pair best(0.0, HayDepartamento(counter, shop) || own == 0 ? counter : own);
    for (int department = 1; department <= int(std::size(ColumnasDepartamento)); ++department)
        if (const double here = share(shop, department, section); here > best.first)
            best = {here, department};
    return best.second;
}

void storeSeller(const ImportRun& run, Columns columns, bool severalCounters) {
    Recordset row =
        run.shop.query("select * from vendedor where ident_vend=? and borrado=0 order by rowid desc",
                       {valueOf(columns, "ident_vend")});
    const int counter = int(valueOf(columns, "codi_ident").whole());
    const Value section = valueOf(columns, "secc_maqui");
    const auto exists = [&](const char* which, const Value& value) {
        return !run.shop.value(QLatin1String(which), {value}).isNull();
    };
    // Some offices write the first counter for everybody, or any number where a shop has only one. An office
    // that has given another means what it writes.
    const bool meant =
        severalCounters ||
        exists(
            "select 1 where ?>(select nullif(min(codi_ident),max(codi_ident)) from seccion where borrado=0)",
            counter) ||
        exists(
            "select 1 from vendedor where borrado=0 and fecha is not null and secc_maqui in"
            " (select secc_maqui from seccion where borrado=0 and secc_maqui<>?)",
            section);
    const int own = row.eof() ? 0 : int(row["dpto"].whole());
    // Where one counter sells several departments, the number may be that of a department.
    if ((own == 0 || meant) && !exists("select 1 from seccion where codi_ident=? and borrado=0", counter) &&
        !HayDepartamento(counter, run.shop))
        throw BadValue(u"no existe el mostrador %1"_qs.arg(counter));
    if (own == 0 || meant) columns.append({"dpto", departmentOn(run.shop, counter, section, own)});
    if (own == 0) {
        // Without these no scale would offer him.
        columns.append({"visible", true});
        columns.prepend({"tec_vend", freeKey(run.shop, valueOf(columns, "dpto"))});  // unless it is given
    }
    storeRow(row, columns + Columns{{"tienda", 0},
                                    {"prog_vend", "*"},
                                    {"tran_vend", PorEnviar},
                                    {"fecha", QDateTime::currentDateTime()}});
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

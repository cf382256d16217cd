/*
 * Keeps families in two tables: fam_code holds a family's own row with name, order and
 * departments, familias its places on the counters. Reading, storing and renaming look up the live
 * row with FamiliaViva(), and each change to fam_code sets tran_fam to PorEnviar for the next
 * send. A deleted family therefore keeps one row, told by FamiliaBorrada in posicion. Whether
 * imports leave the families out is held twice, in a marker file and in Marcas.
 */
#include "database/master/familias.h"

#include "core/log/log.h"
#include "core/shop/familia1.h"
#include "database/articles/articulos.h"
#include "database/master/mostradores.h"
#include "database/master/numeros.h"
#include "database/schema/largos.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

const char* const noImportMarker = "noimpfam.txt";

QString standardName(int family) { return u"Familia %1"_qs.arg(family); }

// `rest` goes into the statement as it stands, with the condition and the order, and must hold
// exactly one placeholder for `number`.
QList<PuestoFamilia> placesWhere(const QString& rest, int number) {
    QList<PuestoFamilia> places;
    for (Recordset& row :
         Tienda().query("select codi_fam, codi_ident, [index] from familias where " + rest, {number}))
        places.append({int(row[0].whole()), int(row[1].whole()), int(row[2].whole())});
    return places;
}

}  // namespace

ResultadoFamilia GuardarFamilia(const RegFamilia& familia) {
    if (familia.codi_fam == 0) return ResultadoFamilia::Hecho;
    // Code 7 with a blank name is stored as "Familia 7"; a longer name is cut to the width of its
    // column.
    const QString name = isBlank(familia.txt_fam) ? standardName(familia.codi_fam)
                                                  : familia.txt_fam.left(LargoColumna("fam_code", "txt_fam"));
    // The order number goes into both posicion and index. LeerFamilia() takes it from index, since
    // posicion also serves as the mark of deletion.
    Columns columns{
        {"codi_fam", familia.codi_fam}, {"txt_fam", name},
        {"posicion", familia.posicion}, {"index", familia.posicion},
        {"istraza", familia.istraza},   {"visible", familia.visible},
        {"tran_fam", PorEnviar},        {"imagen", trimBlanks(familia.imagen)},
    };
    if (const QString label = trimBlanks(familia.etiqueta); !label.isEmpty())
        columns.append({"etiqueta", label});
    // A flag that was not given adds no column, so storeRow() leaves the stored value alone; a
    // given false is written.
    const auto appendGiven = [&](const char* column, std::optional<bool> flag) {
        if (flag) columns.append({column, *flag});
    };
    for (size_t i = 0; i < std::size(ColumnasDepartamento); ++i)
        appendGiven(ColumnasDepartamento[i], familia.dpt[i]);
    appendGiven("visible0", familia.visible0);
    appendGiven("visible1", familia.visible1);
    appendGiven("visible2", familia.visible2);

    return storeTogether([&](const Database& shop) {
        Recordset found = FamiliaViva(shop, familia.codi_fam);
        // A given department moves the family, while none keeps a stored family where it is. The
        // default of RegFamilia is 0, which counts as given.
        if (familia.dpto || found.eof()) {
            // The counters come in ascending order, so the first is the lowest; a shop without
            // counters gets 1.
            const int counter = familia.dpto ? *familia.dpto : NumerosMostradores().value(0, 1);
            columns += Columns{{"codi_ident", counter}, {"secc_maqui", counter}, {"dpto", counter}};
        }
        storeRow(found, columns);
        return ResultadoFamilia::Hecho;
    });
}

ResultadoFamilia ActualizarFamiliaMostrador(int familia, const QString& nombre, int mostrador, bool quitar) {
    if (familia == 0) return ResultadoFamilia::Hecho;
    try {
        return storeTogether([&](const Database& shop) {
            Recordset found = FamiliaViva(shop, familia);
            if (found.eof()) return ResultadoFamilia::NoExiste;
            if (!nombre.isEmpty()) storeRow(found, {{"txt_fam", nombre}, {"tran_fam", PorEnviar}});
            // Only the place on this counter is marked as deleted; the family's row in fam_code
            // stays live.
            if (quitar)
                shop.execute("update familias set borrado=-1 where codi_fam=? and secc_maqui=?",
                             {familia, mostrador});
            return ResultadoFamilia::Hecho;
        });
    } catch (const DatabaseError& error) {
        // Interrumpido has the same value as NoExiste, so only the log tells a caller which of the
        // two it was.
        EscribirLog(u"ActualizarFamiliaMostrador %1: %2"_qs.arg(familia).arg(error.description));
        return ResultadoFamilia::Interrumpido;
    }
}

ResultadoFamilia BorrarFamilia(int familia, const ClsEvento* progreso) {
    return storeTogether([&](const Database& shop) {
        // Rows of deleted families count too, so deleting one a second time also ends in Hecho.
        if (shop.value("select count(*) from fam_code where codi_fam=?", {familia}).whole() == 0)
            return ResultadoFamilia::NoExiste;
        for (Recordset& row :
             shop.query("select codigo from articulo where codi_fam=? and borrado=0", {familia})) {
            RegArticulo article;
            article.codigo = int(row["codigo"].whole());
            BorrarArticulo(article);
            if (progreso) progreso->Raise1(article.codigo);
        }
        // Each row with this code gets the mark, as an earlier deletion may have left one beside
        // the live row. The next statement then keeps the newest: of the rowids 3, 8 and 12 only
        // 12 remains.
        shop.execute("update fam_code set posicion=?, tran_fam=? where codi_fam=?",
                     {FamiliaBorrada, PorEnviar, familia});
        // One row is enough for the send, also where none comes for years.
        shop.execute(
            "delete from fam_code where codi_fam=?1 and rowid<"
            "(select max(rowid) from fam_code where codi_fam=?1)",
            {familia});
        // The places carry nothing for the send here, so they go altogether.
        shop.execute("delete from familias where codi_fam=?", {familia});
        return ResultadoFamilia::Hecho;
    });
}

QMap<int, QString> NombresDeFamilias() {
    QMap<int, QString> nombres;
    for (Recordset& fila : Tienda().query("select codi_fam,txt_fam from fam_code where " + FamiliasVivas))
        nombres[int(fila[0].whole())] = fila[1].text();
    return nombres;
}

QList<int> CodigosFamilias() {
    return numbersOf("select codi_fam from fam_code where " + FamiliasVivas + " order by codi_fam");
}

std::optional<RegFamilia> LeerFamilia(int familia) {
    Recordset row = FamiliaViva(Tienda(), familia);
    if (row.eof()) return {};
    RegFamilia read;
    read.codi_fam = familia;
    read.txt_fam = row["txt_fam"].isNull() ? standardName(familia) : row["txt_fam"].text();
    // RegFamilia starts with department 0, which GuardarFamilia() would take as given. Without the
    // reset, reading a family and storing it again would move it to counter 0.
    read.dpto.reset();
    read.etiqueta = row["etiqueta"].text();
    // Only a missing order number is replaced; a stored 0 is kept.
    read.posicion = row["index"].isNull() ? SiguienteOrdenFamilia() : int(row["index"].whole());
    read.imagen = row["imagen"].text();
    read.istraza = row["istraza"].isTrue();
    read.visible = row["visible"].isTrue();
    // These flags are now given, so storing the record again writes them all back.
    for (size_t i = 0; i < std::size(ColumnasDepartamento); ++i)
        read.dpt[i] = row[ColumnasDepartamento[i]].isTrue();
    read.visible0 = row["visible0"].isTrue();
    read.visible1 = row["visible1"].isTrue();
    read.visible2 = row["visible2"].isTrue();
    return read;
}

// Deleted families count as well, so their order numbers are not handed out again while their rows
// remain.
int SiguienteOrdenFamilia() { return int(Tienda().value("select max([index]) from fam_code").whole()) + 1; }

bool FamiliaTieneArticulos(int familia, int fueraDe) {
    // "is not" also counts an article whose counter is null, which "<>" would pass over. The
    // default of -1 shuts out no real counter.
    return Tienda()
        .value("select 1 from articulo where codi_fam=? and borrado=0 and codi_ident is not ?",
               {familia, fueraDe})
        .isTrue();
}

bool HayDepartamento(int departamento, const Database& shop) {
    const auto hasFamily = [&](const QString& which) {
        return !shop.value("select 1 from fam_code where " + which).isNull();
    };
    // Guards the index below: department 3 looks at dpt3, at index 2, while 0 and 11 have no
    // column.
    const bool hasColumn = departamento >= 1 && departamento <= int(std::size(ColumnasDepartamento));
    // When no row meets FamiliasPedidas, the answer is true for whatever number is asked.
    return (hasColumn &&
            hasFamily(ColumnasDepartamento[departamento - 1] + u"<>0 and "_qs + FamiliasVivas)) ||
           !hasFamily(FamiliasPedidas);
}

QList<PuestoFamilia> PuestosDeFamilia(int familia) {
    return placesWhere("codi_fam=? and borrado=0 order by codi_ident", familia);
}

QList<PuestoFamilia> PuestosEnSeccion(int seccion) {
    // Places that share an order number come by rowid, which keeps their sequence steady; a null
    // index is left out like 0.
    return placesWhere("secc_maqui=? and [index]<>0 order by [index], rowid", seccion);
}

void NoImportarFamilias(bool noImportar) {
    // The file keeps the choice for later starts, the flag in Marcas for the running program, so
    // both must change together.
    const QString marker = besideProgram(noImportMarker);
    noImportar ? replaceTextLines(marker, {"No importar familias desde global.dat"}) : removeFile(marker);
    Marcas.NoImportarFamilias = noImportar;
}

// The assignment is intended: it refreshes the flag from the marker file and returns it.
bool FamiliasSinImportar() { return Marcas.NoImportarFamilias = hasMarker(noImportMarker); }

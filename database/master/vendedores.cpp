/*
 * Reads, stores and deletes sellers, and finds a free key for one who has none. Rows are never
 * removed: a deletion sets `borrado`, and the readers and the store look only at live rows.
 * Storing a number whose row is deleted therefore adds a new row.
 */
#include "database/master/vendedores.h"

#include "core/shop/tienda.h"
#include "database/master/numeros.h"
#include "platform/text/records.h"

namespace {

const char* const liveSeller = "select * from vendedor where ident_vend=? and borrado=0";

}  // namespace

QList<int> NumerosVendedores() {
    return numbersOf("select ident_vend from vendedor where borrado=0 order by ident_vend");
}

std::optional<VendedorLeido> LeerVendedor(int numero) {
    Recordset row = Tienda().query(liveSeller, {numero});
    if (row.eof()) return {};
    return VendedorLeido{{numero, row["nombre"].text(), int(row["tec_vend"].whole()),
                          int(row["dpto"].whole()), row["visible"].isTrue()},
                         row["imagen"].text()};
}

// If several sellers share a key, the last row read stays, in no set order. A seller stored with
// key 0 is listed under 0.
QMap<int, QString> TeclasDeVendedores(int departamento, int salvo) {
    QMap<int, QString> keys;
    for (Recordset& row : Tienda().query(
             "select tec_vend,ident_vend,nombre from vendedor where dpto=? and ident_vend<>? and borrado=0",
             {departamento, salvo}))
        keys[int(row[0].whole())] = trimBlanks(QString(row[1].text() + u' ' + row[2].text()));
    return keys;
}

// Does nothing for a seller whose key is above zero and clashes with no visible colleague of her
// department. A counter of 0 clashes with every counter; 1 and 2 don't clash with each other.
void DarTeclaLibre(const Database& tienda, const Value& vendedor) {
    // Colleagues on different counters may have the same one, and whoever is hidden doesn't need it.
    const char* const sharesHers =
        "exists (select 1 from vendedor as otra where borrado=0 and ident_vend<>ella.ident_vend"
        " and visible<>0 and dpto=ella.dpto and tec_vend=ella.tec_vend"
        " and (ifnull(ella.secc_maqui,0)=0 or ifnull(otra.secc_maqui,0) in (0,ella.secc_maqui)))";
    // Each key in use, and 0, proposes its successor, and the lowest one not in use wins: with 1,
    // 2 and 4 taken that is 3, with none taken 1. Her own key counts as taken, so a shared one
    // isn't given to her again. `tec_vend>0` also keeps nulls out of `taken`; a single null would
    // make `not in` never true and leave her without a key.
    tienda.execute(
        u"with taken as (select tec_vend as k from vendedor where borrado=0 and tec_vend>0"
        " and dpto=(select dpto from vendedor where borrado=0 and ident_vend=?1))"
        " update vendedor as ella set tec_vend="
        "(select min(k)+1 from (select 0 as k union select k from taken) where k+1 not in taken)"
        " where borrado=0 and ident_vend=?1 and (ifnull(tec_vend,0)=0 or %1)"_qs.arg(sharesHers),
        {vendedor});
}

ResultadoVendedor GuardarVendedor(const RegVendedor& vendedor, const QString& imagen) {
    if (vendedor.ident_vend == 0) return ResultadoVendedor::GuardarSinNumero;
    return storeTogetherOr(ResultadoVendedor::Bloqueado, [&](const Database& shop) {
        Recordset found = shop.query(liveSeller, {vendedor.ident_vend});
        // The number goes into both `ident_vend` and `codi_vend`. `PorEnviar` marks the seller for
        // sending, while the other three flags are set back to `NoEnviado`.
        Columns columns{{"tienda", 0},
                        {"ident_vend", vendedor.ident_vend},
                        {"codi_vend", vendedor.ident_vend},
                        {"nombre", trimBlanks(vendedor.nombre)},
                        {"tec_vend", vendedor.tec_vend},
                        {"tran_vend", PorEnviar},
                        {"prog_vend", "-"},
                        {"tran_vendKD40", NoEnviado},
                        {"tran_asign", NoEnviado},
                        {"tran_asignKD40", NoEnviado},
                        {"imagen", trimBlanks(imagen)},
                        {"dpto", vendedor.dpto},
                        {"visible", vendedor.visible}};
        // The counter that a scale or an import has given her holds as long as she stays in the department.
        if (found.eof() || found["dpto"].whole() != vendedor.dpto)
            columns += Columns{{"codi_ident", vendedor.dpto}, {"secc_maqui", 0}};
        storeRow(found, columns);
        return ResultadoVendedor::Hecho;
    });
}

ResultadoVendedor BorrarVendedor(const RegVendedor& vendedor) {
    if (vendedor.ident_vend == 0) return ResultadoVendedor::BorrarSinNumero;
    return storeTogether([&](const Database& shop) {
        // Marks every live row of the number, so duplicates go together, and clears their send
        // flags. The count of changed rows tells whether there was such a seller.
        const int marked = shop.execute(
            "update vendedor set borrado=-1, tran_vend='', tran_asign='', tran_vendKD40='', tran_asignKD40=''"
            " where ident_vend=? and borrado=0",
            {vendedor.ident_vend});
        return marked ? ResultadoVendedor::Hecho : ResultadoVendedor::NoExiste;
    });
}

#include "database/master/vendedores.h"

#include "core/shop/tienda.h"
#include "database/master/numeros.h"
#include "platform/text/records.h"

QList<int> NumerosVendedores() {
    return numbersOf("select distinct ident_vend from vendedor where borrado=0 order by ident_vend");
}

std::optional<VendedorLeido> LeerVendedor(int numero) {
    Recordset row = Tienda().query(
        "select * from vendedor where ident_vend=? and borrado=0 order by rowid desc", {numero});
    if (row.eof()) return {};
    return VendedorLeido{{numero, row["nombre"].text(), int(row["tec_vend"].whole()),
                          int(row["dpto"].whole()), row["visible"].isTrue()},
                         row["imagen"].text()};
}

QMap<int, QString> TeclasDeVendedores(int departamento, int salvo) {
    QMap<int, QString> keys;
    for (Recordset& row : Tienda().query(
             "select tec_vend,ident_vend,nombre from vendedor where dpto=? and ident_vend<>? and borrado=0",
             {departamento, salvo}))
        keys[int(row[0].whole())] = trimBlanks(QString(row[1].text() + u' ' + row[2].text()));
    return keys;
}

ResultadoVendedor GuardarVendedor(const RegVendedor& vendedor, const QString& imagen,
                                  std::optional<int> departamento) {
    if (vendedor.ident_vend == 0) return ResultadoVendedor::GuardarSinNumero;
    return storeTogetherOr(ResultadoVendedor::Bloqueado, [&](const Database& shop) {
        const auto rowIn = [&](int department) {
            return shop.query(
                "select * from vendedor where ident_vend=? and dpto=? and borrado=0 order by rowid desc",
                {vendedor.ident_vend, department});
        };
        Recordset found = rowIn(vendedor.codi_ident);
        if (departamento && *departamento != vendedor.codi_ident) {
            if (!found.eof()) found.remove();
            found = rowIn(*departamento);
        }
        // The counter that a scale or an import has given her holds as long as she stays in the department.
        const bool stays = !found.eof() && found["dpto"].whole() == vendedor.codi_ident;
        const Value counter = stays ? found["codi_ident"].value() : vendedor.codi_ident;
        const Value section = stays ? found["secc_maqui"].value() : 0;
        storeRow(found, {{"tienda", 0},
                         {"ident_vend", vendedor.ident_vend},
                         {"codi_vend", vendedor.ident_vend},
                         {"codi_ident", counter},
                         {"nombre", trimBlanks(vendedor.nombre)},
                         {"secc_maqui", section},
                         {"tec_vend", vendedor.tec_vend},
                         {"tran_vend", PorEnviar},
                         {"prog_vend", "-"},
                         {"tran_vendKD40", NoEnviado},
                         {"tran_asign", NoEnviado},
                         {"tran_asignKD40", NoEnviado},
                         {"imagen", trimBlanks(imagen)},
                         {"dpto", vendedor.codi_ident},
                         {"visible", vendedor.visible}});
        // Of several rows the last one counts.
        shop.execute(
            "update vendedor set rowid=(select max(rowid)+1 from vendedor) where rowid=(select max(rowid)"
            " from vendedor where ident_vend=?1 and dpto=?2 and borrado=0)"
            " and rowid<(select max(rowid) from vendedor where ident_vend=?1 and borrado=0)",
            {vendedor.ident_vend, vendedor.codi_ident});
        // On the scales a number has one name, whatever its departments.
        shop.execute("update vendedor set nombre=? where ident_vend=? and borrado=0",
                     {trimBlanks(vendedor.nombre), vendedor.ident_vend});
        return ResultadoVendedor::Hecho;
    });
}

ResultadoVendedor BorrarVendedor(const RegVendedor& vendedor) {
    if (vendedor.ident_vend == 0) return ResultadoVendedor::BorrarSinNumero;
    return storeTogether([&](const Database& shop) {
        const int marked = shop.execute(
            "update vendedor set borrado=-1, tran_vend='', tran_asign='', tran_vendKD40='', tran_asignKD40=''"
            " where ident_vend=? and borrado=0",
            {vendedor.ident_vend});
        return marked ? ResultadoVendedor::Hecho : ResultadoVendedor::NoExiste;
    });
}

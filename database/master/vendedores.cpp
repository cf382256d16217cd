#include "database/master/vendedores.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"

ResultadoVendedor GuardarVendedor(const RegVendedor& vendedor, const QString& imagen) {
    if (vendedor.ident_vend == 0) return ResultadoVendedor::GuardarSinNumero;
    return storeTogetherOr(ResultadoVendedor::Bloqueado, [&](const Database& shop) {
        Recordset found = shop.query("select * from vendedor where ident_vend=? and dpto=? and borrado=0",
                                     {vendedor.ident_vend, vendedor.codi_ident});
        storeRow(found, {{"tienda", 0},
                         {"ident_vend", vendedor.ident_vend},
                         {"codi_vend", vendedor.ident_vend},
                         {"codi_ident", vendedor.codi_ident},
                         {"nombre", trimBlanks(vendedor.nombre)},
                         {"secc_maqui", 0},
                         {"tec_vend", vendedor.tec_vend},
                         {"tran_vend", PorEnviar},
                         {"prog_vend", "-"},
                         {"tran_vendKD40", ""},
                         {"tran_asign", ""},
                         {"tran_asignKD40", ""},
                         {"imagen", trimBlanks(imagen)},
                         {"dpto", vendedor.codi_ident},
                         {"visible", vendedor.visible}});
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

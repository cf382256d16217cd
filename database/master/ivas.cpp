#include "database/master/ivas.h"

#include "core/shop/tienda.h"

ResultadoIva GuardarIvas(const std::array<double, 6>& valores, const std::array<QString, 6>& nombres) {
    return storeTogetherOr(ResultadoIva::Bloqueado, [&](const Database& shop) {
        for (int tipo = 0; tipo < 6; ++tipo) {
            Recordset found = shop.query("select * from iva where tipo=?", {tipo});
            storeRow(found, {{"tipo", tipo},
                             {"valor", valores[size_t(tipo)]},
                             {"descripcion", nombres[size_t(tipo)]},
                             {"tran_iva", PorEnviar},
                             {"tran_en", ""},
                             {"tran_el", ""}});
        }
        return ResultadoIva::Hecho;
    });
}

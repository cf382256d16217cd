/*
 * Stores and reads the VAT types and gives them to articles. The place in the arrays is the number
 * in iva.tipo, both when writing and when reading.
 */
#include "database/master/ivas.h"

#include "core/shop/tienda.h"
#include "core/state/mostradorusuario.h"

ResultadoIva GuardarIvas(const ValoresIva& valores, const std::array<QString, 6>& nombres) {
    return storeTogetherOr(ResultadoIva::Bloqueado, [&](const Database& shop) {
        for (int tipo = 0; tipo < 6; ++tipo) {
            Recordset found = shop.query("select * from iva where tipo=?", {tipo});
            const auto valor = valores[size_t(tipo)];
            // A missing rate is written as an empty value, so that LeerIvas() finds null and
            // returns none instead of 0.
            storeRow(found, {{"tipo", tipo},
                             {"valor", valor ? Value(*valor) : Value()},
                             {"descripcion", nombres[size_t(tipo)]},
                             {"tran_iva", PorEnviar},
                             {"tran_en", NoEnviado},
                             {"tran_el", NoEnviado}});
        }
        return ResultadoIva::Hecho;
    });
}

TiposDeIva LeerIvas() {
    TiposDeIva tipos;
    // The range keeps the index within the six places. A type without a row keeps its default:
    // rate 0 for type 0, none for the others.
    for (Recordset& fila : Tienda().query("select * from iva where tipo between 0 and 5")) {
        const auto tipo = size_t(fila["tipo"].whole());
        if (!fila["valor"].isNull()) tipos.valores[tipo] = fila["valor"].number();
        tipos.nombres[tipo] = fila["descripcion"].text();
    }
    return tipos;
}

bool AsignarIvaAFamilia(int familia, int tipo) {
    return storeTogether([&](const Database& shop) {
        // User counter 0 reaches the articles of all counters, another number only its own.
        return shop.execute(
                   "update articulo set tipo_iva=?2, tran_plu='' where borrado=0 and codi_fam=?3 and "
                   "(?1=0 or codi_ident=?1)",
                   {MostradorUsuario(), tipo, familia}) > 0;
    });
}

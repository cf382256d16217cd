/*
 * Captures the sellers in two passes: capturarVendedores writes the person and sets the key
 * columns to 0, then capturarTeclas fills these from the scale's key table. The order matters, as
 * the first pass would wipe what the second has written. Both find the row through vendedorDe, so
 * that a key lands on the row that was just filled.
 */
#include "core/shop/tienda.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnasVendedor[] = {
    {"ident_vend", "code", Traspaso::Numero},
    {"nombre", "name", Traspaso::Nombre, 30},
    {"imagen", "icon", Traspaso::Texto},
};

// The scale's counter goes into two columns of the shop.
constexpr Traspaso columnasTecla[] = {
    {"codi_ident", "counter", Traspaso::Numero},  {"secc_maqui", "counter", Traspaso::Numero},
    {"dpto", "department", Traspaso::Numero},     {"tec_vend", "vendorkey", Traspaso::Numero},
    {"visible", "isavailable", Traspaso::Logico},
};

// One who was deleted may have been entered again.
Recordset vendedorDe(const Database& tienda, const Value& codigo) {
    return tienda.query("select * from vendedor where ident_vend=? order by borrado desc", {codigo});
}

// Numbers from 8000 on are the scale's own accounts.
void capturarVendedores(const Database& tienda) {
    const ServerRows vendedores =
        ConexionBalanza.query("select * from mbd.vendors where code<8000 order by code");
    const auto traspasos = presentes(columnasVendedor, vendedores);
    recorrer(tienda, vendedores, [&](const FilaBalanza& vendedor) {
        Recordset fila = vendedorDe(tienda, vendedor["code"]);
        editarOAnadir(fila);
        traspasar(fila, vendedor, traspasos);
        // Clears the key of an earlier capture: a seller who no longer has one on the scale is
        // left with 0 and not with the old key.
        for (const char* columna : {"codi_ident", "secc_maqui", "tec_vend", "dpto"}) poner(fila, columna, 0);
        fila["fecha"] = Value();  // no import has put her there
        fila["tran_vend"] = Enviado;
        fila.update();
    });
}

// Of several keys of a seller the last one holds.
void capturarTeclas(const Database& tienda) {
    const ServerRows teclas =
        ConexionBalanza.query("select * from mbd.vendorkeys where vendor<8000 order by vendor");
    const auto traspasos = presentes(columnasTecla, teclas);
    recorrer(tienda, teclas, [&](const FilaBalanza& tecla) {
        Recordset fila = vendedorDe(tienda, tecla["vendor"]);
        // The key of a seller without a row in the shop is passed over; this pass adds nobody.
        if (fila.eof()) return;
        fila.edit();
        traspasar(fila, tecla, traspasos);
        fila["tran_vend"] = Enviado;
        fila.update();
    });
}

}  // namespace

void CapturaVendedores() {
    ejecutarPaso("CapturaVendedores", capturarVendedores);
    if (!Estado.DetenerComunicacion) ejecutarPaso("CapturaVendedores", capturarTeclas);
}

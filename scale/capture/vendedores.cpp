#include <QHash>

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

constexpr Traspaso columnasTecla[] = {
    {"codi_ident", "counter", Traspaso::Numero},  {"secc_maqui", "counter", Traspaso::Numero},
    {"dpto", "department", Traspaso::Numero},     {"tec_vend", "vendorkey", Traspaso::Numero},
    {"visible", "isavailable", Traspaso::Logico},
};

}  // namespace

// Numbers from 8000 on are the scale's own accounts.
void CapturaVendedores() {
    ejecutarPaso("CapturaVendedores", [](const Database& tienda) {
        const ServerRows vendedores =
            ConexionBalanza.query("select * from mbd.vendors where code<8000 order by code");
        const ServerRows teclas =
            ConexionBalanza.query("select * from mbd.vendorkeys where vendor<8000 order by vendor");
        QHash<qint64, size_t> teclaDe;  // of several the last one holds
        for (size_t i = 0; i < teclas.size(); ++i) teclaDe.insert(teclas[i]["vendor"].whole(), i);

        // Seller and key in one write: a stop in between must not leave sellers without their keys.
        const auto delVendedor = presentes(columnasVendedor, vendedores);
        const auto deLaTecla = presentes(columnasTecla, teclas);
        recorrer(tienda, vendedores, [&](const FilaBalanza& vendedor) {
            Recordset fila = tienda.query("select * from vendedor where ident_vend=?", {vendedor["code"]});
            editarOAnadir(fila);
            traspasar(fila, vendedor, delVendedor);
            for (const char* columna : {"codi_ident", "secc_maqui", "tec_vend", "dpto"})
                poner(fila, columna, 0);
            const auto tecla = teclaDe.constFind(vendedor["code"].whole());
            if (tecla != teclaDe.cend()) traspasar(fila, teclas[*tecla], deLaTecla);
            fila["tran_vend"] = Enviado;
            fila.update();
        });
    });
}

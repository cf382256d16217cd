/*
 * Takes the scale's tax types into the table iva, found by their code, and logs each one before it
 * is stored. Added and changed rows alike are left marked PorEnviar.
 */
#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"
#include "scale/link/texto.h"

namespace {

constexpr Traspaso columnas[] = {
    {"tipo", "code", Traspaso::Numero},
    {"interno", "code", Traspaso::Numero},
    {"valor", "percent", Traspaso::Numero},
    {"descripcion", "name", Traspaso::Nombre},
};

}  // namespace

void CapturaIva() {
    ejecutarPaso("CapturaIva", [](const Database& tienda) {
        const ServerRows tipos = ConexionBalanza.query("select * from mbd.vats order by code");
        const auto traspasos = presentes(columnas, tipos);
        recorrer(tienda, tipos, [&](const FilaBalanza& tipo) {
            // Only a type with zero percent and exactly the name that NombreDeIva gives is
            // skipped: type 3 at 0 percent with a name of its own is still captured, and so is
            // type 0 whatever its name.
            const QString codigo = tipo["code"].text(), porcentaje = regionalText(tipo["percent"].number());
            // A send has made such a row for a type that nobody had filled in.
            if (codigo != u"0" && porcentaje == u"0" && tipo["name"].text() == NombreDeIva(codigo, "0"))
                return;
            EscribirLog("Añadir tipo IVA:" + codigo);
            EscribirLog("a=" + codigo);
            EscribirLog("b=" + (codigo == u"0" ? QString() : porcentaje));
            EscribirLog("...");
            EscribirLog("Valor(a):" + porcentaje + " , nombre:" + trimBlanks(tipo["name"].text()));
            Recordset fila = tienda.query("select * from iva where tipo=?", {tipo["code"]});
            editarOAnadir(fila);
            traspasar(fila, tipo, traspasos);
            // Has to follow traspasar, which has just put the scale's percentage into valor: if
            // the scale had 21 for type 0, the row would still end with 0.
            if (tipo["code"].whole() == 0) poner(fila, "valor", 0);  // type 0 is free of tax
            fila["tran_iva"] = PorEnviar;
            fila.update();
        });
    });
}

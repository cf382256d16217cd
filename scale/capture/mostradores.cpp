#include "database/master/mostradores.h"

#include "core/shop/tienda.h"
#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"nombre", "name", Traspaso::Nombre, 50},
    {"descripcio", "description", Traspaso::Nombre, 50},
};

// A name that somebody has given since the last send is on its way to the scale.
bool espera(Recordset& mostrador, const char* columna) {
    const RegSeccion sinNombrar = MostradorSinNombrar(mostrador["secc_maqui"].text());
    const QString texto = trimBlanks(mostrador[columna].text());
    return mostrador["tran_sec"].text() != Enviado && !texto.isEmpty() && texto != sinNombrar.nombre &&
           texto != sinNombrar.descripcio;
}

}  // namespace

void CapturaMostradores() {
    ejecutarPaso("CapturaMostradores", [](const Database& tienda) {
        const ServerRows mostradores =
            ConexionBalanza.query("select * from mbd.counters where code<>0 order by code");
        const auto traspasos = presentes(columnas, mostradores);
        // The number that a new shop gave its counter was only supposed.
        if (!mostradores.isEmpty() &&
            tienda
                .value("select 1 from articulo union select 1 from seccion where secc_maqui=?",
                       {mostradores[0]["code"]})
                .isNull()) {
            RegSeccion primero = MostradorSinNombrar(mostradores[0]["code"].text());
            GuardarMostrador(primero);
        }
        recorrer(tienda, mostradores, [&](const FilaBalanza& mostrador) {
            const Value codigo = mostrador["code"];
            // Where several share it, a send leaves the names of the last one there.
            Recordset fila = tienda.query(
                "select * from seccion where secc_maqui=? and borrado=0 order by rowid desc", {codigo});
            if (fila.eof()) {
                const Value numero = tienda.value(  // another counter may have it
                    "select coalesce(max(codi_ident)+1,?1) from seccion where exists"
                    " (select 1 from seccion where codi_ident=?1)",
                    {codigo});
                storeRow(fila, {{"codi_ident", numero},
                                {"secc_maqui", codigo},
                                {"enviardatos", "GA"},
                                {"tran_sec", Enviado}});
            }
            auto suyos = traspasos;
            std::erase_if(suyos, [&](const Traspaso& uno) { return espera(fila, uno.columna); });
            fila.edit();
            traspasar(fila, mostrador, suyos);
            if (suyos.size() == traspasos.size()) fila["tran_sec"] = Enviado;
            fila.update();
        });
    });
}

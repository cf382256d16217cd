/*
 * Copies the scale's families into fam_code in two passes: first each family's own columns, then
 * its place on the counters. The second pass only updates rows that exist, so it has to run after
 * the first, and it is skipped once the user has stopped the exchange. Both passes leave alone a
 * code for which yaEsOtra holds.
 */
#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/familiaausente.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"codi_fam", "code", Traspaso::Numero},
    {"dpt1", "dpt1", Traspaso::Logico},
    {"dpt2", "dpt2", Traspaso::Logico},
    {"dpt3", "dpt3", Traspaso::Logico},
    {"dpt4", "dpt4", Traspaso::Logico},
    {"dpt5", "dpt5", Traspaso::Logico},
    {"dpt6", "dpt6", Traspaso::Logico},
    {"dpt7", "dpt7", Traspaso::Logico},
    {"dpt8", "dpt8", Traspaso::Logico},
    {"dpt9", "dpt9", Traspaso::Logico},
    {"dpt10", "dpt10", Traspaso::Logico},
    {"visible", "isavailable", Traspaso::Logico},
    {"visible0", "availableinsale", Traspaso::Logico},
    {"visible1", "availableinpack", Traspaso::Logico},
    {"visible2", "availableinself", Traspaso::Logico},
    {"visible0", "isavailableinsale", Traspaso::Logico},  // some scales call them so
    {"visible1", "isavailableinpack", Traspaso::Logico},
    {"visible2", "isavailableinself", Traspaso::Logico},
    {"txt_fam", "name", Traspaso::Nombre, 35},
    {"etiqueta", "label", Traspaso::Texto},
    {"imagen", "icon", Traspaso::Texto},
};

// The shop has deleted the scale's family and given its code to a new one, which takes nothing of it.
bool yaEsOtra(const Database& tienda, const Value& familia) {
    // The comparison gives 0 or 1, also for a null posicion, so the count is 2 only where a code
    // has both a row marked FamiliaBorrada and one without that mark. No row gives 0 and a lone
    // deleted row gives 1: in both cases the family is captured.
    const Value clases = tienda.value("select count(distinct posicion is ?2) from fam_code where codi_fam=?1",
                                      {familia, FamiliaBorrada});
    return clases.whole() > 1;
}

void capturarFamilias(const Database& tienda) {
    const ServerRows familias = ConexionBalanza.query("select * from mbd.families order by code");
    if (familias.isEmpty()) AsegurarFamilia1(tienda);
    const auto traspasos = presentes(columnas, familias);
    recorrer(tienda, familias, [&](const FilaBalanza& familia) {
        if (yaEsOtra(tienda, familia["code"])) return;
        Recordset fila = tienda.query("select * from fam_code where codi_fam=?", {familia["code"]});
        if (editarOAnadir(fila)) {
            // The code stands in as index until capturarLugares runs, which takes an index equal
            // to the code as not given by the shop and may replace it.
            poner(fila, "index", familia["code"]);
            fila["tran_fam"] = Enviado;
        }
        for (const char* columna : {"codi_ident", "secc_maqui", "dpto"}) poner(fila, columna, 1);
        traspasar(fila, familia, traspasos);
        fila.update();
    });
}

// A family on several counters keeps its place on the last one. The one that is sent is that on the first
// counter, unless the shop has given another.
void capturarLugares(const Database& tienda) {
    const int primero = PrimerMostrador().value_or(0);
    const ServerRows lugares = ConexionBalanza.query(
        "select countercode,familycode,familyindex from mbd.counterfamilies order by"
        " countercode,familycode,familyindex");
    recorrer(tienda, lugares, [&](const FilaBalanza& lugar) {
        if (yaEsOtra(tienda, lugar["familycode"])) return;
        Recordset fila = tienda.query("select * from fam_code where codi_fam=?", {lugar["familycode"]});
        // A place whose family has no row in the shop is passed over.
        if (fila.eof()) return;
        fila.edit();
        const Value enviado = fila["index"];
        // Has to be worked out before posicion is overwritten below, since it compares with the
        // place of the last capture. A new family 7 has index 7, so dado is false: place 3 on the
        // first counter sets index and posicion to 3, and place 5 on a later counter then changes
        // posicion alone.
        const bool dado = enviado.whole() != 0 && enviado != fila["codi_fam"] && enviado != fila["posicion"];
        if (lugar["countercode"] == Value(primero) && !dado) poner(fila, "index", lugar["familyindex"]);
        poner(fila, "posicion", lugar["familyindex"]);
        fila.update();
    });
}

}  // namespace

void CapturaFamilias() {
    ejecutarPaso("CapturaFamilias", capturarFamilias);
    if (!Estado.DetenerComunicacion) ejecutarPaso("CapturaFamilias", capturarLugares);
}

#include <QDir>
#include <QSet>

#include "core/log/log.h"
#include "core/shop/familia1.h"
#include "core/state/estado.h"
#include "database/articles/filaarticulo.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"

namespace {

constexpr Traspaso columnas[] = {
    {"codigo", "code", Traspaso::Numero},
    {"tipo_iva", "vat", Traspaso::Numero},
    {"tara", "tare", Traspaso::Igual},
    {"tara_envasado", "packingtare", Traspaso::Igual},
    {"caducidad", "expiring", Traspaso::Igual},
    {"pref", "prefconsumption", Traspaso::Igual},
    {"des_plu1", "shortname", Traspaso::Nombre, 40},
    {"des_plu2", "name", Traspaso::Nombre, 40},
    {"art_cb", "ean13", Traspaso::Texto},
    {"art_cbtipo", "bcactive", Traspaso::Igual},
    {"imagen", "icon", Traspaso::Texto},
    {"imagen2", "adimg", Traspaso::Texto},
    {"ning", "discount", Traspaso::Numero},
};

constexpr Traspaso columnasDesde35[] = {
    {"posicion", "orderkey", Traspaso::Numero},
    {"nutri", "nutinfo", Traspaso::Igual},
};

// Families that articles name and the shop lacks.
class FamiliasConocidas {
  public:
    explicit FamiliasConocidas(const Database& tienda) : tienda(tienda) {
        for (Recordset& fila : tienda.query("select distinct codi_fam from fam_code"))
            conocidas.insert(fila[0].whole());
    }

    void asegurar(qint64 familia) {
        if (conocidas.contains(familia)) return;
        Recordset fila = tienda.query("select * from fam_code where codi_fam=?", {familia});
        storeRow(fila, FamiliaSinMostrador(familia, u"FAM. %1"_qs.arg(familia)));
        fila.edit();
        poner(fila, "index", familia);  // a large code may not fit there
        fila.update();
        conocidas.insert(familia);
    }

  private:
    const Database& tienda;
    QSet<qint64> conocidas;
};

}  // namespace

void CapturaArticulos() {
    QDir().mkpath(besideProgram("exportcsv"));  // the program itself puts nothing there
    ejecutarPaso("CapturaArticulos", [](const Database& tienda) {
        const int mostrador = PrimerMostrador().value_or(0);
        const ServerRows articulos =
            ConexionBalanza.query("select * from mbd.items where code<>0 order by code");
        auto traspasos = presentes(columnas, articulos);
        if (Estado.BalanzaDesde(3, 5)) {
            const auto nuevos = presentes(columnasDesde35, articulos);
            traspasos.insert(traspasos.end(), nuevos.begin(), nuevos.end());
        }
        FamiliasConocidas familias(tienda);

        recorrer(tienda, articulos, [&](const FilaBalanza& articulo) {
            const qint64 familia = qMax<qint64>(1, articulo["family"].whole());
            familias.asegurar(familia);
            Recordset fila = tienda.query("select * from articulo where codigo=?", {articulo["code"]});
            editarOAnadir(fila);
            const bool porPeso = !articulo["saleform"].isNull() && articulo["saleform"].whole() == 0;
            fila["codi_pes"] = porPeso ? "W" : "U";
            fila["plu"] = articulo["plu"].whole();
            fila["codi_fam"] = familia;
            fila[ColumnaPrecio()] = articulo["price"].number();
            fila["onkey"] = articulo["onkey"].isTrue();
            for (const char* columna : {"codi_ident", "secc_maqui"}) fila[columna] = mostrador;
            for (const char* columna : {"codi_sub", "poid", "fcb", "lmix"}) fila[columna] = 0;
            SellarCambio(fila);
            if (Estado.BalanzaDesde(3, 5)) fila["lmixlabel"] = articulo["nolabel"].whole() == 1;
            traspasar(fila, articulo, traspasos);
            fila.update();
        });
    });
}

void CapturaTextosArticulos() {
    ejecutarPaso("CapturaTextosArticulos", [](const Database& tienda) {
        const int mostrador = PrimerMostrador().value_or(0);
        const ServerRows articulos = ConexionBalanza.query(
            "select code,plu,text,text2 from mbd.items where code<>0 and (text<>'' or text2<>'') order by "
            "code");
        recorrer(tienda, articulos, [&](const FilaBalanza& articulo) {
            EscribirLog(u"QNMain:%1"_qs.arg(Estado.VersionMayor));
            Recordset fila = tienda.query("select * from text15 where codigo=?", {articulo["code"]});
            editarOAnadir(fila);
            poner(fila, "codigo", articulo["code"]);
            poner(fila, "mostrador", mostrador);
            if (!articulo["plu"].isNull()) poner(fila, "plu", articulo["plu"]);
            // A text that the scale lacks doesn't empty the shop's.
            const auto conservar = [&](const char* columna, const Value& texto) {
                if (!isBlank(texto.text())) fila[columna] = texto;
            };
            conservar("text1", articulo["text"]);
            if (Estado.BalanzaDesde(3, 5)) conservar("text2", articulo["text2"]);
            fila.update();
        });
    });
}

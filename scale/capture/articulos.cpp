#include <QDir>
#include <QSet>

#include "core/log/log.h"
#include "core/shop/familia1.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/filaarticulo.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"
#include "scale/capture/capturas.h"
#include "scale/capture/paso.h"
#include "scale/link/conexion.h"
#include "scale/send/articulobalanza.h"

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
    {"prc100g", "price100g", Traspaso::Logico},
    {"art_cb8", "ean8", Traspaso::Texto},
    {"art_cb", "ean13", Traspaso::Texto},
    {"art_cb128", "code128", Traspaso::Texto},
    {"art_cbtipo", "bcactive", Traspaso::Igual},
    {"imagen", "icon", Traspaso::Texto},
    {"imagen2", "adimg", Traspaso::Texto},
    {"label1", "xmllabel", Traspaso::Texto},
    {"label2", "xmllabel2", Traspaso::Texto},
    {"ning", "discount", Traspaso::Numero},
};

constexpr Traspaso columnasDesde35[] = {
    {"posicion", "orderkey", Traspaso::Numero},
    {"nutri", "nutinfo", Traspaso::Igual},
    {"lmixlabel", "nolabel", Traspaso::SoloUno},
};

// A scale whose version nobody knows has what its tables show.
bool esDesde35() { return Estado.VersionMayor == 0 || Estado.BalanzaDesde(3, 5); }

// Without one of these no article can be read: the scale refuses, and names it.
void leerImprescindibles() { ConexionBalanza.query("select code,price,saleform from mbd.items limit 0"); }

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

// The counter of the scale that sells it, and the shop's own number for that.
void ponerMostrador(const Database& tienda, Recordset& fila, const Value& balanza, int primero) {
    const Value seccion = balanza.whole() != 0 ? balanza : Value(primero);
    const Value propio = tienda.value(
        "select codi_ident from seccion where secc_maqui=? and borrado=0 order by codi_ident is not ?,rowid",
        {seccion, fila["codi_ident"]});
    fila["secc_maqui"] = seccion;
    if (!propio.isNull()) {
        fila["codi_ident"] = propio;
    } else if (fila["codi_ident"].whole() == 0) {
        fila["codi_ident"] = primero;
    }
}

// Whether the scale has this name or text as the shop sends it, or as an earlier version did: with another
// sign for "'", and with "&" or a blank.
bool esElMismo(const Value& enBalanza, const Value& deLaTienda) {
    const auto conBlancos = [](const Value& valor) { return trimBlanks(valor.text().replace(u'&', u' ')); };
    QString hay = conBlancos(enBalanza);
    const QString envia = conBlancos(deLaTienda);
    for (qsizetype i = 0; i < qMin(hay.size(), envia.size()); ++i)
        if (envia[i] == u'´' && (hay[i] == u'.' || hay[i] == u'\'')) hay[i] = u'´';
    return yaVale(hay, envia);
}

// The scale has both names from the shop's lines, cut and converted. The shop keeps lines that give them, and
// gets no second line that only repeats the first: it would outlive a new name.
void ponerNombres(Recordset& fila, const FilaBalanza& articulo, const Value& primera, const Value& segunda,
                  bool nombreCorto) {
    const Value corta = fila["des_plu1"], larga = fila["des_plu2"];  // as they come from the scale
    const auto dan = [&](const Value& una, const Value& otra, auto igual) {
        return igual(articulo["shortname"], nombreCortoArticulo(una)) &&
               igual(articulo["name"], nombreArticulo(una, otra, nombreCorto));
    };
    const Value ninguna = "";
    // The second line begins the label's text. It goes only if the first one gives the names to the letter.
    const bool copia = trimBlanks(segunda.text()) == larga.text() && !primera.text().contains(u'\'') &&
                       dan(primera, ninguna, yaVale);
    for (const Value& otra : {copia ? ninguna : segunda, copia ? segunda : ninguna, larga})
        for (const Value& una : {primera, corta, larga}) {
            if (!dan(una, otra, esElMismo)) continue;
            fila["des_plu1"] = una;
            fila["des_plu2"] = otra;
            return;
        }
}

}  // namespace

void ComprobarArticulos() {
    ejecutarPaso("CapturaArticulos", [](const Database&) {
        try {
            leerImprescindibles();
        } catch (const ServerError& error) {
            constexpr int sinTabla = 1146;
            if (error.number != sinTabla) throw;
            ConexionBalanza.errors.clear();  // the articles' turn tells it, and the others have theirs
        }
    });
}

void CapturaArticulos() {
    QDir().mkpath(besideProgram("exportcsv"));  // the program itself puts nothing there
    ejecutarPaso("CapturaArticulos", [](const Database& tienda) {
        leerImprescindibles();
        const bool nombreCorto = hasMarker("shname.txt");
        const int mostrador = PrimerMostrador().value_or(0);
        const ServerRows articulos =
            ConexionBalanza.query("select * from mbd.items where code<>0 order by code");
        auto traspasos = presentes(columnas, articulos);
        if (esDesde35()) {
            const auto nuevos = presentes(columnasDesde35, articulos);
            traspasos.insert(traspasos.end(), nuevos.begin(), nuevos.end());
        }
        FamiliasConocidas familias(tienda);

        recorrer(tienda, articulos, [&](const FilaBalanza& articulo) {
            const qint64 familia = qMax<qint64>(1, articulo["family"].whole());
            familias.asegurar(familia);
            Recordset fila = ArticuloVivoOBorrado(tienda, int(articulo["code"].whole()));
            if (editarOAnadir(fila)) fila["tran_plu"] = Enviado;
            const bool porPeso = !articulo["saleform"].isNull() && articulo["saleform"].whole() == 0;
            fila["codi_pes"] = porPeso ? "W" : "U";
            fila["plu"] = articulo["plu"].whole();
            const Value antes = fila["codi_fam"];
            fila["codi_fam"] = familia;
            fila[ColumnaPrecio()] = articulo["price"].number();
            fila["onkey"] = articulo["onkey"].isTrue();
            ponerMostrador(tienda, fila, articulo["counter"], mostrador);
            for (const char* columna : {"codi_sub", "poid", "fcb", "lmix"}) fila[columna] = 0;
            SellarCambio(fila);
            const Value primera = fila["des_plu1"], segunda = fila["des_plu2"];
            traspasar(fila, articulo, traspasos);
            ponerNombres(fila, articulo, primera, segunda, nombreCorto);
            fila.update();
            leaveFamilyKeys(tienda, fila, antes);
        });
    });
}

void CapturaTextosArticulos() {
    ejecutarPaso("CapturaTextosArticulos", [](const Database& tienda) {
        const int mostrador = PrimerMostrador().value_or(0);
        const ServerRows articulos =
            ConexionBalanza.query("select * from mbd.items where code<>0 order by code");
        const QString textosTienda =
            "select " + columnasTextos() +
            " from articulo a left join text15 t on 0 left join lintxt2040 l on"
            " l.codigo=a.codigo where a.codigo=? order by a.borrado<>0,a.rowid,l.rowid";
        recorrer(tienda, articulos, [&](const FilaBalanza& articulo) {
            const Value texto = articulo["text"], texto2 = esDesde35() ? articulo["text2"] : Value();
            if (isBlank(texto.text()) && isBlank(articulo["text2"].text())) return;
            EscribirLog(u"QNMain:%1"_qs.arg(Estado.VersionMayor));
            Recordset lineas = tienda.query(textosTienda, {articulo["code"]});
            // Older versions sent the lines without blanks between them.
            const auto letras = [](const Value& uno) { return uno.text().remove(u' ').remove(u'&'); };
            const bool deLineas = !isBlank(texto.text()) && !lineas.eof() &&
                                  esElMismo(letras(texto), letras(textoDeLineas(lineas["lineas"])));
            Recordset fila = tienda.query("select * from text15 where codigo=?", {articulo["code"]});
            if (fila.eof() && (deLineas || isBlank(texto.text())) && isBlank(texto2.text())) return;
            editarOAnadir(fila);
            poner(fila, "codigo", articulo["code"]);
            poner(fila, "mostrador", mostrador);
            if (!articulo["plu"].isNull()) poner(fila, "plu", articulo["plu"]);
            // A text that the scale lacks doesn't empty the shop's.
            const auto conservar = [&](const char* columna, const Value& nuevo) {
                if (!isBlank(nuevo.text()) && !yaVale(nuevo, textoLargo(fila[columna])))
                    fila[columna] = nuevo;
            };
            // Nor does the shop get one that only repeats its lines: it would outlive a change there.
            if (deLineas) {
                fila["text1"] = "";
            } else {
                conservar("text1", texto);
            }
            conservar("text2", texto2);
            fila.update();
        });
    });
}

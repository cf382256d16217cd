/*
 * Builds the scale's columns for one article from a row of the shop. Most of them come from the
 * table `columnas`, where each entry names both columns and a rule that converts the value or
 * leaves the column out. Texts, barcodes, price and key are added by code of their own. The query
 * takes its column names from the same tables, so that what componerArticulo reads through them is
 * also selected. A column that is left out keeps what the scale has, while a null is a value that
 * is sent.
 */
#include "core/log/log.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "platform/data/error.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "scale/send/articulobalanza.h"

namespace {

struct Contexto {
    const TablaBalanza& items;
    const Value codigo;
    // True for an article that the scale lacks and, in a reload, for every one. Rules that would
    // keep the scale's value have nothing to keep then.
    const bool nuevo;
};

// What a column of the scale gets for a value of the shop; nothing: it stays as it is.
using Regla = std::optional<Value> (*)(const Value& valor, const char* columna, const Contexto& contexto);

std::optional<Value> igual(const Value& valor, const char*, const Contexto&) { return valor; }
std::optional<Value> bandera(const Value& valor, const char*, const Contexto&) {
    return valor.isTrue() ? 1 : 0;
}
std::optional<Value> ceroEsNada(const Value& valor, const char*, const Contexto&) {
    // The null is sent and clears the column; it isn't the same as returning nothing.
    return valor.number() == 0 ? Value() : valor;
}
std::optional<Value> soloPuesta(const Value& valor, const char*, const Contexto&) {
    // Only ever switches on: a value that isn't set in the shop leaves the scale's own setting.
    return valor.isTrue() ? std::optional<Value>(1) : std::nullopt;
}
std::optional<Value> formaVenta(const Value& valor, const char*, const Contexto&) {
    // Anything but exactly "W" gives 1, including an empty value.
    return valor.text() == u"W" ? 0 : 1;
}
// An empty label only takes the place of a "0".
std::optional<Value> etiqueta(const Value& valor, const char* columna, const Contexto& contexto) {
    const QString nombre = trimBlanks(valor.text());
    if (!nombre.isEmpty()) return nombre;
    if (contexto.nuevo) return std::nullopt;
    return contexto.items.valor({contexto.codigo}, columna).text() == u"0" ? std::optional<Value>("")
                                                                           : std::nullopt;
}
std::optional<Value> imagen(const Value& valor, const char*, const Contexto& contexto) {
    // The folder is dropped and blanks are trimmed on both sides of that step: "fotos/pan.png "
    // becomes "pan.png".
    const QString nombre = trimBlanks(fileName(trimBlanks(valor.text())));
    if (!nombre.isEmpty()) return nombre;
    // With no picture in the shop, a new article gets null and an existing one keeps the picture
    // it has on the scale.
    return contexto.nuevo ? std::optional<Value>(Value()) : std::nullopt;
}

struct Columna {
    const char* balanza;
    const char* tienda;
    Regla regla = igual;
    // 0 means that neither the version nor the presence of the column is checked; 5 asks for 3.5
    // or later.
    int desdeVersion = 0;  // of the scale's software: 3.x
};
constexpr Columna columnas[] = {
    {"orderkey", "posicion", ceroEsNada, 5},
    {"nolabel", "lmixlabel", soloPuesta, 5},
    {"nutinfo", "nutri", igual, 5},
    {"price100g", "prc100g", bandera},
    {"saleform", "codi_pes", formaVenta},
    {"counter", "secc_maqui"},  // before the PLU: it chooses among an article's rows
    {"plu", "plu"},
    {"vat", "tipo_iva"},
    {"discount", "ning"},
    {"expiring", "caducidad", ceroEsNada},
    {"prefconsumption", "pref", ceroEsNada},
    {"tare", "tara"},
    {"packingtare", "tara_envasado"},
    {"xmllabel", "label1", etiqueta},
    {"xmllabel2", "label2", etiqueta},
    {"icon", "imagen", imagen},
    {"adimg", "imagen2", imagen},
};

// EAN codes go without their check digit.
struct CodigoBarras {
    const char* balanza;
    const char* tienda;
    QString RegArticulo::*miembro;
    // In characters, and for EAN codes the exact length too: shorter ones are filled up with zeros
    // on the left.
    int largo;
    bool esEan;
};
constexpr CodigoBarras codigosBarras[] = {
    {"ean8", "art_cb8", &RegArticulo::art_cb8, 7, true},
    {"ean13", "art_cb", &RegArticulo::art_cb, 12, true},
    {"code128", "art_cb128", &RegArticulo::art_cb128, 26, false},
};

void ponerCodigosBarras(Recordset& articulo, const Contexto& contexto, Columns& valores) {
    RegArticulo enviados;
    enviados.art_cbtipo = trimBlanks(articulo["art_cbtipo"].text());
    for (const CodigoBarras& regla : codigosBarras) {
        QString codigo = trimBlanks(articulo[regla.tienda].text());
        // The scale already has this very code, as after a take-over: it is neither filled up nor cut.
        if (codigo.isEmpty() || contexto.items.valor({contexto.codigo}, regla.balanza).text() != codigo) {
            // For ean8, "123456" becomes "0123456". For ean13, a full code of 13 digits loses its
            // last one in the cut to 12. An empty code turns into zeros only, which the test below
            // clears.
            if (regla.esEan) codigo = codigo.rightJustified(regla.largo, u'0');
            codigo.truncate(regla.largo);
            // Zeros are no code, nor are words in place of an EAN.
            const bool hay = regla.esEan ? leadingNumber(codigo) != 0 : codigo.count(u'0') < codigo.size();
            // A code128 needs one character other than "0": "000" is dropped, "0A0" stays.
            if (!hay) codigo.clear();
        }
        valores.append({regla.balanza, codigo.isEmpty() ? Value() : Value(codigo)});
        // Kept as it is sent, after filling, cutting and clearing, so that BarrasEnUso doesn't
        // choose by a code that was dropped here.
        enviados.*regla.miembro = codigo;
    }
    valores.append({"bcactive", BarrasEnUso(enviados)});
}

}  // namespace

QString consultaArticulos(const QString& condicion) {
    QString propias;
    for (const Columna& columna : columnas) propias += u"a.%1,"_qs.arg(QLatin1String(columna.tienda));
    for (const CodigoBarras& codigo : codigosBarras) propias += u"a.%1,"_qs.arg(QLatin1String(codigo.tienda));
    // The first long text and the first further lines of each article.
    return "select a.rowid as fila,t.rowid as "
           "largo,a.codigo,a.codi_fam,a.onkey,a.art_cbtipo,a.euros,a.precio," +
           propias + columnasTextos() +
           " from articulo a"
           " left join text15 t on t.rowid=(select min(rowid) from text15 where codigo=a.codigo)"
           " left join lintxt2040 l on l.rowid=(select min(rowid) from lintxt2040 where codigo=a.codigo)"
           " where " +
           condicion;
}

FilaEnvio componerArticulo(const ArticuloBalanza& envio, const TablaBalanza& items) {
    Recordset& articulo = envio.articulo;
    const Value codigo = articulo["codigo"];
    const Contexto contexto{items, codigo, envio.comoNuevo || !items.contiene({codigo})};

    Columns valores;
    // The version may be one that was read long ago.
    const auto conocida = [&](const char* columna, int desdeVersion) {
        return Estado.BalanzaDesde(3, desdeVersion) && items.tieneColumna(columna);
    };
    for (const Columna& columna : columnas) {
        if (columna.desdeVersion && !conocida(columna.balanza, columna.desdeVersion)) continue;
        // A rule that returns nothing leaves the column out of the row altogether.
        if (const auto valor = columna.regla(articulo[columna.tienda], columna.balanza, contexto))
            valores.append({columna.balanza, *valor});
    }
    const TextosArticulo textos = textosArticulo(articulo, envio.nombreCorto);
    valores += Columns{{"name", textos.nombre}, {"shortname", textos.corto}, {"text", textos.texto}};
    if (!textos.texto2.isNull() && items.tieneColumna("text2")) valores.append({"text2", textos.texto2});
    ponerCodigosBarras(articulo, contexto, valores);
    const Value precio = articulo[ColumnaPrecio()];
    // An article without a price isn't composed at all; a price of 0 is accepted.
    if (precio.isNull()) throw DatabaseError(DatabaseError::OutOfRange, "no tiene precio");
    valores.append({"price", precio.number()});
    // A waiting key overrides the article's own family: with table 3 and number 7 it goes to
    // family 3, place 7, whatever codi_fam says. Without one, `familyorder` isn't sent.
    if (envio.tecla) {
        valores +=
            Columns{{"family", envio.tecla->tabla}, {"onkey", 1}, {"familyorder", envio.tecla->numero}};
    } else {
        valores += Columns{{"family", articulo["codi_fam"]}, {"onkey", articulo["onkey"].isTrue() ? 1 : 0}};
    }
    // Set just once, at the start; later sends leave what the scale has there.
    if (contexto.nuevo) valores.append({"pricepartsrules", 0});
    EscribirLog("PLU:" + articulo["plu"].text() + "   maxplu:" + QString::number(articulo["plu"].whole()));
    // Passes on the reload flag, not `contexto.nuevo`: an article that is merely missing on the
    // scale follows the rules for new ones without being flagged as part of a reload.
    return {codigo, valores, envio.comoNuevo};
}

#include "core/shop/tienda.h"
#include "core/state/parametros.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "platform/doors/unattended.h"
#include "platform/text/records.h"
#include "scale/link/comunicacion.h"
#include "scale/send/enviar.h"
#include "unreferenced/remote/campos.h"
#include "unreferenced/remote/orden.h"

namespace {

constexpr int bandsPlace = 59, textsPlace = 92;
constexpr int articleLength = textsPlace - 1 + TextosRemotos * (AnchoTextoRemoto + 1);

const struct {
    int RegArticulo::*member;
    int place, width;
} wholeNumbers[] = {
    {&RegArticulo::codigo, 1, 6},      {&RegArticulo::plu, 7, 4},
    {&RegArticulo::codi_ident, 11, 3}, {&RegArticulo::codi_sub, 14, 4},
    {&RegArticulo::codi_fam, 18, 3},   {&RegArticulo::caducidad, 28, 3},
    {&RegArticulo::tipo_iva, 36, 1},   {&RegArticulo::grupo_conserv, 39, 2},
    {&RegArticulo::pref, 41, 3},       {&RegArticulo::etq, 44, 3},
};

void readBands(const QString& text, RegArticulo& article) {
    if (cut(text, bandsPlace, 1) != u"1") return;
    const TramoRemoto first = LeerTramoRemoto(text, bandsPlace + 1);
    TramoRemoto second = LeerTramoRemoto(text, bandsPlace + 1 + AnchoTramoRemoto);
    if (second.limite <= 0) second = {};
    article.tramo1 = first.limite;
    article.precio_tramo1 = first.precio;
    article.tramo2 = second.limite;
    article.precio_tramo2 = second.precio;
}

void readTexts(const QString& text, RegArticulo& article) {
    for (int slot = 0; slot < TextosRemotos; ++slot) {
        const QString entry = cut(text, textsPlace + slot * (AnchoTextoRemoto + 1), AnchoTextoRemoto + 1);
        article.des_plu[slot] = entry.chopped(1);
        if (slot >= TextosRemotosConLetra) continue;
        if (!entry.back().isDigit()) throw OrdenMalFormada("tipo de letra no válido");
        article.tip_let[slot] = entry.back().digitValue();
    }
}

RegArticulo readArticle(const QString& text) {
    if (text.section(u'\r', 0, 0).size() < articleLength) throw OrdenMalFormada("artículo incompleto");
    RegArticulo article;
    for (const auto& [member, place, width] : wholeNumbers)
        article.*member = LeerNumeroRemoto(text, place, width);
    article.precio = LeerPrecioRemoto(text, 21);
    article.tara = LeerNumeroRemoto(text, 31, 5);
    article.por_unidades = LeerNumeroRemoto(text, 37, 1) != 0;
    article.balenv = cut(text, 38, 1) == u"1";
    article.art_cb = cutTrimmed(text, 47, 12);
    readBands(text, article);
    readTexts(text, article);
    return article;
}

// The live article of these keys. Not by LeerArticulo(), which hides what the user at the screen may not see.
std::optional<RegArticulo> storedArticle(RegArticulo keys) {
    const Database shop = Tienda();
    if (completeKey<ResultadoPrecio>(shop, keys)) return {};
    Recordset row = ArticuloVivo(shop, keys.codigo);
    return row.eof() ? std::nullopt : std::optional(ArticuloDeFila(row));
}

bool isForeign(const std::optional<RegArticulo>& article, const Usuario& user) {
    return article && user.SeccionUsuario != 0 && article->codi_ident != user.SeccionUsuario;
}

// What doesn't arrive stays marked for the next send. The automatic cycle sends by itself, and an order may
// also come in the events of another run, whose connection a send would take away.
void sendChanges() {
    if (!Parametros.RecepcionContinua && !ComunicacionBalanza::enCurso())
        runUnattended("Orden remota", [] { EnviarDatosBalanza(true, 0, EnvioArticulos); });
}

template <class Result>
QString answer(const char* code, Result result) {
    return u"PRG12345678PA"_qs + code + digits(int(result), 2);
}

}  // namespace

// Clients expect the answer of a save under the code of the deletion.
QString GuardarArticuloRemoto(const OrdenRemota& orden) {
    const RegArticulo article = readArticle(orden.argumento);
    if (isForeign(article, orden.usuario) ||
        isForeign(storedArticle({.codigo = article.codigo}), orden.usuario))
        return RespuestaNoLogin;
    if (Parametros.RechazarPrecioCero && article.precio == 0) return answer("BA", ResultadoArticulo::Igual);
    const ResultadoArticulo result = GuardarArticulo(article);
    if (result == ResultadoArticulo::Cambiado) sendChanges();
    return answer("BA", result);
}

QString BorrarArticuloRemoto(const OrdenRemota& orden) {
    RegArticulo article{.codigo = LeerNumeroRemoto(orden.argumento, 1, 6)};
    if (isForeign(storedArticle(article), orden.usuario)) return RespuestaNoLogin;
    return answer("BA", BorrarArticulo(article));
}

QString CambiarPrecioRemoto(const OrdenRemota& orden) {
    const QString& text = orden.argumento;
    RegArticulo article{.precio = LeerPrecioRemoto(text, 9)};
    if (text.startsWith(u'0')) {
        article.codigo = LeerNumeroRemoto(text, 3, 6);
    } else {
        article.codi_ident = LeerNumeroRemoto(text, 2, 3);
        article.plu = LeerNumeroRemoto(text, 5, 4);
    }
    if (const auto stored = storedArticle(article)) {
        if (isForeign(stored, orden.usuario)) return RespuestaNoLogin;
        // The service stores the labels with the price.
        article.label1 = stored->label1;
        article.label2 = stored->label2;
    }
    const ResultadoPrecio result = CambiarPrecioArticulo(article, true, orden.usuario.Nombre);
    if (result == ResultadoPrecio::Cambiado) sendChanges();
    return answer("PP", result);
}

// Single values of articles that exist: bar code, further price, picture, labels, long texts, place.
#include "core/convert/conversiones.h"
#include "core/shop/tienda.h"
#include "database/articles/filaarticulo.h"
#include "interchange/exchange/procesador.h"
#include "platform/text/records.h"

namespace {

// Most savers here end in this call. The tran_plu mark goes back to NoEnviado in the same store as
// the new values, so a changed article also counts as one still to be sent. Without a live article
// of that code it returns false and writes nothing.
bool change(LineaEntrada& linea, int code, const Columns& columns) {
    Recordset article = ArticuloVivo(linea.tienda, code);
    if (article.eof()) return false;
    storeRow(article, columns + Columns{{"tran_plu", NoEnviado}});
    return true;
}

// The line holds the first 12 digits and the thirteenth is worked out here. The article is read
// ahead of change(), which reads it again, because columnasEan13 needs the stored row to name the
// columns.
bool saveEan(LineaEntrada& linea) {
    QString code = texto(linea.texto, {9, 12});
    code += QString::number(DigitoControlEan(code));
    const int article = numero(linea.texto, {3, 6});
    Recordset stored = ArticuloVivo(linea.tienda, article);
    return !stored.eof() && change(linea, article, columnasEan13(stored, code));
}

bool savePrice(LineaEntrada& linea) {
    static constexpr const char* columns[] = {"tar1", "tar2", "tar3", "tar4", "tar5",
                                              "tar6", "tar7", "tar8", "tar9", "tar10"};
    // Checked before it serves as an index: 03 picks columns[2], which is tar3, while 00 or 11
    // throws and stores nothing.
    const int number = numero(linea.texto, {8, 2});
    if (number < 1 || number > int(std::size(columns))) throw LineaErronea("número de tarifa");
    return change(linea, numero(linea.texto, {2, 6}), {{columns[number - 1], precio(linea.texto, {10, 7})}});
}

bool savePicture(LineaEntrada& linea) {
    return change(linea, numero(linea.texto, {2, 6}), {{"imagen", recortado(linea.texto, {8})}});
}

bool saveLabels(LineaEntrada& linea) {
    // Only the first bar separates: "A|B|C" gives label1 "A" and label2 "B|C". Without a bar
    // label2 is stored empty, so an older second label doesn't survive.
    const QString both = texto(linea.texto, {9});
    return change(
        linea, numero(linea.texto, {3, 6}),
        {{"label1", trimBlanks(both.section(u'|', 0, 0))}, {"label2", trimBlanks(both.section(u'|', 1))}});
}

bool savePlace(LineaEntrada& linea) {
    // Code 0 is turned away before the shop is searched.
    const int code = numero(linea.texto, {3, 6});
    return code != 0 && change(linea, code, {{"posicion", entero(linea.texto, {9, 6})}});
}

// One of the article's two long texts; deleted articles have them too.
bool saveLongText(LineaEntrada& linea) {
    static constexpr const char* columns[] = {"text1", "text2"};
    const int code = numero(linea.texto, {2, 6}), number = numero(linea.texto, {8, 1});
    if (number < 1 || number > int(std::size(columns))) throw LineaErronea("número de texto");
    Recordset article = ArticuloVivoOBorrado(linea.tienda, code);
    if (article.eof()) return false;
    // The shown value keeps the line's own form; a ^ becomes a line break only in the copy that is
    // stored below.
    linea.dato = recortado(linea.texto, {9});
    Recordset texts = linea.tienda.query("select * from text15 where codigo=?", {code});
    // Only the column of the given number is named in the store, so the article's other text isn't
    // part of it.
    storeRow(texts, {{"codigo", code},
                     {"plu", article["plu"]},
                     {"mostrador", article["secc_maqui"]},
                     {"tran_txt15", NoEnviado},
                     {columns[number - 1], QString(linea.dato).replace(u'^', u'\n')}});
    // The text lies in another table, so the article has to be marked as unsent separately.
    storeRow(article, {{"tran_plu", NoEnviado}});
    return true;
}

}  // namespace

// clang-format off
const Procesador ImportarGlobalDatEAN{ListasGlobalDat::Ean, SinLetra, {
    {"", "  + EAN: ", "  + EAN: ", saveEan}}};
const Procesador ImportarGlobalDatTarifas{ListasGlobalDat::Tarifas, SinLetra, {
    {"", "  + TARIFA: ", "  + Tarifa: ", savePrice}}};
const Procesador ImportarGlobalDatImagenes{ListasGlobalDat::Imagenes, SinLetra, {
    {"", "  + Imagen: ", "  + Imagen: ", savePicture}}};
const Procesador ImportarGlobalDatEtiquetas{ListasGlobalDat::Etiquetas, SinLetra, {
    {"", "  + Eiquetas: ", "  + Etiquetas: ", saveLabels}}};
const Procesador ImportarGlobalDatTexto15{ListasGlobalDat::Texto15, SinLetra, {
    {"", "  + Texto: ", "  + Texto15: ", saveLongText}}};
const Procesador ImportarGlobalDatPosiciones{ListasGlobalDat::FichasArticulo, SinLetra, {
    {"", "  + Ficha Art.: ", "  + Ficha Art.: ", savePlace}}};
// clang-format on

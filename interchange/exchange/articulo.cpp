/*
 * Translates articles to and from lines of fixed-width fields, and saves or deletes the articles
 * that imported lines bring. One table, `fields`, serves both directions: it gives the place of
 * each field in each form of the line, and std::visit picks the overload of Reader or Writer that
 * suits the member. Reading chooses the form by the length of the line, while writing uses only
 * Short and Long. The entries of ImportarGlobalDatArticulos lead to saveArticle() and
 * deleteArticle().
 */
#include "interchange/exchange/articulo.h"

#include <cmath>
#include <variant>

#include "core/convert/conversiones.h"
#include "core/shop/grupos.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/articulos.h"
#include "database/articles/filaarticulo.h"
#include "interchange/exchange/procesador.h"
#include "interchange/exchange/textos.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

// The values index `places`, so their order must match its columns.
enum Form { Short, Middle, Long, Full };

// The writers' own lines fall in place: 61 characters are Short and 92 are Long.
Form formOf(const QString& line) {
    if (line.size() <= 62) return Short;
    if (line.size() <= 88) return Middle;
    return line.size() <= 93 ? Long : Full;
}

// Empty tags for the two fields that need a conversion of their own, so that each gets its own
// overload.
struct Price {};
struct SaleForm {};
using Member =
    std::variant<int RegArticulo::*, double RegArticulo::*, QString RegArticulo::*,
                 decltype(&RegArticulo::des_plu), decltype(&RegArticulo::tip_let), Price, SaleForm>;

// Places count from 1, the first two being the "5" and the action. A member whose place or width
// differs between forms may have two rows, as `codi_sub` has: 3 wide at 15, but 4 wide in Full.
struct ArticleField {
    Member member;
    int width;
    int places[4];  // in each form; 0: it has no such field
};

// clang-format off
const ArticleField fields[] = {
    {&RegArticulo::codigo,        6,  { 3,  3,  3,   3}},
    {&RegArticulo::codi_ident,    2,  { 9,  9,  9,   9}},
    {&RegArticulo::plu,           4,  {11, 11, 11,  11}},
    {&RegArticulo::codi_sub,      3,  {15, 15, 15,   0}},
    {&RegArticulo::codi_fam,      4,  {18, 18, 18,   0}},
    {&RegArticulo::codi_sub,      4,  { 0,  0,  0,  15}},
    {&RegArticulo::codi_fam,      3,  { 0,  0,  0,  19}},
    {Price{},                     5,  {22, 22, 22,  22}},
    {SaleForm{},                  1,  {27, 27, 27,  27}},
    {&RegArticulo::caducidad,     3,  {28, 28, 28,  28}},
    {&RegArticulo::tip_let,       1,  {31, 31, 31,  31}},
    {&RegArticulo::des_plu,       25, {32, 32, 32,   0}},
    {&RegArticulo::des_plu,       80, { 0,  0,  0,  32}},
    {&RegArticulo::tara,          5,  { 0, 57, 62, 117}},
    {&RegArticulo::tipo_iva,      1,  {62, 62, 67, 122}},
    {&RegArticulo::grupo_conserv, 3,  { 0, 63, 68, 123}},
    {&RegArticulo::pref,          3,  { 0, 66, 71, 126}},
    {&RegArticulo::etq,           3,  { 0, 69, 74, 129}},
    {&RegArticulo::fcb,           2,  { 0, 72, 77, 132}},
    {&RegArticulo::art_cb,        12, { 0, 74, 79, 134}},
    {&RegArticulo::ning_fichero,  2,  { 0, 86, 91, 146}},
};
// clang-format on

constexpr int shortLine = 61, longLine = 92;

// Stores one field of the line in the article, which keeps its earlier value for a field that
// isn't visited.
struct Reader {
    RegArticulo& article;
    const QString& line;
    Campo field;

    void operator()(int RegArticulo::*member) const {
        article.*member = entero(line, field, member == &RegArticulo::codigo ? 999999 : Entero16);
    }
    void operator()(double RegArticulo::*member) const { article.*member = decimal(line, field); }
    void operator()(QString RegArticulo::*member) const { article.*member = recortado(line, field); }
    void operator()(decltype(&RegArticulo::des_plu)) const { article.des_plu[0] = texto(line, field); }
    void operator()(decltype(&RegArticulo::tip_let)) const { article.tip_let[0] = entero(line, field); }
    void operator()(Price) const {
        // A blank price for an article that has none in the shop leaves the initial value. The
        // test needs the code, so `codigo` must stay ahead of the price in `fields`.
        if (isBlank(texto(line, field)) && !TienePrecio(Tienda(), article.codigo)) return;
        article.precio = precio(line, field);
    }
    void operator()(SaleForm) const {
        const QString form = texto(line, field);
        // Whatever isn't "W" or "P" counts as sold by units, a blank or a "0" included.
        article.por_unidades = form != u'W' && form != u'P';
    }
};

struct Writer {
    const RegArticulo& article;
    QString& line;
    Campo field;

    void operator()(int RegArticulo::*member) const { ponerNumero(line, field, article.*member); }
    void operator()(double RegArticulo::*member) const { ponerNumero(line, field, article.*member); }
    void operator()(QString RegArticulo::*member) const { ponerTexto(line, field, article.*member); }
    void operator()(decltype(&RegArticulo::des_plu)) const { ponerTexto(line, field, article.des_plu[0]); }
    void operator()(decltype(&RegArticulo::tip_let)) const {}  // the article keeps its font: always 0
    // The line has no room for the mark "per 100 g", so it gives the price of a kilo.
    void operator()(Price) const {
        constexpr int hundredGrams = 10;
        // With 100 units to the currency, 1.95 per 100 g becomes 1.95 * 100 * 10 = 1950.
        ponerNumero(line, field, article.precio * UnidadesPorMoneda() * (article.prc100g ? hundredGrams : 1));
    }
    void operator()(SaleForm) const { ponerTexto(line, field, article.por_unidades ? "U" : "W"); }
};

// The line starts as all zeros, so whatever no field writes reads as 0. A field is left out when
// the form lacks it or when it would start beyond `length`.
QString lineOf(const RegArticulo& article, QChar action, Form form, int length) {
    QString line(length, u'0');
    line[0] = u'5';
    line[1] = action;
    for (const ArticleField& field : fields)
        if (const int place = field.places[form]; place != 0 && place <= length)
            std::visit(Writer{article, line, {place, field.width}}, field.member);
    return line;
}

// Pictures named after the article's code, for shops that work so.
QString pictureOf(int code) {
    // Code 123 gives "123.png" here, and this setting wins over the next, which gives "000123.jpg"
    // or "000123.png".
    if (Marcas.EnlaceCorvane) return QString::number(code) + ".png";
    if (Marcas.ModoUpper) return digits(code, 6) + (Marcas.ModoUpperJpg ? ".jpg" : ".png");
    return {};
}

bool saveArticle(LineaEntrada& linea) {
    RegArticulo article = ArticuloDeLinea(linea.texto);
    const auto beside = linea.fueraDeLinea.constFind(article.codigo);
    const bool hasMore = beside != linea.fueraDeLinea.cend();
    // What came beside the line replaces the values read from it. A price per 100 g also sets the
    // mark that goes with it; without one, the price of the line stands.
    if (hasMore) {
        article.prc100g = beside->precio100g.has_value();
        article.precio = beside->precio100g.value_or(article.precio);
        article.tipo_iva = beside->tipo_iva;
        article.tara = beside->tara;
        // Each shop has a keyboard of its own: one without this key takes it from no other. The file may have
        // just deleted the article that it brings anew.
        if (!beside->onkey) {
            // A live row sorts before deleted ones, and among equals the newest comes first. With
            // no row the value is null and the article gets its key.
            const Value own = linea.tienda.value(
                "select onkey from articulo where codigo=? order by borrado<>0,rowid desc", {article.codigo});
            article.onkey = own.isNull() || own.isTrue();
        }
    }
    const ResultadoArticulo saved = AltaArticuloMod(article);
    if (!guardado(saved) || !hasMore) return guardado(saved);
    // To the import a 0 is no VAT type.
    Recordset stored = ArticuloVivo(linea.tienda, article.codigo);
    // Compared with what was really stored, so a row that already has this type isn't marked to be
    // sent again.
    if (stored["tipo_iva"].number() != article.tipo_iva)
        storeRow(stored, {{"tipo_iva", article.tipo_iva}, {"tran_plu", PorEnviar}});
    GuardarTextosAparte(stored, *beside);
    return true;
}

bool deleteArticle(LineaEntrada& linea) {
    RegArticulo article;
    article.codigo = entero(linea.texto, {3, 6}, 999999);
    // Code 0 deletes nothing and is reported as a failure.
    return article.codigo != 0 && guardado(BorrarArticulo(article));
}

}  // namespace

RegArticulo ArticuloDeLinea(const QString& linea) {
    constexpr int noLabelField = 255, labelOfAllShops = 999, codeWithoutCheckDigit = 12;
    const Form form = formOf(linea);
    RegArticulo article;
    // Short has no field for `etq`, so it keeps this value; in the other forms the field
    // overwrites the 0.
    article.etq = form == Short ? noLabelField : 0;
    bool endsInField = false;
    for (const ArticleField& field : fields) {
        const int place = field.places[form];
        if (place == 0 || place > linea.size()) continue;
        std::visit(Reader{article, linea, {place, field.width}}, field.member);
        // True when a field covers the last character. In a Long line the last field takes 91 and
        // 92: with 92 characters a final "2" belongs to it, while with 93 it stands alone and is
        // the mark tested below.
        endsInField |= place + field.width > linea.size();
    }
    // A "2" behind the last field takes the article off its key, as the action "2" does.
    article.onkey = form == Full || (linea[1] != u'2' && (endsInField || !linea.endsWith(u'2')));
    if (form == Middle || form == Long) {
        if (Estado.NumeroTienda == TodasLasTiendas) article.etq = labelOfAllShops;
        // Twelve digits lack the check digit of an EAN-13: "123456789012" becomes "1234567890128".
        if (article.art_cb.size() == codeWithoutCheckDigit)
            article.art_cb += QString::number(DigitoControlEan(article.art_cb));
    }
    article.imagen = pictureOf(article.codigo);
    return article;
}

QString LineaDeArticulo(const RegArticulo& articulo, QChar accion) {
    RegArticulo article = articulo;
    // The table writes `ning_fichero`, so the article's `ning` has to be copied there first.
    article.ning_fichero = article.ning;
    if (article.tara != std::floor(article.tara)) article.tara = 0;  // which leaves the reader's own
    article.des_plu[0] = trimBlanks(article.des_plu[0]);
    return lineOf(article, accion, Long, longLine);
}

QString LineaCortaDeArticulo(const RegArticulo& articulo, QChar accion) {
    // At 61 characters the line stops just before `tipo_iva`, which Short has at 62, so lineOf()
    // leaves that field out.
    return lineOf(articulo, accion, Short, shortLine);
}

QString LineaDeTextoLargo(int codigo, const QString& texto, int numero) {
    // Code 123 with number 1 gives "T0001231" and then the text.
    return u'T' + digits(codigo, 6) + QString::number(numero) + texto;
}

// The first text of each entry lists its action characters: "1" deletes, "0" and "2" save. With
// "2", ArticuloDeLinea() also takes the article off its key unless the line is Full.
const Procesador ImportarGlobalDatArticulos{
    ListasGlobalDat::Articulos,
    LetraPropia,
    {{"1", "  - PLU. ", "  - PLU. ", deleteArticle}, {"02", "  + PLU. ", "  + PLU. ", saveArticle}}};

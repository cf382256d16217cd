/*
 * Records article changes in two tables of the shop: `log` for prices and `rechazos` for refused
 * articles, each with the reason. Both inserts begin with the same eleven values from one helper,
 * so their column lists must keep its order. The two functions named anotar write only when the
 * LogArticulos setting is on; the ones named Anadir, which they call, write in any case.
 */
#include "database/articles/anotaciones.h"

#include <QDateTime>
#include <cmath>

#include "core/convert/conversiones.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/articles/edicion.h"
#include "database/articles/filaarticulo.h"
#include "langqn/txt/articles.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

struct Reason {
    ResultadoArticulo result;
    TextId text;
};

// Pairs a refusal with the text that explains it. A result without an entry here has no text, and
// anotarRechazo() then stores nothing.
constexpr Reason reasons[] = {
    {ResultadoArticulo::OtroPlu, Txt::PluNoCambiable},
    {ResultadoArticulo::MostradorDesconocido, Txt::NoExisteMostrador},
    {ResultadoArticulo::CodigoBarrasCorto, Txt::CodigoBarrasIncorrecto},
    {ResultadoArticulo::SinCodigo, Txt::FaltaCodigoArticulo},
    {ResultadoArticulo::SinMostrador, Txt::FaltaNumeroMostrador},
    {ResultadoArticulo::TramosIncompletos, Txt::TramosPrecioIncompletos},
    {ResultadoArticulo::TramosLlenos, Txt::TablaTramosLlena},
    {ResultadoArticulo::PluOcupado, Txt::PluYaUtilizado},
    {ResultadoArticulo::CodigoOcupado, Txt::CodigoYaUtilizado},
};

constexpr int nameWidth = 40;

// The columns that both tables have.
Values commonValues(const RegArticulo& articulo, const Value& sale, const Value& comment) {
    // The order is that of the columns from codi_ident to comentario in both inserts; a change
    // here has to be made in both. Only the name is cut, to 40 characters.
    return {articulo.codi_ident,
            articulo.codi_sub,
            articulo.codigo,
            articulo.plu,
            articulo.precio,
            sale,
            articulo.codi_fam,
            articulo.caducidad,
            articulo.tara,
            articulo.des_plu[0].left(nameWidth),
            comment};
}

// The totals file takes this line as it stands.
QString priceLine(const RegArticulo& articulo, int section) {
    // The clock is read once, so date and time agree even at midnight. On 9 March 2026 at 14:05
    // the line begins "LOG 090326,0,1405,0,".
    const QDateTime now = QDateTime::currentDateTime();
    return "LOG " + now.toString(u"ddMMyy") + ",0," + now.toString(u"HHmm") + ",0," +
           digits(articulo.codigo, 6) + ",000," + digits(articulo.codi_ident, 3) + ',' +
           masked(articulo.precio * UnidadesPorMoneda(), QLatin1String("0000000")) + ',' +
           trimBlanks(articulo.des_plu[0]) + ',' + digits(section, 2);
}

}  // namespace

void AnadirFilaPrecio(const Database& shop, const RegArticulo& articulo, int section,
                      const QString& comment) {
    // Thirteen placeholders: the eleven shared values, then today's date and the finished line.
    shop.execute(
        "insert into log(codi_ident,codi_sub,codigo,plu,precio,tipo_ven,codi_fam,caducidad,tara,des_plu1,"
        "comentario,fecha,texto) values(?,?,?,?,?,?,?,?,?,?,?,?,?)",
        commonValues(articulo, saleForm(articulo), comment) +
            Values{QDate::currentDate(), priceLine(articulo, section)});
}

void AnadirFilaRechazo(const Database& shop, const RegArticulo& articulo, const Value& comment) {
    // `tipo_ven` is filled differently from the price log: here it is a plain truth value, true
    // for an article that is not sold by the unit.
    shop.execute(
        "insert into rechazos(codi_ident,codi_sub,codigo,plu,precio,tipo_ven,codi_fam,caducidad,tara,"
        "des_plu1,comentario) values(?,?,?,?,?,?,?,?,?,?,?)",
        commonValues(articulo, !articulo.por_unidades, comment));
}

void QuitarRechazos(const Database& shop, int codigo) {
    // Code 0 deletes nothing, so refusals stored under that code stay.
    if (codigo != 0) shop.execute("delete from rechazos where codigo=?", {codigo});
}

void anotarPrecio(const Database& shop, const RegArticulo& articulo, int section, const QString& comment) {
    if (Parametros.LogArticulos) AnadirFilaPrecio(shop, articulo, section, comment);
}

TextId MotivoRechazo(ResultadoArticulo resultado) {
    for (const Reason& reason : reasons)
        if (reason.result == resultado) return reason.text;
    // This empty id counts as false in anotarRechazo().
    return {};
}

void anotarRechazo(const Database& shop, const RegArticulo& articulo, ResultadoArticulo result) {
    const TextId reason = MotivoRechazo(result);
    // The row gets the text itself and not its id, so it stays in the language that was in use
    // when the article was refused.
    if (Parametros.LogArticulos && reason) AnadirFilaRechazo(shop, articulo, LeerTextoIdioma(reason));
}

/*
 * Defines the text records in which tickets and totals are handed over, one function for each
 * kind. Each field names the columns it reads and how they become text, so a query for a record
 * has to offer all those columns. Separators are fields of the record themselves: a comma in most
 * kinds, "#" in MAJ. Conditions such as an installed converter or a marker file are looked up when
 * a record is built, not for each row.
 */
#include "interchange/totals/registros.h"

#include "core/convert/conversiones.h"
#include "core/shop/plu.h"
#include "interchange/templates/catalogo.h"
#include "interchange/totals/conversores.h"
#include "platform/files/paths.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

using namespace campo;

namespace {

CampoRegistro dinero(const QString& columna, int ancho) {
    return entero(columna, ancho, UnidadesPorMoneda());
}
CampoRegistro gramos(const QString& columna, int ancho) { return entero(columna, ancho, 1000); }

// Columns: the scale, the ticket's state.
QString codigoBalanza(const DatosCampo& d) {
    // A local ticket counts the scale down from 99: scale 3 becomes 96.
    return cifras(esLocal(d[1]) ? 99 - d[0].number() : d[0].number(), 2);
}

// Both forms have five places. Scale 3 and ticket 45 give "03045", or "96045" for a local ticket;
// with one of the Dovrak converters the number goes alone, as "00045". The scale's column is a
// parameter because headers and lines name it differently.
CampoRegistro numeroTiquet(const QString& balanza) {
    if (HayConversorDovrak()) return entero("nume", 5);
    return {{balanza, "stpetic", "nume"},
            [](const DatosCampo& d) -> QString { return codigoBalanza(d) + cifras(d[2].number(), 3); }};
}

QString importeTiquet(const DatosCampo& d) {
    // A negative total goes out as zero.
    return cifras(qMax(0.0, d[0].number()) * UnidadesPorMoneda(), 5);
}

// Columns: cancelled, the ticket's state, units. A cancelled line of a cancelled ticket counts again.
QString claseLinea(const DatosCampo& d) {
    // The two cancellations undo each other. A cancelled line with 3 units gives "0" in a normal
    // ticket and "2" in a cancelled one. Lines without units give "0" in either.
    const bool invertida = (d[0].number() == 1) != esAnulado(d[1]);
    return !invertida && d[2].isTrue() ? "2" : "0";
}

// Columns: code, PLU.
QString pluLinea(const DatosCampo& d) {
    // Without a code the PLU is zero, even if one is stored. Otherwise the stored PLU goes first,
    // and only without it is one derived from the code.
    if (!d[0].isTrue()) return "0000";
    return cifras(d[1].isTrue() ? d[1].number() : PluDeCodigo(int(d[0].whole())), 4);
}

// Pairs of characters, each as a number.
QString fechaLinea(const DatosCampo& d) {
    // "05/03/26" gives "050326". The year is read from the right end, so "05/03/2026" gives the
    // same.
    const QString texto = d[0].text();
    return cifras(leadingNumber(cut(texto, 1, 2)), 2) + cifras(leadingNumber(cut(texto, 4, 2)), 2) +
           cifras(leadingNumber(texto.right(2)), 2);
}

QString diaDeLaFila(const DatosCampo& d) { return leftField(d[0].date().toString(u"ddMMyy"), 6); }

// An hour has its pairs in the same places: "14:35" becomes "143535", and the first four digits
// are kept.
QString horaLinea(const DatosCampo& d) { return fechaLinea(d).left(4); }

QString descripcion(const DatosCampo& d) { return leftField(trimBlanks(d[0].text()), 25); }
QString nombreVendedor(const DatosCampo& d) { return trimBlanks(d[0].text()).leftJustified(25); }

// In whole centimes, at the fixed rate of the euro: 10 euros are 6559.57 and so 6560.
double francos(const Value& euros) { return roundHalfEven(euros.number() * 6.55957 * 100); }

// The chain keeps the first seven digits of an article's bar code in the name of its sub-family.
CampoRegistro barrasMaj() {
    return {{"txt_sub", "pesetas"}, [sinPrecio = hasMarker("j0.txt")](const DatosCampo& d) -> QString {
                const double importe = francos(d[1]);
                // Seven digits and five of price make twelve: "2012345" with 10 euros gives
                // "201234506560". An amount above 99999 has no room in five digits, so zeros stand
                // for it, as they do with the marker file.
                const QString barras =
                    trimBlanks(d[0].text()).left(7) + cifras(sinPrecio || importe > 99999 ? 0 : importe, 5);
                // The check digit makes the thirteenth. A sub-family with fewer than seven
                // characters doesn't reach twelve here and leaves the field blank.
                if (barras.size() == 12) return barras + QString::number(DigitoControlEan(barras));
                return barras.size() == 13 ? barras : QString(13, u' ');
            }};
}

}  // namespace

Registro RegistroLOG() {
    return {CampoRegistro({"texto"}, [](const DatosCampo& d) { return trimBlanks(d[0].text()); })};
}

// clang-format off
Registro RegistroCTQ() {
    // The last five fields have no commas and form one code of twelve digits: section 1, scale 3,
    // ticket 45 and 12.50, at 100 units to the currency, give "210304501250". The scale stands in
    // it even when numeroTiquet leaves it out.
    return {"CTQ ",
            fecha("fecha"), ",",
            hora("hora"), ",",
            entero("balanza", 2), ",",
            numeroTiquet("balanza"), ",",
            entero("vended", 4), ",",
            "2",
            entero("seccion", 1),
            {{"balanza", "stpetic"}, codigoBalanza},
            entero("nume", 3),
            {{"importe"}, importeTiquet}};
}

Registro RegistroLTQ() {
    // Apart from the line's own columns, this needs the ticket's "stpetic", so the query has to
    // join the header.
    return {"LTQ ",
            {{"date"}, fechaLinea}, ",",
            {{"hour"}, horaLinea}, ",",
            entero("numbal", 2), ",",
            numeroTiquet("numbal"), ",",
            entero("vendor", 4), ",",
            {{"lincan", "stpetic", "units"}, claseLinea}, ",",
            {{"code", "plu"}, pluLinea}, ",",
            entero("code", 6), ",",
            gramos("weight", 9), ",",
            entero("units", 9), ",",
            dinero("amount", 9)};
}

Registro RegistroSEC() {
    return {"SEC ",
            entero("codi_ident", 3), ",",
            entero("codi_sub", 3), ",",
            entero("codi_fam", 4), ",",
            entero("tiquets", 9), ",",
            entero("operacion", 9), ",",
            gramos("peso", 9), ",",
            dinero("pesetas", 9), ",",
            entero("secc_maqui", 2)};
}

Registro RegistroART() {
    return {"ART ",
            {{"fecha"}, diaDeLaFila}, ",",
            entero("plu", 6), ",",
            {{"des_plu1"}, descripcion}, ",",
            entero("codi_ident", 3), ",",
            entero("codi_sub", 4), ",",
            entero("codi_fam", 3), ",",
            entero("codigo", 6), ",",
            dinero("precio", 7), ",",
            entero("unidades", 9), ",",
            gramos("peso", 9), ",",
            dinero("pesetas", 9), ",",
            entero("tara", 7), ",",
            entero("caducidad", 7), ",",
            entero("secc_maqui", 2)};
}

Registro RegistroVND() {
    // The fixed field of nine zeros brings its own comma.
    return {"VND ",
            entero("ident_vend", 4), ",",
            {{"nombre"}, nombreVendedor}, ",",
            dinero("supertot", 9), ",",
            dinero("totcance", 9), ",",
            dinero(ImporteVendedor, 9), ",",
            entero("tiquets", 9), ",",
            entero("operacion", 9), ",",
            gramos("peso", 9), ",",
            entero("cancela", 9), ",",
            "000000000,",
            entero("codi_ident", 2)};
}

Registro RegistroMAJ() {
    // The amount goes out twice, in centimes of a franc and then in hundredths by a fixed 100
    // instead of UnidadesPorMoneda(): 10 gives "0000006560" and "000001000".
    return {entero("codi_ident", 5), "#",
            entero("plu", 6), "#",
            barrasMaj(), "#",
            {{"pesetas"}, [](const DatosCampo& d) { return cifras(francos(d[0]), 10); }}, "#",
            entero("pesetas", 9, 100), "#",
            gramos("peso", 8), "#",
            entero("unidades", 5)};
}
// clang-format on

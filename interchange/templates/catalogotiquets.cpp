/*
 * Holds the elements for ticket headers and ticket lines: each row of the two tables ties a code
 * and a caption to SQL columns and to the function that turns them into text. The functions read
 * the columns by position, so the order within a row must fit its function. `c.linea` brings what
 * the run has settled, such as the decimal form or the system, and what belongs to the current
 * line. Each table is built on the first call and shared from then on.
 */
#include "core/texts/textos.h"
#include "interchange/templates/catalogo.h"
#include "interchange/templates/valores.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

using namespace forma;

namespace {

constexpr int tiquetAnulado = 64;

// Compares as text, so the state must read exactly as the number does; estadoTiquet compares
// numerically.
bool anulado(const Value& estado) { return estado.text() == QString::number(tiquetAnulado); }

QString numeroDeTiquet(const Casilla& c) {
    if (c.linea.sistema.isEmpty()) return Numero(c);
    // The system's code is counted as one character: a field of 6 leaves 5 for the number.
    return c.linea.sistema + FormatearValorCampo(c.valor(), c.ancho - 1, true);
}

// Two numbers of two digits, from both ends of the element's extra text: "0512" gives 5 and 12,
// and so does "05-12". The second means a length for trozoDeBarras, but a last position for
// trozoDeCabecera.
struct Posiciones {
    int primera, segunda;
    explicit Posiciones(QStringView extra)
        : primera(leadingWhole(extra.left(2))), segunda(leadingWhole(extra.right(2))) {}
};

// Positions count from 1. A start or a length below 1 gives an empty text, which still goes
// through comoTexto like the others.
QString trozo(const Casilla& c, const QString& texto, int desde, int largo) {
    return c.comoTexto(desde < 1 || largo < 1 ? QString() : cut(texto, desde, largo));
}

// --- Headers ---

// Columns: the amount, the ticket's state. The decimal form takes no more room than it needs.
QString importeTiquet(const Casilla& c) {
    if (!c.linea.decimal) return Dinero(c);
    // A ticket without an amount and a cancelled one look alike here; the cancelled amount comes
    // out through estadoTiquet.
    return c.valor(0).isTrue() && !anulado(c.valor(1)) ? regionalText(c.valor(0).number()) : "0,00";
}

// Columns: the state, the amount. In the decimal form a cancelled ticket has its amount here.
QString estadoTiquet(const Casilla& c) {
    if (!c.linea.decimal) return Numero(c);
    // One element gives two fields here, parted by a semicolon. The state is the first column, the
    // reverse of importeTiquet, because Numero takes the first value.
    return Numero(c) + u';' +
           (c.valor(0).number() == tiquetAnulado ? regionalText(c.valor(1).number()) : "0,00");
}

QString trozoDeBarras(const Casilla& c) {
    // Start and length: "0305" takes five characters from the third, so "8412345678905" gives
    // "12345".
    const auto [desde, largo] = Posiciones(c.extra);
    return trozo(c, c.valor().text(), desde, largo);
}

// --- Lines ---

QString codigoArticulo(const Casilla& c) {
    // A line flagged `repetida` gets the numeric form even when the run wants codes as text.
    if (c.linea.codigoComoTexto && !c.linea.repetida) return FormatearValorDerecha(c.valor(), c.ancho, false);
    return Numero(c);
}

// Columns: the amount, whether the line is cancelled, the ticket's state.
QString importeLinea(const Casilla& c) {
    // In the decimal form a cancelled line, or a line of a cancelled ticket, shows zero with two
    // decimals. In the other form it keeps its amount.
    const bool sinValor = c.linea.decimal && (c.valor(1).text() == u"1" || anulado(c.valor(2)));
    return sinValor ? c.conComa(0, 2) : Dinero(c);
}

QString unidades(const Casilla& c) { return c.conSentido(c.valor().number()); }

// Columns: weight, units.
QString cantidad(const Casilla& c) {
    // Units win when both are there: 0.5 of weight with 3 units gives 3. Weight has to be the
    // first column, since Peso takes that one.
    return c.valor(1).isTrue() ? c.conSentido(c.valor(1).number()) : Peso(c);
}

QString formaDeVenta(const Casilla& c) {
    // "0" stands for weight without units. With units, or with neither of the two, it is "1".
    return c.comoTexto(c.valor(0).isTrue() && !c.valor(1).isTrue() ? "0" : "1");
}

// Without a header's line: the way of payment.
QString trozoDeCabecera(const Casilla& c) {
    const QString& cabecera = c.linea.cabecera;
    if (cabecera.isEmpty()) return Numero(c);
    const auto [desde, hasta] = Posiciones(c.extra);
    // First and last position, both included: "0306" takes 6 + 1 - 3 = 4 characters. When the last
    // lies beyond the header's text the length becomes 0 and the result is empty, not a shorter
    // piece. Positions in the wrong order, as in "0603", give -2 and are empty too.
    return trozo(c, cabecera, desde, hasta <= cabecera.size() ? hasta + 1 - desde : 0);
}

// Whatever the currency and the form: its readers expect it so.
QString centimos(const Casilla& c) { return c.comoDinero(c.valor().number() * 100); }

QString cliente(const Casilla& c) {
    // Read by the regional settings; what isn't a number goes out as it is.
    const std::optional<double> numero = regionalNumber(c.valor().text());
    if (!numero) return Texto(c);
    // The mask has as many zeros as the field is wide: client 42 in a field of 6 gives "000042". A
    // field wider than the literal gets no further zeros.
    return c.comoTexto(masked(*numero, QLatin1String("000000000000000").left(c.ancho)));
}

// One blank puts the names of 10 to 13 and 20 to 34 in the same column as those of the one-digit
// codes: 2 + 1 = 1 + 2. The names of 14 to 19 and from 35 on start one place later. The editor
// stores these labels, so a change here changes what it stores.
int blancosDeCabeceras(int codigo) {
    return (codigo >= 10 && codigo <= 13) || (codigo >= 20 && codigo <= 34) ? 1 : 2;
}

}  // namespace

// clang-format off

const Catalogo& CatalogoCabeceras() {
    // Codes must stay unique, because Catalogo::buscar returns the first match. The gross amount,
    // the bases and the taxes share importeTiquet with the amount; that is why they bring
    // `stpetic` as their second column, without which a cancelled ticket couldn't show as zero.
    // Elements 7 and 9 read the same two columns in opposite order.
    static const Catalogo catalogo{"cabecera", "d_fecha", "fecha", blancosDeCabeceras, {
        {0,  Txt::TextoLibre,            {},                           Libre},
        {1,  Txt::NumeroTiquet,          {"nume"},                     numeroDeTiquet},
        {2,  Txt::RotuloSeccion,         {"seccion"},                  Numero},
        {3,  Txt::ColumnaBalanza,        {"balanza"},                  Numero},
        {4,  Txt::Vendedor,              {"vended"},                   Numero},
        {5,  Txt::NumeroLineas,          {"numlin"},                   Numero},
        {6,  Txt::CampoLineasCanceladas, {"lincan"},                   Numero},
        {7,  Txt::Importe,               {"importe", "stpetic"},       importeTiquet},
        {8,  Txt::Hora,                  {"hora"},                     Hora},
        {9,  Txt::Estado,                {"stpetic", "importe"},       estadoTiquet},
        {10, Txt::Cliente,               {"codcli"},                   Numero},
        {11, Txt::Fecha,                 {"fecha"},                    Fecha},
        {12, Txt::TipoTiquet,            {"typtic"},                   Numero},
        {13, "EAN13",                    {"codbar"},                   trozoDeBarras, 13},
        {14, Txt::Signo,                 {"importe"},                  Signo},
        {15, Txt::RotuloTienda,          {},                           Tienda},
        {16, "P.M.",                     {"tipopago"},                 Numero},
        {17, "B." + Txt::Importe,        {"importe_bruto", "stpetic"}, importeTiquet},
        {18, Txt::Lote,                  {"numlote"},                  Texto},
        {19, "F.Simplificada",           {"factura"},                  Texto},
        {20, "%Imp.0",                   {"por0"},                     Porcentaje},
        {21, "%Imp.1",                   {"por1"},                     Porcentaje},
        {22, "%Imp.2",                   {"por2"},                     Porcentaje},
        {23, "%Imp.3",                   {"por3"},                     Porcentaje},
        {24, "%Imp.4",                   {"por4"},                     Porcentaje},
        {25, "Base.0",                   {"base0", "stpetic"},         importeTiquet},
        {26, "Base.1",                   {"base1", "stpetic"},         importeTiquet},
        {27, "Base.2",                   {"base2", "stpetic"},         importeTiquet},
        {28, "Base.3",                   {"base3", "stpetic"},         importeTiquet},
        {29, "Base.4",                   {"base4", "stpetic"},         importeTiquet},
        {30, "Imp.0",                    {"imp0", "stpetic"},          importeTiquet},
        {31, "Imp.1",                    {"imp1", "stpetic"},          importeTiquet},
        {32, "Imp.2",                    {"imp2", "stpetic"},          importeTiquet},
        {33, "Imp.3",                    {"imp3", "stpetic"},          importeTiquet},
        {34, "Imp.4",                    {"imp4", "stpetic"},          importeTiquet},
        {35, " Disc.",                   {"descuento"},                Porcentaje},
        {36, "T.Uni.",                   {"totalunits"},               Numero},
        {37, "T.Wei.",                   {"totalweight"},              Peso},
    }};
    return catalogo;
}

const Catalogo& CatalogoLineas() {
    // Here the state, element 14, is a plain number in both forms, with no amount behind it as in
    // the headers. The amount needs its three columns in this order: amount, line cancelled,
    // ticket's state. Element 16 reads the header's text when there is one, and its column just
    // serves the case without it. The gross amount goes through centimos and so ignores
    // cancellations, unlike the headers' gross amount.
    static const Catalogo catalogo{"tickets", "d_fecha", "date", [](int) { return 2; }, {
        {0,  Txt::TextoLibre,                     {},                              Libre},
        {1,  Txt::Fecha,                          {"date"},                        Fecha},
        {2,  Txt::Hora,                           {"hour"},                        Hora},
        {3,  Txt::Vendedor,                       {"vendor"},                      Numero},
        {4,  Txt::NumeroTiquet,                   {"nume"},                        numeroDeTiquet},
        {5,  Txt::NumeroLinea,                    {"numlin"},                      Numero},
        {6,  Txt::SeccionMaquina,                 {"secc"},                        Numero},
        {7,  Txt::Codigo,                         {"code"},                        codigoArticulo},
        {8,  Txt::Precio,                         {"price"},                       Dinero},
        {9,  Txt::Importe,                        {"amount", "lincan", "stpetic"}, importeLinea},
        {10, Txt::Peso,                           {"weight"},                      Peso},
        {11, Txt::Unidades,                       {"units"},                       unidades},
        {12, Txt::Peso + "/" + Txt::Unidades,     {"weight", "units"},             cantidad},
        {13, Txt::TipoTiquet,                     {"typtic"},                      Numero},
        {14, Txt::Estado,                         {"stpetic"},                     Numero},
        {15, Txt::Signo,                          {"amount"},                      Signo},
        {16, Txt::DatoCabecera,                   {"tipopago"},                    trozoDeCabecera, 1},
        {17, Txt::DescripcionArticulo,            {"item"},                        Texto},
        {18, Txt::Pesado + " / " + Txt::NoPesado, {"weight", "units"},             formaDeVenta},
        {19, Txt::CampoLineasCanceladas,          {"lincan"},                      Texto},
        {20, "PLU",                               {"plu"},                         Numero},
        {21, Txt::Balanzas,                       {"numbal"},                      Numero},
        {22, Txt::RotuloTienda,                   {},                              Tienda},
        {23, "DPT.",                              {"dpt"},                         Numero},
        {24, "B." + Txt::Importe,                 {"importe_bruto"},               centimos},
        {25, Txt::Lote,                           {"numlote"},                     Texto},
        {26, Txt::Cliente,                        {"clientet"},                    cliente},
        {27, "%Imp.",                             {"porcentaje"},                  Porcentaje},
        {28, "Factura",                           {"factura"},                     Texto},
        {29, "% Disc.",                           {"descuento"},                   Porcentaje},
        {30, "VAT t.",                            {"iva"},                         Texto},
    }};
    return catalogo;
}

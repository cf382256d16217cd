/*
 * Holds the elements for the totals by article, section, seller and hour. The tables work like
 * those of the tickets: a row names its SQL columns, and its function reads them by position.
 * These rows have a day in `fecha`, written through Dia, and no second column with the date as
 * text, hence the empty third field. The few functions above serve the article table, which has
 * elements that need two columns or a value reduced to 0 or 1.
 */
#include "core/texts/textos.h"
#include "interchange/templates/catalogo.h"

using namespace forma;

namespace {

// Columns: units, weight.
QString cantidad(const Casilla& c) {
    // Units win; without them the weight goes out times 1000, so 1.25 becomes 1250. The columns
    // stand the other way round than for the ticket lines' function of the same name, so their
    // table rows can't be exchanged.
    return c.comoNumero(c.valor(0).isTrue() ? c.valor(0).number() : c.valor(1).number() * 1000);
}

QString formaDeVenta(const Casilla& c) {
    // Three answers, where the ticket lines have two: "2" with units, even if there is weight too,
    // "1" with weight alone and "0" with neither. For 3 units and 0.5 of weight it is "2".
    return c.comoTexto(c.valor(0).isTrue() ? "2" : c.valor(1).isTrue() ? "1" : "0");
}

// Reduces the column to a flag: whatever isTrue accepts becomes 1.
QString ceroOUno(const Casilla& c) { return c.comoNumero(c.valor().isTrue() ? 1 : 0); }

}  // namespace

// clang-format off

const Catalogo& CatalogoArticulos() {
    // Code 10 still gets three blanks, so its name starts one place after that of code 9 (2 + 3
    // against 1 + 3), while those from 11 on line up with the one-digit codes again. Elements 12
    // and 20 list units before weight, as their functions read them.
    static const Catalogo catalogo{"gtarti", "fecha", {}, [](int codigo) { return codigo <= 10 ? 3 : 2; }, {
        {0,  Txt::TextoLibre,                     {},                   Libre},
        {1,  Txt::Fecha,                          {"fecha"},            Dia},
        {2,  Txt::Plu,                            {"plu"},              Numero},
        {3,  Txt::Descriptivo,                    {"des_plu1"},         Texto},
        {4,  Txt::RotuloMostrador,                {"codi_ident"},       Numero},
        {5,  Txt::Subsecciones,                   {"codi_sub"},         Numero},
        {6,  Txt::Familia,                        {"codi_fam"},         Numero},
        {7,  Txt::Codigo,                         {"codigo"},           Numero},
        {8,  Txt::Precio,                         {"precio"},           Dinero},
        {9,  Txt::Importe,                        {"pesetas"},          Dinero},
        {10, Txt::Unidades,                       {"unidades"},         Numero},
        {11, Txt::Peso,                           {"peso"},             Peso},
        {12, Txt::Peso + "/" + Txt::Unidades,     {"unidades", "peso"}, cantidad},
        {13, Txt::Tara,                           {"tara"},             Numero},
        {14, Txt::Caducidad,                      {"caducidad"},        Numero},
        {15, Txt::OperacionesAbreviado,           {"operacion"},        Numero},
        {16, Txt::RotuloIva,                      {"tipo_iva"},         Numero},
        {17, Txt::Modificado,                     {"modificado"},       ceroOUno},
        {18, Txt::SeccionMaquina,                 {"secc_maqui"},       Numero},
        {19, Txt::Signo,                          {"pesetas"},          Signo},
        {20, Txt::Pesado + " / " + Txt::NoPesado, {"unidades", "peso"}, formaDeVenta},
        {21, Txt::RotuloTienda,                   {},                   Tienda},
    }};
    return catalogo;
}

const Catalogo& CatalogoSecciones() {
    // Code 10 alone gets one blank and lines up with the one-digit codes; 11 and 12 start one
    // place later.
    static const Catalogo catalogo{"gtsecs", "fecha", {}, [](int codigo) { return codigo == 10 ? 1 : 2; }, {
        {0,  Txt::TextoLibre,           {},             Libre},
        {1,  Txt::Fecha,                {"fecha"},      Dia},
        {2,  Txt::RotuloMostrador,      {"codi_ident"}, Numero},
        {3,  Txt::Subsecciones,         {"codi_sub"},   Numero},
        {4,  Txt::Familia,              {"codi_fam"},   Numero},
        {5,  Txt::Tiquets,              {"tiquets"},    Numero},
        {6,  Txt::OperacionesAbreviado, {"operacion"},  Numero},
        {7,  Txt::Peso,                 {"peso"},       Numero},  // whole kilograms: its readers expect them
        {8,  Txt::Unidades,             {"unidades"},   Numero},
        {9,  Txt::Importe,              {"pesetas"},    Dinero},
        {10, Txt::SeccionMaquina,       {"secc_maqui"}, Numero},
        {11, Txt::Signo,                {"pesetas"},    Signo},
        {12, Txt::RotuloTienda,         {},             Tienda},
    }};
    return catalogo;
}

const Catalogo& CatalogoVendedores() {
    // Amount and sign, elements 7 and 14, take the same SQL expression, so they can't disagree.
    // With `total` 0 and `pesetas` 35, nullif makes the 0 null and coalesce gives 35; with `total`
    // 20 it gives 20. As for the labels, codes 14 and 15 have two blanks again and start one place
    // after the rest.
    static const Catalogo catalogo{"gtvend", "fecha", {},
                                   [](int codigo) { return codigo >= 10 && codigo <= 13 ? 1 : 2; }, {
        {0,  Txt::TextoLibre,           {},                Libre},
        {1,  Txt::Fecha,                {"fecha"},         Dia},
        {2,  Txt::RotuloMostrador,      {"codi_ident"},    Numero},
        {3,  Txt::Vendedor,             {"ident_vend"},    Numero},
        {4,  Txt::Nombre,               {"nombre"},        Texto},
        {5,  Txt::Supertotal,           {"supertot"},      Dinero},
        {6,  Txt::ImporteCancelado,     {"totcance"},      Dinero},
        {7,  Txt::Importe,              {ImporteVendedor}, Dinero},
        {8,  Txt::Tiquets,              {"tiquets"},       Numero},
        {9,  Txt::OperacionesAbreviado, {"operacion"},     Numero},
        {10, Txt::Peso,                 {"peso"},          Peso},
        {11, Txt::Unidades,             {"unidad"},        Numero},
        {12, Txt::NumeroCancelaciones,  {"cancela"},       Numero},
        {13, Txt::SeccionMaquina,       {"secc_maqui"},    Numero},
        {14, Txt::Signo,                {ImporteVendedor}, Signo},
        {15, Txt::RotuloTienda,         {},                Tienda},
    }};
    return catalogo;
}

const Catalogo& CatalogoHorario() {
    // The names all start in the same column: one digit and three blanks, or two digits and two.
    // The captions are fixed texts, not entries of Txt as in the other catalogues. The hour goes
    // through HoraDelDia, whereas the tickets use Hora, so the two functions aren't to be swapped
    // when copying a row.
    static const Catalogo catalogo{"gthora", "fecha", {}, [](int codigo) { return codigo < 10 ? 3 : 2; }, {
        {0,  "Texto Libre",  {},                  Libre},
        {1,  "Fecha",        {"fecha"},           Dia},
        {2,  "Hora",         {"hora"},            HoraDelDia},
        {3,  "NºTiques",     {"tiquet"},          Numero},
        {4,  "Operaciones",  {"operaciones"},     Numero},
        {5,  "Oper. Cancel", {"operaciones_can"}, Numero},
        {6,  "Oper. Negati", {"operaciones_neg"}, Numero},
        {7,  "Importe",      {"importe"},         Dinero},
        {8,  "Impor.Cancel", {"importe_can"},     Dinero},
        {9,  "Impor.Negati", {"importe_neg"},     Dinero},
        {10, "Peso",         {"peso"},            Peso},
        {11, "Peso Cancel",  {"peso_can"},        Peso},
        {12, "Peso Negati",  {"peso_neg"},        Peso},
        {13, "Unidades",     {"unidades"},        Numero},
        {14, "Unid.Cancel",  {"unidades_can"},    Numero},
        {15, "Unid.Negati",  {"unidades_neg"},    Numero},
    }};
    return catalogo;
}

#include "ui/masterdata/articles/boxes.h"

#include <QRegularExpression>

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "platform/text/numbers.h"

namespace {

constexpr int shortNumber = 32767;

bool lcdScales() { return Parametros.UsarLQ7 && Parametros.TipoLQ7 == 3; }

EntryRules euroRules() { return EntryRules::decimal(8, 2, 7); }
EntryRules priceRules() {
    return Parametros.MonedaEuro ? euroRules() : EntryRules::decimal(10, Parametros.DecimalesMoneda, 9);
}

Caption priceCaption() {
    return Parametros.MonedaEuro ? Caption(Txt::PrecioEuros)
                                 : Txt::Precio + "(" + Parametros.SimboloMoneda + ")";
}

// The Orbel scales have no type 0.
EntryRules vatRules() {
    const QChar lowest = Parametros.UsarOrbelBX && !lcdScales() ? u'1' : u'0';
    return {.limit = 1, .refuse = [=](QChar key, const QString&) { return key < lowest || key > u'5'; }};
}

// The letters stand for what a scale puts into the code: weight, price and so on.
EntryRules barCodeRules(int length) {
    return {.limit = length,
            .refuse = [](QChar key,
                         const QString&) { return !u"0123456789SWZITPCVALFMXDNYQJUK"_qs.contains(key); },
            .turn = [](QChar key) { return key.toUpper(); }};
}

// Some scales lack small letters.
EntryRules descriptionRules(int length) {
    return {.limit = length, .turn = [](QChar key) {
                return Parametros.UsarOrbelBX || (key == u'ñ' && lcdScales()) ? key.toUpper() : key;
            }};
}

}  // namespace

const char* priceBoxName() { return Parametros.MonedaEuro ? "TxtEuros" : "TxtPrecio"; }

EntryRules bandPriceRules() {
    return Parametros.MonedaEuro ? euroRules() : EntryRules::decimal(8, Parametros.DecimalesMoneda, 7);
}

std::vector<ArticleBox> articleBoxes(RegArticulo& a) {
    const auto digits = EntryRules::digits;
    const Name price = priceBoxName(),
               priceLabel = Parametros.MonedaEuro ? Name("LblEuros") : Name("Label2", 5);
    const EntryRules discount = EntryRules::decimal(5, Parametros.DecimalesMoneda);
    // clang-format off
    return {
        {price,            priceLabel,    priceCaption(),           &a.precio,     0,           priceRules(), "TxtCaducidad"},
        {"TxtCaducidad",   {"Label2", 6}, Txt::Caducidad,           &a.caducidad,  shortNumber, digits(3), "TxtTara"},
        {"TxtTara",        {"Label2", 7}, Txt::Tara + "(kg)",       &a.tara,       0,           EntryRules::decimal(5, 4), "TxtIVA"},
        {"TxtIVA",         "Label11",     Txt::RotuloIva,           &a.tipo_iva,   shortNumber, vatRules(), "CmbPesado"},
        {{"Text8", 0},     {"Label6", 1}, Txt::Texto,               &a.des_plu[0], 40,          descriptionRules(25), {"Text8", 21}},
        {{"Text8", 21},    {"Label6", 2}, Txt::Texto + " 2",        &a.des_plu[1], 40,          descriptionRules(40), "CmdAceptar"},
        {"TxtPreferente",  "Lbl3",        Txt::ConsumoPreferente,   &a.pref,       shortNumber, digits(3)},
        {"TxtPresel",      "Label13",     Txt::PorcentajeDescuento, &a.ning,       0,           discount, price},
        {"TxtOrden",       "Label27",     "Posi.:",                 &a.posicion,   shortNumber, digits(4)},
        {"TxtNutri",       "Label28",     "Nutri.:",                &a.nutri,      shortNumber, digits(4)},
        {{"TxtEAN13", 0},  "Label9",      "EAN13",                  &a.art_cb,     13,          barCodeRules(12)},
        {{"TxtEAN13", 1},  "Label23",     "EAN   8:",               &a.art_cb8,    8,           barCodeRules(7)},
        {{"TxtEAN13", 2},  "Label24",     "C.   128 :",             &a.art_cb128,  28,          barCodeRules(27)},
        {"TxtEtiqueta",    "Label3",      Txt::TipoEtiqueta,        &a.label1,     60,          digits(2)},
        {"Text2",          "Label16",     "EAN 14:",                &a.art_cb14,   14,          {.limit = 14}},
        {"TextPoid",       "LabelPoid",   Txt::Peso,                &a.poid,       INT_MAX,     digits(5)},
        {"TxtMerma",       "Label12",     Txt::PorcentajeMerma,     &a.fcb,        shortNumber, digits(2)},
    };
    // clang-format on
}

bool fitsField(const ArticleBox& box, const QString& text) {
    static const QRegularExpression whole("^[0-9]*$"), decimal("^[0-9]*[.,]?[0-9]*$");
    if (std::holds_alternative<QString*>(box.member)) return text.size() <= box.most;
    if (std::holds_alternative<double*>(box.member)) return decimal.match(text).hasMatch();
    return whole.match(text).hasMatch() && leadingNumber(text) <= box.most;
}

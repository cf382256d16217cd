#include "ui/masterdata/articles/boxes.h"

#include "core/convert/conversiones.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/schema/largos.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"

namespace {

bool lcdScales() { return Parametros.UsarLQ7 && Parametros.TipoLQ7 == LQ7Lcd; }

ArticleBox priceBox(bool euros, double* price) {
    if (euros) return {"TxtEuros", "LblEuros", Txt::PrecioEuros, price, euroRules(), "TxtCaducidad"};
    const EntryRules rules = EntryRules::decimal(10, Parametros.DecimalesMoneda, 9);
    const Caption caption = Txt::Precio + "(" + Parametros.SimboloMoneda + ")";
    return {"TxtPrecio", {"Label2", 5}, caption, price, rules, "TxtCaducidad"};
}

// The Orbel scales have no type 0.
EntryRules vatRules() {
    const QChar lowest = Parametros.UsarOrbelBX && !lcdScales() ? u'1' : u'0';
    return {.limit = 1,
            .refuse = [=](QChar key, const QString&) { return key < lowest || key > u'5'; },
            .number = true};
}

// The letters stand for what a scale puts into the code: weight, price and so on.
EntryRules barCodeRules(int length) {
    return {.limit = length,
            .refuse = [](QChar key,
                         const QString&) { return !u"0123456789SWZITPCVALFMXDNYQJUK"_qs.contains(key); },
            .turn = [](QChar key) { return key.toUpper(); },
            .number = true};
}

// With its check digit or without. The scales take none that begins with a letter.
EntryRules eanRules(int length) {
    EntryRules rules = barCodeRules(length);
    rules.fits = [=](const QString& code) {
        return leadingNumber(code) != 0 &&
               (code.size() < length || code.endsWith(QString::number(DigitoControlEan(code.chopped(1)))));
    };
    return rules;
}

// Some scales lack small letters.
EntryRules descriptionRules(int length) {
    return {.limit = length, .turn = [](QChar key) {
                return Parametros.UsarOrbelBX || (key == u'ñ' && lcdScales()) ? key.toUpper() : key;
            }};
}

// Enter goes through the lines that the shop's scales print.
Name afterDescription(int line) {
    const ParametrosTienda& p = Parametros;
    const bool twenty = p.UsarWeylo && p.Usar20Lineas;
    const int last = twenty ? lastDescription : p.UsarWeylo ? 10 : 9;
    if (line == 8 && p.UsarGruposConservacion) return twenty ? Name("Text8", 11) : Name("CmdAceptar");
    return line == last || line == lastDescription ? Name("CmdAceptar") : Name("Text8", line + 1);
}

std::vector<ArticleBox> hiddenBoxes(RegArticulo& a) {
    // clang-format off
    std::vector<ArticleBox> boxes{
        {"TxtSubSeccion",   {"Label2", 3},     {},                      &a.codi_sub, EntryRules::digits(3), "CmbFam"},
        {"TxtConservacion", "LblConservacion", Txt::GruposConservacion, &a.grupo_conserv, {}},
        {"Text1",           "Label15",         "ETQ.:",                 &a.label2, {.limit = 14}},
    };
    // clang-format on
    for (int line = 1; line <= lastDescription; ++line)
        boxes.push_back({{"Text8", line},
                         {"Label5", line - 1},
                         Txt::RotuloLinea + u" %1"_qs.arg(line),
                         &a.des_plu[line],
                         descriptionRules(25),
                         afterDescription(line)});
    constexpr const char* firstLabels[] = {"Label18", "Label19", "Label20", "Label21"};
    for (int i = 0; i < std::ssize(a.tar); ++i)
        boxes.push_back({{"Text3", i},
                         i < 4 ? Name(firstLabels[i]) : Name("Label22", i - 4),
                         u"Prc.%1:"_qs.arg(i + 1),
                         &a.tar[i],
                         euroRules()});
    return boxes;
}

}  // namespace

const char* priceBoxName() { return Parametros.MonedaEuro ? "TxtEuros" : "TxtPrecio"; }

ArticleBox otherPriceBox() { return priceBox(!Parametros.MonedaEuro, nullptr); }

EntryRules euroRules() { return EntryRules::decimal(8, 2, 7); }

EntryRules bandPriceRules() {
    return Parametros.MonedaEuro ? euroRules() : EntryRules::decimal(8, Parametros.DecimalesMoneda, 7);
}

std::vector<ArticleBox> articleBoxes(RegArticulo& a) {
    const auto digits = EntryRules::digits;
    const auto length = [](const char* column) { return LargoColumna("articulo", column); };
    const EntryRules discount = EntryRules::percentage(5);
    // The hidden ones first: of the two boxes of the second line, the one in sight has the last word.
    std::vector<ArticleBox> boxes = hiddenBoxes(a);
    // clang-format off
    boxes.insert(boxes.end(), {
        priceBox(Parametros.MonedaEuro, &a.precio),
        {"TxtCaducidad",   {"Label2", 6}, Txt::Caducidad,           &a.caducidad, digits(3), "TxtTara"},
        {"TxtTara",        {"Label2", 7}, Txt::Tara + "(kg)",       &a.tara, EntryRules::decimal(5, 4), "TxtIVA"},
        {"TxtIVA",         "Label11",     Txt::RotuloIva,           &a.tipo_iva, vatRules(), "CmbPesado"},
        {{"Text8", 0},     {"Label6", 1}, Txt::Texto,               &a.des_plu[0], descriptionRules(25), {"Text8", 21}},
        {{"Text8", 21},    {"Label6", 2}, Txt::Texto + " 2",        &a.des_plu[1], descriptionRules(length("des_plu2")), "CmdAceptar"},
        {"TxtPreferente",  "Lbl3",        Txt::ConsumoPreferente,   &a.pref, digits(3)},
        {"TxtPresel",      "Label13",     Txt::PorcentajeDescuento, &a.ning, discount},
        {"TxtOrden",       "Label27",     "Posi.:",                 &a.posicion, digits(4)},
        {"TxtNutri",       "Label28",     "Nutri.:",                &a.nutri, digits(4)},
        {{"TxtEAN13", 0},  "Label9",      "EAN13",                  &a.art_cb, eanRules(13)},
        {{"TxtEAN13", 1},  "Label23",     "EAN   8:",               &a.art_cb8, eanRules(8)},
        {{"TxtEAN13", 2},  "Label24",     "C.   128 :",             &a.art_cb128, barCodeRules(26)},
        {"TxtEtiqueta",    "Label3",      Txt::TipoEtiqueta,        &a.label1, digits(2)},
        {"Text2",          "Label16",     "EAN 14:",                &a.art_cb14, {.limit = length("art_cb14")}},
        {"TextPoid",       "LabelPoid",   Txt::Peso,                &a.poid, digits(5)},
        {"TxtMerma",       "Label12",     Txt::PorcentajeMerma,     &a.fcb, digits(2)},
    });
    // clang-format on
    return boxes;
}

void completeWhileTyped(Window& window, TextBox& price) {
    window.on(price, &QLineEdit::textEdited, [&price] {
        const int cursor = price.cursorPosition();
        // At 0 somebody deletes the price from the front, and would be left with a price of 0.
        if (cursor == 0 || price.text().size() < 2 || !price.text().startsWith(regional().decimalSign))
            return;
        price.setCursorPosition(0);
        price.insert("0");
        price.setCursorPosition(cursor + 1);
    });
}

bool isSpecialFamily(int family) {
    return !isBlank(Parametros.FamiliaEspecial) && leadingNumber(Parametros.FamiliaEspecial) == family;
}

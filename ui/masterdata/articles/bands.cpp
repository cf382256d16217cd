#include "ui/masterdata/articles/bands.h"

#include "core/convert/conversiones.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "ui/masterdata/articles/boxes.h"

namespace {

constexpr double heaviest = 30;  // kg, what a scale can weigh

}  // namespace

BandBoxes::BandBoxes(Window& window) : window(window), price(window.text(priceBoxName())) {
    window.on(used, [this] { switchOnOrOff(); });
    window.on(saleForm, [this] { followSaleForm(); });
    for (auto [band, limit] : limits) {
        window.on(limit, &QLineEdit::textEdited, [this, band = band](const QString& text) {
            // Only what is entered is judged, so deleting never empties a band.
            const bool judged = isWeighed() && text.size() > lengths[band];
            if (!judged || !limits[band].hasAcceptableInput() || TextoANumero(text) <= heaviest) return;
            limits[band].setText({});
            prices[band].setText({});
        });
        window.on(limit, [this, band = band] { lengths[band] = limits[band].text().size(); });
    }
}

void BandBoxes::switchOnOrOff() {
    const bool on = used.isChecked();
    for (const auto& boxes : {limits, prices}) {
        for (auto [band, box] : boxes) {
            box.setEnabled(on);
            if (!on) box.setText({});
        }
    }
    window.setCaption(basePrice, on ? Txt::PrecioBase + " " + price.text() : Caption(Txt::PrecioBase));
}

void BandBoxes::followSaleForm() {
    for (auto [band, limit] : limits) {
        limit.rules = isWeighed() ? EntryRules::decimal(6, 5) : EntryRules::digits(3);
        window.setCaption(*limitLabels[band],
                          Txt::Tramo + u" %1 (%2)"_qs.arg(band + 1).arg(isWeighed() ? "KG" : "Ud."));
    }
}

void BandBoxes::show(const RegArticulo& article) {
    used.setChecked(false);
    if (article.tramo1 < 0 && article.tramo2 < 0) return;
    used.setChecked(true);
    limits[0].setText(NumeroATexto(article.tramo1));
    prices[0].setText(NumeroATexto(article.precio_tramo1));
    if (article.tramo2 < 0 || article.precio_tramo2 < 0) return;
    limits[1].setText(NumeroATexto(article.tramo2));
    prices[1].setText(NumeroATexto(article.precio_tramo2));
}

void BandBoxes::read(RegArticulo& article) const {
    article.tramo1 = article.tramo2 = article.precio_tramo1 = article.precio_tramo2 = -1;
    if (!used.isChecked()) return;
    article.tramo1 = TextoANumero(limits[0].text());
    article.precio_tramo1 = TextoANumero(prices[0].text());
    if (limits[1].text().isEmpty()) return;
    article.tramo2 = TextoANumero(limits[1].text());
    article.precio_tramo2 = TextoANumero(prices[1].text());
}

bool BandBoxes::check(const RegArticulo& article) {
    const bool both = article.tramo1 > 0 && article.tramo2 > 0;
    if (both && (article.tramo1 >= article.tramo2 || article.precio_tramo1 <= article.precio_tramo2))
        return refuse(LeerTextoIdioma(Txt::TramosDesordenados));
    if (!article.por_unidades && std::max(article.tramo1, article.tramo2) > heaviest)
        return refuse("Error en Tramos.");
    return true;
}

bool BandBoxes::refuse(const QString& why) {
    showMessage(why);
    window.goTo(limits[0]);
    return false;
}

#include "ui/masterdata/articles/form.h"

#include <cmath>

#include "core/convert/conversiones.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "core/window/cajaimagen.h"
#include "database/articles/articulos.h"
#include "database/articles/textos.h"
#include "database/master/familias.h"
#include "platform/doors/doors.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

constexpr int highestLabelType = 16;
constexpr int noVat = -1;  // nobody has entered the type of a new article yet; 0 is exempt

double highestPrice() {
    return 9999999 / std::pow(10.0, Parametros.MonedaEuro ? 2 : Parametros.DecimalesMoneda);
}

}  // namespace

ArticleForm::ArticleForm(Window& window) : window(window) {
    // By their number in art_cbtipo.
    barCodeTypes.add(1, window.option("Option1"));
    barCodeTypes.add(2, window.option("Option2"));
    barCodeTypes.add(5, window.option("Option3"));
    bindFields();
    for (const auto& [barCode, type] : {std::pair(0, 2), {1, 1}, {2, 5}}) {
        // A bar code is typed to be used.
        window.on(window.text("TxtEAN13", barCode), &QLineEdit::textEdited,
                  [this, type = type] { useBarCode(barCodeTypes.chosen() < 0 ? type : 0); });
        window.on(barCodeTypes[type], &OptionButton::clicked, [this, type = type] { useBarCode(type); });
    }
    window.on(per100g, [this] { followPer100g(); });
    completeWhileTyped(window, price);
    labelType.check = [this] { return checkLabelType(); };
    TextBox& shrinkage = window.text("TxtMerma");
    window.on(shrinkage, &TextBox::left, [&shrinkage] {
        if (shrinkage.text().isEmpty()) shrinkage.setText("0");
    });
}

void ArticleForm::bindFields() {
    for (const ArticleBox& box : boxes) {
        std::visit(
            [&]<class T>(T* member) {
                if constexpr (std::is_same_v<T, QString>) {
                    fields.bindText(textBox(box), *member);
                } else {
                    const bool isVat = &textBox(box) == &vat;
                    const bool zeroShown =
                        isVat || box.name.key == u"TxtOrden" || box.name.key == u"TxtNutri";
                    const auto toText = [=, this](T value) {
                        const bool none = isVat && value == noVat;
                        return none || (isNew && value == 0 && !zeroShown) ? QString() : NumeroATexto(value);
                    };
                    const auto fromText = [isVat](const QString& text) {
                        if (isVat && text.isEmpty()) return T(noVat);
                        return T(std::min<double>(TextoANumero(text), std::numeric_limits<T>::max()));
                    };
                    fields.bind(textBox(box), *member, toText, fromText);
                }
            },
            box.member);
    }
    for (int line = 0; int& font : article.tip_let) fields.bind(window.combo("CmbTipoLetra", line++), font);
    fields.bind(per100g, article.prc100g);  // before the sale form, which it sets
    fields.bind(saleForm, saleFormEntry);
    fields.bind(window.combo("cmbOnKey"), onKeyEntry);
    fields.bind(barCodeTypes, barCodeType);
    fields.bind(window.check("ChkLabel"), article.lmixlabel);
    fields.bind(window.check("CheckMix"), article.lmix);
    fields.bind(window.get<CajaImagen>("picture1"), article.imagen);
    fields.bind(window.get<CajaImagen>("picture2"), article.imagen2);
}

// 0: as it was chosen. While the chosen one is empty, another is in use.
void ArticleForm::useBarCode(int type) {
    fields.read();
    if (type != 0) article.art_cbtipo = QString::number(type);
    barCodeTypes.choose(BarrasEnUso(article).toInt());
}

void ArticleForm::followPer100g() {
    const bool weighed = per100g.isChecked();
    if (weighed) formBefore100g = saleForm.currentIndex();
    saleForm.setCurrentIndex(weighed ? 0 : formBefore100g);
    saleForm.setEnabled(!weighed);
}

bool ArticleForm::checkLabelType() {
    if (!fields.changed(labelType) || leadingNumber(labelType.text()) <= highestLabelType) return true;
    showMessage(LeerTextoIdioma(Txt::TipoEtiquetaNoValido));
    window.goTo(labelType);
    return false;
}

void ArticleForm::addFamily(int code, const QString& name) {
    family.addItem(QString::number(code).leftJustified(4) + '-' + name, code);
    family.setEnabled(true);
}

void ArticleForm::listFamilies() {
    const QVariant chosen = family.currentData();
    const QMap<int, QString> names = NombresDeFamilias();
    family.clear();
    for (auto one = names.begin(); one != names.end(); ++one) addFamily(one.key(), one.value());
    family.setCurrentIndex(std::max(0, family.findData(chosen)));
    family.setEnabled(!names.isEmpty());
}

void ArticleForm::chooseFamily(int code) {
    if (family.findData(code) < 0) listFamilies();
    if (family.findData(code) < 0) addFamily(code, {});
    family.setCurrentIndex(family.findData(code));
}

void ArticleForm::chooseTare() {
    for (int entry = 0; entry < tares.count(); ++entry)
        if (article.tara == 0 || TextoANumero(tares.itemText(entry)) == article.tara)
            return tares.setCurrentIndex(entry);
}

void ArticleForm::show(const RegArticulo& shown) {
    article = asRead = shown;
    isNew = shown.codigo == 0;
    saleFormEntry = article.por_unidades;
    onKeyEntry = !article.onkey;
    barCodeType = BarrasEnUso(article).toInt();
    fields.show();
    formBefore100g = saleForm.currentIndex();
    bands.show(article);
    allLines.setText(UnirLineas(QStringList(article.des_plu.begin() + 1, article.des_plu.end())));
    if (article.codi_fam != 0 || !isNew) chooseFamily(article.codi_fam);
    if (isNew) return;
    if (!Parametros.FamiliasFijas) familyNumber.setText(QString::number(article.codi_fam));
    if (tares.isVisible()) chooseTare();
}

RegArticulo ArticleForm::typed() {
    fields.read();
    article.codi_fam = family.currentData().toInt();
    article.por_unidades = saleFormEntry == 1;
    article.onkey = onKeyEntry == 0;
    bands.read(article);
    return article;
}

RegArticulo ArticleForm::next() {
    const RegArticulo before = typed();
    RegArticulo fresh;
    for (const auto member : {&RegArticulo::codi_fam, &RegArticulo::tipo_iva, &RegArticulo::grupo_conserv,
                              &RegArticulo::fcb, &RegArticulo::poid})
        fresh.*member = before.*member;
    fresh.lmix = before.lmix;
    fresh.por_unidades = before.por_unidades;
    fresh.onkey = true;
    fresh.tramo1 = fresh.tramo2 = -1;
    return fresh;
}

bool ArticleForm::checkPriceAndFamily() {
    if (TextoANumero(price.text()) > highestPrice()) {
        showMessage(LeerTextoIdioma(Txt::PrecioDemasiadoAlto), Icon::Critical);
        window.goTo(price);
        return false;
    }
    if (family.currentIndex() < 0) showMessage(LeerTextoIdioma(Txt::IndiqueCodigoFamilia), Icon::Critical);
    return family.currentIndex() >= 0;
}

std::optional<RegArticulo> ArticleForm::read() {
    TextBox &name = window.text("Text8", 0), &second = window.text("Text8", 21);
    const bool renamed = isNew || fields.changed(name) || fields.changed(second);
    // A new article may begin without a price, and an old one without a name stays as it is.
    const struct {
        TextBox& box;
        TextId caption;
        bool needed;
    } boxesToFill[] = {{price, Txt::Precio, !isNew},
                       {vat, Txt::RotuloIva, true},
                       {name, Txt::Texto, renamed && !isBlank(second.text())}};
    for (const auto& [box, caption, needed] : boxesToFill) {
        if (!needed || !isBlank(box.text())) continue;
        showMessage((Txt::FaltaAlgunDato + caption).text(), Icon::Information);
        window.goTo(box);
        return {};
    }
    if (tares.isVisible()) tare.setText(tares.text());
    for (const ArticleBox& box : boxes) {
        TextBox& entry = textBox(box);
        if (entry.text().isEmpty() && !std::holds_alternative<QString*>(box.member)) entry.setText("0");
    }
    // A label that is taken away must leave the scales too.
    if (labelType.text().isEmpty() && EsEtiqueta(asRead.label1)) labelType.setText("0");
    if (isSpecialFamily(family.currentData().toInt())) labelType.setText(Parametros.EtiquetaEspecial);
    typed();
    return bands.check(article) ? std::optional(article) : std::nullopt;
}

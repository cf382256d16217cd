// What the price window stores.
#include "core/convert/conversiones.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/articles/articulos.h"
#include "platform/doors/doors.h"
#include "platform/forms/rowsbox.h"
#include "ui/masterdata/prices/precios.h"

namespace {

QString labelFile(const TextBox& box) {
    const QString name = box.text().trimmed();
    if (!EsEtiqueta(name)) return {};
    const bool whole = name.contains(".xml", Qt::CaseInsensitive);
    return whole || name.size() + 4 > box.rules.limit ? name : QString(name + ".xml");
}

}  // namespace

void FrmCambiosPrecio::apply() {
    if (store()) moveOn();
}

// The line on show. False: it keeps what was typed.
bool FrmCambiosPrecio::store() {
    const int row = shownRow;
    if (row < 0) return false;
    result.clear();
    // What wasn't typed stays as it is stored now, whoever changed it since the list was filled.
    const LineaPrecio stored = PrecioPorCodigo(lines[row].codigo).value_or(lines[row]);
    const bool priceGiven = typed.contains(&newPrice) && !newPrice.text().isEmpty();
    RegArticulo article;
    article.codigo = stored.codigo;
    article.codi_ident = counter();
    article.precio = priceGiven ? TextoANumero(newPrice.text()) : stored.precio;
    article.label1 = typed.contains(&firstLabel) ? firstLabel.text().trimmed() : stored.label1;
    article.label2 = typed.contains(&secondLabel) ? secondLabel.text().trimmed() : stored.label2;
    if (Parametros.RechazarPrecioCero && article.precio == 0 && !EsEtiqueta(article.label1) &&
        !EsEtiqueta(article.label2)) {
        showMessage(LeerTextoIdioma(Txt::PrecioNoPuedeSerCero), Icon::Critical);
        return false;
    }

    result.refused(Txt::PrecioNoModificado);  // also after an error
    const ResultadoPrecio answer = CambiarPrecioArticulo(article, priceGiven);
    if (answer == ResultadoPrecio::Bloqueado) {
        showMessage(LeerTextoIdioma(Txt::BaseEnUso), Icon::Critical);
        return false;
    }
    if (answer == ResultadoPrecio::Cambiado) result.done(Txt::Modificado);
    if (answer == ResultadoPrecio::Cambiado || answer == ResultadoPrecio::Igual) {
        Line& line = lines[row];
        line.given = priceGiven ? newPrice.text() : NumeroATexto(article.precio);
        line.label1 = article.label1;
        line.label2 = article.label2;
        list.refresh();
    }
    entriesShown();
    return true;
}

void FrmCambiosPrecio::moveOn() {
    showLine();
    if (advance.isChecked() && list.row() + 1 < list.count()) {
        list.chooseRow(list.row() + 1);
        stepped = true;
        moveFocus(newPrice);
        return;
    }
    codeBox.clear();
    newPrice.clear();
    moveFocus(codeBox);
}

void FrmCambiosPrecio::labelFamily() {
    const QString first = labelFile(firstLabel), second = labelFile(secondLabel);
    if (!family.text().isEmpty() && !(first.isEmpty() && second.isEmpty())) giveFamily(first, second);
}

void FrmCambiosPrecio::giveFamily(const QString& first, const QString& second) {
    // Labels alone are meant for the family.
    if (newPrice.text() != shownEntries().value(0) && !letsGo()) return;
    EtiquetarFamilia(family.text().toInt(), first, second);
    entriesShown();
    const int shown = lines.value(list.row()).codigo;
    fill();
    // The next price or a second press is meant for the same article, not for the list's first.
    list.chooseRow(std::max(0, rowOf(shown)));
}

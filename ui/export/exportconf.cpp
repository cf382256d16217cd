/*
 * Runs a dialog of two stages that fills one Plantilla and saves it when accepted. configure
 * checks the name, then open reads an existing template or begin starts a new one, and both end in
 * showProperties, which swaps the stages. From there insert and remove change the element list in
 * memory and redraw it through showElements. accept takes over the other fields and is the one
 * place that calls GuardarPlantilla, so leaving earlier writes nothing.
 */
#include "ui/export/exportconf.h"

#include <QLayout>

#include "core/shop/grupos.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "interchange/templates/resultado.h"
#include "langqn/txt/export.h"
#include "platform/text/records.h"

namespace {

// The lists count from 0, the file from 1.
constexpr int entryOf(int value) { return value - 1; }
// With nothing chosen the index is -1 and this gives 0, one below the value of the first entry.
constexpr int valueOf(int entry) { return entry + 1; }

// A KD40 or Weylo is enough by itself, and so is a multishop setup; an LQ7 counts only when its
// type is LQ7Zb.
bool someScaleGivesTickets() {
    return Estado.ModoMultitienda || Parametros.UsarWeylo || Parametros.UsarKD40 ||
           (Parametros.UsarLQ7 && Parametros.TipoLQ7 == LQ7Zb);
}

}  // namespace

FrmExportConf::FrmExportConf() : Editor(exportConfTable()) {
    on(type, [this] { warnOfTicketType(); });
    on(button("CmdConfigurar"), [this] { configure(); });
    on(element, [this] { showElementChosen(); });
    // The codes are asked for only when the template serves all systems; any other choice hides
    // them again.
    on(family, [this] { codesPart.setVisible(valueOf(family.currentIndex()) == SistemasPlantilla::Todos); });
    on(button("CmdIncluir"), [this] { insert(); });
    on(list, [this] { removeButton.setEnabled(list.row() >= 0); });
    on(removeButton, [this] { remove(); });
    on(button("CmdAceptar"), [this] { accept(); });
}

void FrmExportConf::load() { shopDigits.setVisible(HayLanzadorTiendas()); }

void FrmExportConf::refuse(TextId why, QWidget* where, Icon icon) {
    showMessage(LeerTextoIdioma(why), icon);
    if (where) goTo(*where);
}

// --- The first stage ---

void FrmExportConf::warnOfTicketType() {
    // Relies on the order of the types: Cabeceras and every type listed after it need tickets. It
    // only warns, and the choice stands.
    if (valueOf(type.currentIndex()) >= int(TipoPlantilla::Cabeceras) && !someScaleGivesTickets())
        showMessage(LeerTextoIdioma(Txt::SinBalanzasConTiquets), Icon::Warning);
}

void FrmExportConf::configure() {
    plantilla.nombre = trimBlanks(name.text());
    if (plantilla.nombre.isEmpty()) return refuse(Txt::IndiqueNombreFichero, &name, Icon::None);
    if (!EsNombreDePlantilla(plantilla.nombre))
        return refuse(Txt::NombreConSignosProhibidos, &name, Icon::None);
    // The name decides, not the type on screen: for an existing template open replaces the chosen
    // type with the stored one.
    ExistePlantilla(plantilla.nombre) ? open() : begin();
}

void FrmExportConf::begin() {
    if (type.currentIndex() < 0) return refuse(Txt::ElijaTipoExportacion, &type, Icon::None);
    plantilla.tipo = TipoPlantilla(valueOf(type.currentIndex()));
    if (plantilla.llevaSistemas()) {
        familyPart.setVisible(Parametros.UsarWeylo && Parametros.UsarKD40);
        // Sorbele is assigned last and so wins when both scales are in use. That is also the case
        // in which the family combo is visible, so the user can choose otherwise.
        if (Parametros.UsarKD40) plantilla.sistemas.valor = SistemasPlantilla::KD40;
        if (Parametros.UsarWeylo) plantilla.sistemas.valor = SistemasPlantilla::Sorbele;
    }
    showProperties();
}

// A template that can't be read is logged, reported and closes the window, so showProperties never
// works on a failed read.
void FrmExportConf::open() {
    try {
        plantilla = AbrirPlantilla(plantilla.nombre).plantilla;
    } catch (const FalloExportacion& failure) {
        writeLog(failure.causa);
        showMessage(LeerTextoIdioma(Txt::FicheroExportacionNoValido));
        return unload();
    }
    // Setting the type from the file would otherwise run warnOfTicketType, as if the user had
    // chosen it.
    const QSignalBlocker noWarning(type);
    type.setCurrentIndex(entryOf(int(plantilla.tipo)));
    setCaption(info, Txt::DatoExistente);
    showProperties();
}

// --- The second ---

void FrmExportConf::showProperties() {
    const bool joins = plantilla.tipo == TipoPlantilla::CabLin;
    info.setVisible(!joins);
    elementsPart.setVisible(!joins);
    joinedPart.setVisible(joins);
    joined[0].setText(plantilla.cabecera);
    joined[1].setText(plantilla.lineas);
    shopDigits.setChecked(plantilla.conTienda && Estado.ModoMultitienda);
    family.setCurrentIndex(entryOf(plantilla.sistemas.valor));
    sorbeleCode.setText(plantilla.sistemas.codigoSorbele);
    kd40Code.setText(plantilla.sistemas.codigoKD40);
    // A template that joins two others has no elements of its own, so the catalogue is consulted
    // only for the other types. The combo is filled in catalogue order, which chosenElement
    // depends on.
    if (!joins) {
        const Catalogo& catalogue = CatalogoDe(plantilla.tipo);
        QStringList entries;
        for (const ElementoCatalogo& kind : catalogue.elementos) entries << catalogue.rotulo(kind);
        element.fill(entries);
        showElements();
    }
    entriesShown();
    // The centre is taken before the stages change places, and activate makes the layout settle
    // the new size at once. The move then puts the centre back: if it went from x 400 to 460, the
    // window shifts by -60.
    const QPoint middle = geometry().center();
    fileStage.hide();
    propertiesStage.show();
    layout()->activate();
    move(pos() + middle - geometry().center());
    joins ? goTo(joined[0]) : goTo(element);
}

void FrmExportConf::showElements() {
    // The rows read from a copy of the list made here, so each change to plantilla.elementos needs
    // another call to become visible.
    list.setRows(int(plantilla.elementos.size()), [shown = plantilla.elementos](int row, int column) {
        const ElementoPlantilla& one = shown[row];
        return QStringList{QString::number(one.inicio), QString::number(one.fin), one.rotulo, one.extra}.at(
            column);
    });
    removeButton.setEnabled(false);
}

// Uses the combo's index directly as the index in the catalogue; sorting or filtering the combo
// would pick the wrong element. Null when nothing is chosen.
const ElementoCatalogo* FrmExportConf::chosenElement() const {
    return element.currentIndex() < 0 ? nullptr
                                      : &CatalogoDe(plantilla.tipo).elementos[element.currentIndex()];
}

// An ultimaPosicion of 0 marks an element that can't be taken in part, and its position boxes stay
// hidden. For the others the whole is proposed: with 13 the boxes show 1 and 13.
void FrmExportConf::showElementChosen() {
    const int last = chosenElement() ? chosenElement()->ultimaPosicion : 0;
    positionsPart.setVisible(last != 0);
    if (last == 0) return;
    positions[0].setText("1");
    positions[1].setText(QString::number(last));
}

// Checks everything before it touches the template, so a refusal leaves both the list and the
// typed text as they were.
void FrmExportConf::insert() {
    const ElementoCatalogo* kind = chosenElement();
    if (!kind) return refuse(Txt::ElijaElemento, &element, Icon::None);
    if (isBlank(start.text())) return refuse(Txt::IndiquePosicionInicio, &start, Icon::None);
    if (isBlank(end.text())) return refuse(Txt::IndiquePosicionFinal, &end, Icon::None);
    ElementoPlantilla added{start.text().toInt(), end.text().toInt(), element.text()};
    // toInt gives 0 for text that isn't a number, so this refuses that too.
    if (added.inicio == 0 || added.fin == 0) return refuse(Txt::PosicionesEmpiezanEnUno, nullptr);
    const auto meets = [&](const ElementoPlantilla& other) {
        // Both ends belong to the element. 1 to 5 meets 5 to 8, since 1 <= 8 and 5 <= 5, but not 6
        // to 8, since 6 <= 5 fails.
        return added.inicio <= other.fin && other.inicio <= added.fin;
    };
    if (added.ancho() < 1 || std::ranges::any_of(plantilla.elementos, meets))
        return refuse(Txt::ElementoNoInsertable, nullptr);
    const std::optional<QString> extra = askExtra(*kind, added.ancho());
    if (!extra) return;
    added.extra = *extra;

    plantilla.elementos.append(added);
    OrdenarElementos(plantilla.elementos);
    showElements();
    // Sorting may have moved the new element, so its row is looked up afterwards.
    list.scrollTo(list.model()->index(int(plantilla.elementos.indexOf(added)), 0));
    start.clear();
    end.clear();
    entriesShown();
    goTo(element);
}

// Nothing: it is refused, and the user was told.
std::optional<QString> FrmExportConf::askExtra(const ElementoCatalogo& kind, int width) {
    const auto refused = [this](TextId why, QWidget* where) {
        refuse(why, where);
        return std::nullopt;
    };
    // Free text must fit the width of its columns, and a quotation mark is refused here as it is
    // in the scale codes.
    if (kind.codigo == CodigoTextoLibre) {
        const QString words =
            askText({LeerTextoIdioma(Txt::TextoLibre),
                     LeerTextoIdioma(Txt::EscribaTexto) + u"(max %1(caracteres)"_qs.arg(width),
                     {}});
        if (words.size() > width) return refused(Txt::TextoNoCabe, nullptr);
        if (words.contains(u'"')) return refused(Txt::ComillasNoAdmitidas, nullptr);
        return words;
    }
    // An empty string is a valid answer, meaning nothing to add; only nullopt makes insert stop.
    if (kind.ultimaPosicion == 0) return QString();
    if (isBlank(positions[0].text()) || isBlank(positions[1].text()))
        return refused(Txt::IndiquePrimeraYUltima, &positions[0]);
    const int first = positions[0].text().toInt(), last = positions[1].text().toInt();
    if (first == 0) return refused(Txt::PosicionesEmpiezanEnUno, &positions[0]);
    if (last < first) return refused(Txt::PosicionesInvertidas, &positions[0]);
    // Two digits each, without a separator: first 3 and last 12 give "0312".
    return digits(first, 2) + digits(last, 2);
}

void FrmExportConf::remove() {
    if (list.row() < 0) return;
    plantilla.elementos.removeAt(list.row());
    goTo(element);
    showElements();
}

QString FrmExportConf::recordName() const {
    return chosenElement() ? element.text() : LeerTextoIdioma(Txt::Elemento);
}

void FrmExportConf::accept() {
    // The base's check is called by name because this class's letsGo always agrees. It comes
    // first, so that an element typed but not yet inserted is dealt with before the list is tested
    // for being empty.
    if (!Editor::letsGo()) return;
    const bool joins = plantilla.tipo == TipoPlantilla::CabLin;
    for (auto [index, box] : joined)
        if (joins && isBlank(box.text())) return refuse(Txt::IndiqueNombreFichero, &box);
    for (TextBox* code : {&sorbeleCode, &kd40Code})
        if (code->text().contains(u'"')) {
            // The part may be hidden by the family chosen, and the user has to see the box that is
            // refused.
            codesPart.show();
            return refuse(Txt::ComillasNoAdmitidas, code);
        }
    // An existing template may not be left without elements. A new one without any simply closes
    // the window, and no file is written.
    if (!joins && plantilla.elementos.isEmpty())
        return ExistePlantilla(plantilla.nombre) ? refuse(Txt::ElijaElemento, &element, Icon::None)
                                                 : unload();

    plantilla.conTienda = shopDigits.isChecked() && Estado.ModoMultitienda;
    // In a multishop setup the template serves all systems, whatever the family combo says.
    plantilla.sistemas = {Estado.ModoMultitienda ? SistemasPlantilla::Todos : valueOf(family.currentIndex()),
                          sorbeleCode.text(), kd40Code.text()};
    plantilla.cabecera = joined[0].text();
    plantilla.lineas = joined[1].text();
    GuardarPlantilla(plantilla);
    showMessage(LeerTextoIdioma(Txt::FicheroExportacionGuardado), Icon::Information);
    unload();
}

/*
 * Common part of the windows for bar-code settings: the user picks a kind of target and a number,
 * and the derived class clears, shows, stores and deletes the values. `CargarDatos()` keeps the
 * target it has shown in `shownTarget`; storing and deleting go by that and not by the lists.
 */
#include "ui/masterdata/barcodes/barcodeeditor.h"

#include "platform/doors/doors.h"
#include "platform/forms/notation.h"
#include "ui/masterdata/record/targets.h"

namespace {

using namespace notation;

WindowTable table(const char* name, const char* titleEnd, const Control& values, std::vector<Name> first) {
    // Tab goes from the values straight to accept.
    first.push_back("CmdAceptar");
    const Control target = grid({
        {label("Label2", Txt::MostradorOEquipo), label("LblNumero", Txt::RotuloMostrador)},
        {combo("CmbTipo", {.characters = 16, .entries = {Txt::RotuloMostrador, Txt::RotuloBalanza}}),
         combo("CmbNumero", {.characters = 12})},
    });
    return {
        .name = name,
        .title = Txt::RotuloCodigosBarras + titleEnd,
        .body = column({row({panel("Frame1", target), space(), widget<StateLabel>("LblInfo")}), values}),
        .buttons = {widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    button("CmdBorrar", Txt::Borrar), closeButton("CmdSalir", Txt::Salir)},
        .tabOrder = first,
    };
}

}  // namespace

BarcodeEditor::BarcodeEditor(const char* name, const char* titleEnd, const Control& values,
                             std::vector<Name> first)
    : Editor(table(name, titleEnd, values, std::move(first))) {
    onChoice(kinds, [this] { listNumbers(); });
    onChoice(numbers, [this] { CargarDatos(); });
    on(acceptButton, [this] { accept(); });
    on(deleteButton, [this] { remove(); });
}

void BarcodeEditor::offerModel(const QString& name, int code, bool chosenAtLoad) {
    // The count before adding is the index of the new entry: after the two fixed kinds the first
    // model gets 2, which is `FirstModel`. It has to be offered before `load()`, which uses
    // `firstKind`.
    if (chosenAtLoad) firstKind = kinds.count();
    kinds.addItem(name, code);
}

void BarcodeEditor::onlyChooses() {
    tellsState = false;
    state.hide();
    deleteButton.hide();
    setCaption(acceptButton, Txt::Aceptar);
}

void BarcodeEditor::load() {
    if (tellsState) state.setAcceptButton(acceptButton);
    // The kind comes first, because `listNumbers()` empties the list of numbers.
    kinds.setCurrentIndex(firstKind);
    numbers.setCurrentIndex(0);
}

std::optional<Destino> BarcodeEditor::target() const {
    // A model is addressed by its code in place of a counter number; the list of numbers plays no
    // part.
    if (kinds.currentIndex() >= FirstModel) return Destino{.mostrador = kinds.currentData().toInt()};
    return chosenTarget(numbers, kinds.currentIndex() == Scale);
}

void BarcodeEditor::listNumbers() {
    const bool scales = kinds.currentIndex() == Scale, model = kinds.currentIndex() >= FirstModel;
    setCaption(numberLabel, scales ? Txt::RotuloBalanza : Txt::RotuloMostrador);
    numbers.setEnabled(!model);
    deleteButton.setEnabled(!model);
    numbers.clear();
    // A model needs no number, so its values appear at once. For the other kinds this clears the
    // values of the former target before the new numbers are listed.
    CargarDatos();
    if (!model) listTargets(numbers, scales);
}

void BarcodeEditor::CargarDatos() {
    clearValues();
    state.setStored(false);
    shownTarget = target();
    // Values that couldn't be read must not be stored over.
    acceptButton.setEnabled(attempt([&] { state.setStored(shownTarget && showValues(*shownTarget)); }));
    entriesShown();
}

QString BarcodeEditor::recordName() const {
    if (!shownTarget || !acceptButton.isEnabled()) return {};
    if (shownTarget->equipo) return (Txt::RotuloBalanza + u" %1"_qs.arg(shownTarget->equipo)).text();
    // A model and a counter both stand in `mostrador`: 1000 is a model if it was offered under
    // that code, otherwise it is named as counter 1000.
    const int model = kinds.findData(shownTarget->mostrador);
    return model >= 0 ? kinds.itemText(model)
                      : (Txt::RotuloMostrador + u" %1"_qs.arg(shownTarget->mostrador)).text();
}

void BarcodeEditor::accept() {
    result.clear();
    if (!shownTarget)
        return showMessage(LeerTextoIdioma(
            kinds.currentIndex() == Scale ? Txt::IndiqueNumeroBalanza : Txt::IndiqueMostradorODepartamento));
    const Caption outcome = storeValues(*shownTarget);
    // Nothing was stored, so the entries must go on counting as changed.
    if (outcome.isEmpty()) return;
    result.done(outcome);
    entriesShown();
}

void BarcodeEditor::remove() {
    result.clear();
    if (!shownTarget) return;
    if (deleteValues(*shownTarget)) result.done(Txt::EstadoDatoBorrado);
    entriesShown();  // what was typed goes, too
    listNumbers();
}

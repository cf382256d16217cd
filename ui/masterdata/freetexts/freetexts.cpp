/*
 * Edits the free texts of a department, or of one scale in it. Choosing either number runs
 * CargarTextoLibre, which notes the target, reads its texts and fills the boxes. Storing writes to
 * that noted target and then loads it again, so the window shows what was really saved. Header and
 * legend texts can be copied from one target and pasted into another.
 */
#include "ui/masterdata/freetexts/freetexts.h"

#include "core/texts/textos.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

// Boxes 0 to 4 are headers, 5 to 9 legends, 10 the description, and from 11 on label texts.
constexpr int firstLegend = 5, description = 10, firstLabelText = 11, highestNumber = 10;

// What is a department's description is printed by a scale as one more legend.
Caption captionOf(int box, bool ofScale = false) {
    if (box < firstLegend) return u"CAB.  %1"_qs.arg(box + 1);
    // For a scale the legend range grows by one, so box 10 becomes legend 6 instead of the
    // description.
    if (box < description + ofScale) return u"LEY.  %1"_qs.arg(box - firstLegend + 1);
    return box == description ? u"Descrip.:"_qs : u"Txt.Etq %1"_qs.arg(box - description);
}

Row textRow(int box) {
    // Enter walks through boxes 0 to 9; from box 9 on it leads to the accept button.
    const Name next = box + 1 < description ? Name("TxtTexto", box + 1) : Name("CmdAceptar");
    // From box 11 on the label indexes run backwards: box 11 has the highest one,
    // NumeroTextosLibres - 1, and the last box has 11.
    const int labelIndex = box < firstLabelText ? box : NumeroTextosLibres - 1 - (box - firstLabelText);
    return {
        label({"Label2", labelIndex}, captionOf(box)),
        text({"TxtTexto", box}, {.characters = 32, .rules = {.limit = 25, .pasteLimit = 40}, .enter = next})};
}

// Departments are offered from 1, scales from 0, where 0 stands for the department without a
// particular scale.
Control numbers(Name name, int first) {
    return combo(name, {.characters = 3, .entries = each(first, highestNumber, [](int n) {
                                             return Caption(QString::number(n));
                                         })});
}

Control hiddenControls() {
    return column({row({option("Option1", "Departamento"), option("Option2", "Equipo"),
                        button("CmdAdicionales", "Adicionales"), button("CmdBorrar", Txt::Borrar)}),
                   row(each(0, description - 1,
                            [](int box) {
                                return combo({"CmbFuente", box});
                            }))})
        .hidden();
}

WindowTable table() {
    return {
        .name = "FrmTextoLibre",
        .title = "Cab. / Ley. Dpts.",
        .body = column({
            row({label("Label1", "Dpto.:"), numbers("CmbSeccion", 1), label("Label3", "Eqp. :"),
                 numbers("CmbEquipo", 0), space(), widget<StateLabel>("LblInfo")}),
            line(),
            row({grid(each(0, description - 1, textRow)),
                 panel("", grid(each(description, NumeroTextosLibres - 1, textRow)))}),
            hiddenControls(),
        }),
        .buttons = {button("CmdCopiar", Txt::Copiar), button("CmdPegar", Txt::Pegar),
                    widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmTextoLibre::FrmTextoLibre() : Editor(table()) {
    state.setAcceptButton(storeButton);
    department.setCurrentIndex(0);
    scale.setCurrentIndex(0);
    for (ComboBox* list : {&department, &scale}) onChoice(*list, [this] { CargarTextoLibre(); });
    on(storeButton, [this] { store(); });
    on(button("CmdBorrar"), [this] {
        BorrarTextoLibre(target());
        CargarTextoLibre();
    });
    // Takes the headers and legends only. They are kept in the window, so the user can change the
    // target before pasting.
    on(button("CmdCopiar"), [this] {
        copied.clear();
        for (int box = 0; box < description; ++box) copied.append(boxes[box].text());
    });
    on(button("CmdPegar"), [this] {
        // Fills the boxes without storing; a text that was never copied comes out empty.
        for (int box = 0; box < description; ++box) boxes[box].setText(copied.value(box));
    });
}

void FrmTextoLibre::load() { CargarTextoLibre(); }

Destino FrmTextoLibre::target() const { return {department.text().toInt(), scale.text().toInt()}; }

QString FrmTextoLibre::recordName() const {
    // While storing is disabled there is no record to name, so the answer is empty.
    if (!storeButton.isEnabled()) return {};
    return u"Dpto. %1"_qs.arg(shownTarget.mostrador) +
           (shownTarget.equipo ? u" / Eqp. %1"_qs.arg(shownTarget.equipo) : QString());
}

void FrmTextoLibre::CargarTextoLibre() {
    // Noted before reading, as recordName and store go by this target and not by the current
    // choice in the two boxes.
    shownTarget = target();
    std::optional<QStringList> texts;
    // Texts that couldn't be read must not be stored over.
    storeButton.setEnabled(attempt([&] { texts = LeerTextoLibre(shownTarget); }));
    // Texts stay unset both when none are stored and when reading failed; the accept button tells
    // the two cases apart.
    state.setStored(texts.has_value());
    for (auto [index, box] : boxes) {
        // Label texts belong to the department alone, so with a scale chosen their boxes are
        // disabled and emptied. The list that was read must have an entry for every used box,
        // because at doesn't allow an index beyond the end.
        const bool used = index < firstLabelText || shownTarget.equipo == 0;
        box.setEnabled(used);
        box.setText(used && texts ? texts->at(index) : QString());
    }
    setCaption(label("Label2", description), captionOf(description, shownTarget.equipo != 0));
    entriesShown();
}

void FrmTextoLibre::store() {
    result.clear();
    // Whether the texts were new has to be kept from here, since after the reload they count as
    // stored either way.
    const bool added = GuardarTextoLibre(shownTarget, entries());
    CargarTextoLibre();
    result.done(added ? Txt::DatoGuardado : Txt::DatoModificado);
    goTo(department);
}

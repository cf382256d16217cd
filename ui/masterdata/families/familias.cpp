/*
 * Edits article families: text, order, visibility, working modes, departments and picture. Most
 * controls are bound to the family record, but departments and modes go through plain bool arrays,
 * because the record keeps them as optional flags: take unpacks them and storeRecord packs them
 * again. A companion window, FrmFamMos, can be opened beside this one; it is refreshed after a
 * family is stored and unloaded together with this window.
 */
#include "ui/masterdata/families/familias.h"

#include "core/state/mostradorusuario.h"
#include "core/window/cajaimagen.h"
#include "platform/forms/notation.h"
#include "ui/masterdata/families/fammos.h"

namespace {

using namespace notation;

// Lets take and storeRecord walk the three separate mode members by index, in the order of the
// Check3 boxes.
constexpr std::optional<bool> RegFamilia::*modeFlags[] = {&RegFamilia::visible0, &RegFamilia::visible1,
                                                          &RegFamilia::visible2};

// Index 0 of Check2 is the visibility box, so departments count from 1 and department 1 lies in
// departments[0].
Control departmentBox(int number) { return check({"Check2", number}, u"Dpt%1."_qs.arg(number)); }

WindowTable table() {
    return {
        .name = "FrmFamilias",
        .title = Txt::Familias,
        .body = column({
            row({
                grid({
                         {label("Label1", Txt::Familia), keyBox("CmbFamilias", 9)},
                         {label("Label2", Txt::Texto),
                          text("Text1", {.characters = 30, .rules = {.limit = 30}}).grows()},
                         {label("Label4", "Orden:"),
                          text("TxtOrden", {.characters = 5, .rules = EntryRules::digits(3)})},
                         {skip(), check({"Check2", 0}, "Visible.")},
                         {frame("Frame1", "Modo de trabajo",
                                row({check({"Check3", 0}, Txt::Venta), check({"Check3", 1}, "Pack."),
                                     check({"Check3", 2}, "Self-Servce")}))
                              .disabled()},
                     })
                    .grows(),
                widget<CajaImagen>("picture1"),
            }),
            row({grid({each(1, 5, departmentBox), each(6, 10, departmentBox)}).grows(),
                 column({button({"Command5", 0}, "Marcar 1-10").grows(),
                         button({"Command5", 1}, "Desmarcar 1-10").grows()})}),
            line(),
            check("ChkNoImpFam", "No importar Familias \"Global.dat\""),
            row({label("Label3", Txt::Etiqueta), text("Text2"), check("ChkTraza", Txt::Trazabilidad),
                 check("Check1", Txt::Vacuno), button("Command4", Txt::AsignacionFamiliasMostradores)})
                .hidden(),
        }),
        .buttons = {widget<ResultLine>("LblInfo").grows(), button("Command1", Txt::Aceptar),
                    button("Command3", Txt::Borrar).disabled(), closeButton("Command2", Txt::Salir)},
    };
}

}  // namespace

FrmFamilias::FrmFamilias()
    : RecordEditor(table(), {.key = "CmbFamilias",
                             .accept = "Command1",
                             .remove = "Command3",
                             .keyMissing = Txt::IndiqueCodigoFamilia,
                             .keyMissingIcon = Icon::Critical,
                             .opensOnFirst = true}) {
    auto& picture = get<CajaImagen>("picture1");
    picture.tipo = TipoImagen::Familia;
    // A picture can be chosen only while the key is a positive family number.
    picture.mayChoose = [this] { return key() > 0; };
    fields.bind(text("Text1"), family.txt_fam);
    fields.bind(text("TxtOrden"), family.posicion);
    fields.bind(visibleBox, family.visible);
    for (auto [mode, box] : modeBoxes) fields.bind(box, modes[mode]);
    for (auto [number, box] : departmentBoxes) fields.bind(box, departments[number - 1]);
    fields.bind(picture, family.imagen);
    fields.bind(text("Text2"), family.etiqueta);
    fields.bind(check("ChkTraza"), family.istraza);

    // Set before the handler is connected, so that showing the stored setting doesn't write it
    // back.
    noImport.setChecked(FamiliasSinImportar());
    on(noImport, [this] { switchImport(); });
    on(visibleBox, [this] { followVisible(); });
    // The index of the button is the argument: 0 ticks the ten departments, 1 clears them.
    on(array<Button>("Command5"), [this](int clears) {
        for (auto [number, box] : departmentBoxes) box.setChecked(!clears);
    });
    on(button("Command4"), [this] { form<FrmFamMos>().showBeside(*this); });
    on(*this, &RecordEditor::stored, [] {
        // The check comes first so that storing a family doesn't bring up a window nobody has
        // opened.
        if (isLoaded<FrmFamMos>()) form<FrmFamMos>().Refresca_Familias();
    });
}

void FrmFamilias::unloading(CloseReason reason) {
    if (isLoaded<FrmFamMos>()) form<FrmFamMos>().unload(reason);
}

// Hiding a family remembers its ticked modes and clears the boxes; showing it again brings them
// back. With modes 0 and 2 ticked, hiding leaves three empty boxes, and the next tick on visible
// restores 0 and 2.
void FrmFamilias::followVisible() {
    const bool visible = visibleBox.isChecked();
    modesFrame.setEnabled(visible);
    for (auto [mode, box] : modeBoxes) {
        if (!visible) hiddenModes[mode] = box.isChecked();
        box.setChecked(visible && hiddenModes[mode]);
    }
}

void FrmFamilias::switchImport() {
    if (attempt([this] { NoImportarFamilias(noImport.isChecked()); })) return;
    // When the setting couldn't be saved, the box goes back to the stored value. Signals are
    // blocked meanwhile, or the correction would call this method again.
    const QSignalBlocker quiet(noImport);
    noImport.setChecked(FamiliasSinImportar());
}

// Flags without a value count as false. The modes of an invisible family are unpacked as false
// whatever its flags say, so the boxes agree with the disabled frame.
void FrmFamilias::take(const RegFamilia& read) {
    family = read;
    for (int i = 0; bool& in : departments) in = family.dpt[i++].value_or(false);
    for (int i = 0; const auto flag : modeFlags)
        modes[i++] = family.visible && (family.*flag).value_or(false);
}

bool FrmFamilias::readRecord(int code) {
    const auto found = LeerFamilia(code);
    if (found) take(*found);
    return found.has_value();
}

bool FrmFamilias::showRecord(int code) {
    const bool found = readRecord(code);
    // An unknown code starts a blank family that already has the next free place in the order.
    if (!found) take({.posicion = SiguienteOrdenFamilia()});
    fields.show();
    // Replaces what the previous family left behind, so that followVisible can't bring back modes
    // of another one.
    std::ranges::copy(modes, hiddenModes);
    hasPlace.setChecked(found && family.posicion != 0);
    if (found) removeButton.setEnabled(true);
    return found;
}

RecordEditor::Outcome FrmFamilias::storeRecord(int code) {
    family.codi_fam = code;
    family.dpto.reset();
    // The ten flags in dpt carry the departments and dpto is left empty. Both arrays must be
    // copied back before saving, since family itself doesn't follow those boxes.
    std::ranges::copy(departments, family.dpt);
    for (int i = 0; const auto flag : modeFlags) family.*flag = modes[i++];
    GuardarFamilia(family);
    return Outcome::Changed;
}

RecordEditor::Outcome FrmFamilias::deleteRecord(int code) {
    // A user tied to a counter can't delete a family that has articles there. Otherwise articles
    // anywhere call for a confirmation, and a no leaves the family as it was.
    if (MostradorUsuario() != 0 && FamiliaTieneArticulos(code, MostradorUsuario())) {
        showMessage(LeerTextoIdioma(Txt::SinPermiso), Icon::Critical);
        return Outcome::Refused;
    }
    if (FamiliaTieneArticulos(code) &&
        !askYesNo(LeerTextoIdioma(Txt::ConfirmarBorrarFamilia), Icon::Warning, false))
        return Outcome::Refused;
    {
        // The inner block ends the notice before the OK message appears, and also when the
        // deletion fails.
        const WaitNotice notice(LeerTextoIdioma(Txt::Familias), QString::number(code));
        if (BorrarFamilia(code) != ResultadoFamilia::Hecho) return Outcome::Refused;
    }
    showMessage("OK");
    return Outcome::Deleted;
}

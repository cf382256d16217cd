/*
 * Builds the window for the VAT rates and names, and for giving one type to a family's articles.
 * The constructor binds each box to an element of types, so data moves only through fields: load()
 * fills types and shows it, store() reads the boxes back and writes them. The family part works on
 * its own: showFamily() decides whether the assign button is enabled, and assign() relies on that.
 */
#include "ui/masterdata/iva/iva.h"

#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/master/familias.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"

namespace {

using namespace notation;

constexpr int lastType = 5;

Caption typeName(int type) { return Txt::Tipo + " " + QString::number(type); }

Row typeRow(int type) {
    // The LQ7 LCD scales count the types from 1.
    const bool fromOne = Parametros.UsarLQ7 && Parametros.TipoLQ7 == LQ7Lcd && type < lastType;
    // Enter runs from the name of one type to the rate of the next, so after the name of type 2
    // comes the rate of type 3. The last name leads to the save button.
    return {
        label({"Label2", type}, typeName(type + fromOne)),
        text({"Text1", type},
             {.characters = 7, .rules = EntryRules::percentage(5), .right = true, .readOnly = type == 0}),
        note({"Label3", type}, "%"),
        text({"Text2", type}, {.rules = {.limit = 15},
                               .enter = type < lastType ? Name("Text1", type + 1) : Name("Command1", 0)}),
    };
}

// A rate that nobody has entered is an empty box.
QString rateText(std::optional<double> rate) { return rate ? regionalText(*rate) : QString(); }
// Takes the text by value, as replace() changes it. Both "5,2" and "5.2" are read as 5.2.
std::optional<double> rate(QString text) { return leadingNumber(text.replace(u',', u'.')); }

Control typeOption(int type) { return option({"Option1", type}, typeName(type)); }

WindowTable table() {
    return {
        .name = "FrmIVA",
        .title = Txt::TiposIva,
        .body = column({
            grid(each(0, lastType, typeRow)),
            line(),
            note("Label1", "Asignar Tipos de IVA a todos los artículos de una Familia.").bold(),
            frame("Frame1", "Tipo IVA", row(each(0, lastType, typeOption))),
            row({label("Label4", Txt::Familia),
                 editCombo("CmbFamilias", {.characters = 7, .rules = {.number = true}}),
                 text({"Text1", 6}, {.readOnly = true}), button("Command2", "Asignar").disabled()}),
        }),
        .buttons = {button({"Command1", 0}, Txt::Modificar + " " + Txt::Iva),
                    closeButton({"Command1", 1}, Txt::Salir)},
    };
}

}  // namespace

FrmIVA::FrmIVA() : Editor(table()) {
    for (auto [type, box] : rates) fields.bind(box, types.valores[type], rateText, rate);
    for (auto [type, box] : names) fields.bind(box, types.nombres[type]);
    on(saveButton, [this] {
        if (store()) showMessage(LeerTextoIdioma(Txt::DatoModificado), Icon::Information);
    });
    on(family, [this] { showFamily(); });
    on(typeToAssign, [this] { showFamily(); });
    on(assignButton, [this] { assign(); });
}

void FrmIVA::load() {
    // Rates that couldn't be read stand as 0 here and must not be stored.
    saveButton.setEnabled(attempt([this] { types = LeerIvas(); }));
    fields.show();
    entriesShown();
    attempt([this] { readFamilies(); });
    // The rate of type 0 is read-only, so entry starts at type 1.
    goTo(rates[1]);
}

void FrmIVA::readFamilies() {
    NombreFamilia = NombresDeFamilias();
    for (const int code : NombreFamilia.keys()) family.addItem(QString::number(code));
    family.setCurrentIndex(0);
}

// Runs when the family or the type changes, since assign() needs both: a code found in
// NombreFamilia and a chosen option. Text that is no number becomes code 0.
void FrmIVA::showFamily() {
    const int code = family.text().toInt();
    familyName.setText(NombreFamilia.value(code));
    assignButton.setEnabled(NombreFamilia.contains(code) && typeToAssign.chosen() >= 0);
}

// Empty as long as the save button is disabled, that is, after a failed read.
QString FrmIVA::recordName() const {
    return saveButton.isEnabled() ? LeerTextoIdioma(Txt::TiposIva) : QString();
}

bool FrmIVA::store() {
    fields.read();
    fields.show();  // a rate that was emptied is 0
    const bool stored = GuardarIvas(types.valores, types.nombres) == ResultadoIva::Hecho;
    // Only a write that succeeded may count the entries as shown. After a refused one they still
    // differ from what was last shown.
    stored ? entriesShown() : showMessage(LeerTextoIdioma(Txt::BaseEnUso), Icon::Critical);
    return stored;
}

void FrmIVA::assign() {
    // Unstored rates are settled first, because the assignment refers to a type by its number
    // alone.
    if (!letsGo()) return;
    const bool assigned = AsignarIvaAFamilia(family.text().toInt(), typeToAssign.chosen());
    showMessage(LeerTextoIdioma(assigned ? Txt::DatoModificado : Txt::NoHayArticulos), Icon::Information);
}

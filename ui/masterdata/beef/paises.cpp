/*
 * Edits country names by code and can also run as a question put by another window. A code that is
 * typed or taken from the list goes through lookUp, showRecord fills the bound name, and
 * storeRecord saves it. The stored signal then refills the list, and in PedirPais it also carries
 * the answer back to the caller.
 */
#include "ui/masterdata/beef/paises.h"

#include "database/master/paises.h"
#include "database/schema/largos.h"
#include "platform/forms/notation.h"
#include "platform/forms/rowsbox.h"
#include "platform/text/numbers.h"

namespace {

using namespace notation;

enum Column { NameColumn, CodeColumn };

WindowTable table() {
    return {
        .name = "FrmPaises",
        .title = Txt::CodigosPaises,
        .body = grid({
            {label({"Label2", 0}, Txt::CodigoPais),
             row({keyBox("CmbCodigo", 3), space(), widget<StateLabel>("LblInfo")})},
            {label({"Label2", 1}, Txt::NombrePais),
             text("CmbNombre", {.characters = 34,
                                .rules = {.limit = LargoColumna("paises", "nombre")},
                                .enter = "CmdAceptar"})
                 .grows()},
            {note("Label3", "ISO 3166", {.centred = true}).bold()},
            {rows("Lista", {{"Name"}, {"Cod", 900}}, {.characters = 40, .lines = 14})},
        }),
        .buttons = {button("CmdAceptar", Txt::Anadir), button("CmdBorrar", Txt::Borrar).hidden().disabled(),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmPaises::FrmPaises()
    : RecordEditor(table(), {.key = "CmbCodigo", .keyMissing = Txt::IndiqueCodigoPais}),
      list(get<RowsBox>("Lista")) {
    fields.bindText(nameBox, name);
    on(list, [this] { takeListed(); });
    on(*this, &RecordEditor::stored, [this] { listCountries(); });
}

void FrmPaises::load() {
    RecordEditor::load();
    attempt([this] { listCountries(); });
}

QList<int> FrmPaises::storedKeys() const {
    QList<int> codes;
    for (const RegPais& country : PaisesVivos()) codes.append(country.codigo);
    return codes;
}

// The lambda holds its own copy of the countries, because the list may ask for cells after this
// method has returned.
void FrmPaises::listCountries() {
    const QList<RegPais> all = LeerPaises();
    list.setRows(int(all.size()), [all](int row, int column) {
        return column == NameColumn ? all[row].valor : masked(all[row].codigo, QLatin1String("000"));
    });
}

// Without a chosen row, or when letsGo says no, the current record stays. The list comes from
// LeerPaises but the record from PaisesVivos, so a listed country may have no live name; its
// listed name, cut to 25 characters, is then proposed.
void FrmPaises::takeListed() {
    if (list.row() < 0 || !letsGo()) return;
    keyList.setText(list.cell(list.row(), CodeColumn));
    lookUp();
    if (name.trimmed().isEmpty()) nameBox.setText(list.cell(list.row(), NameColumn).left(25));
}

bool FrmPaises::showRecord(int code) {
    const QList<RegPais> live = PaisesVivos();
    const auto found = std::ranges::find(live, code, &RegPais::codigo);
    name = found == live.end() ? QString() : found->nombre;
    fields.show();
    return found != live.end();
}

// The key is enabled before the name is checked, so it stays open even when a blank name is
// refused.
RecordEditor::Outcome FrmPaises::storeRecord(int code) {
    keyList.setEnabled(true);
    if (name.trimmed().isEmpty()) return refuse(Txt::IndiqueNombrePais, Icon::None, &nameBox);
    return GuardarPais(code, name) ? Outcome::Added : Outcome::Changed;
}

std::optional<int> PedirPais(int codigo, QWidget* owner) {
    std::optional<int> answer;
    FrmPaises& editor = form<FrmPaises>();
    // The connection lives as long as this local object, so the lambda can't write to answer after
    // the function has returned. If the user stores several times, the last code is the answer.
    const QObject asking;
    QObject::connect(&editor, &RecordEditor::stored, &asking, [&](int code) { answer = code; });
    editor.editOnly(codigo);
    editor.showAndWait(owner);
    return answer;
}

/*
 * Lets the user define which columns of an import file hold which field. edit() comes first: it
 * loads the layout for the name that was typed and unlocks the rest of the window. add() and
 * remove() then change only the copy in `edited`, and showFields() draws the list from it. Nothing
 * reaches the disk before save(), which writes the copy and closes the window.
 */
#include "importcontrol/windows/configurator.h"

#include "importcontrol/layout/fields.h"
#include "importcontrol/state/state.h"
#include "platform/doors/doors.h"
#include "platform/files/barename.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace {

using namespace notation;
using enum TxtImport;

// The codes that have an extra number, and how it is asked for: in Spanish and otherwise.
struct Extra {
    const char* code;
    int least, most;
    const char *title[2], *question[2];
};
constexpr Extra extras[] = {
    {"TXT", 0, 40, {"Descriptivo", "Tessel Basic"}, {"¿Qué línea de descriptivo (0-40) ?", "¿TXT (0-40) ?"}},
    {"TLT", 0, 10, {"Tipo de Letra", "TesselBasic"}, {"¿Qué TLT corresponde (0-10) ?", "¿TLT (0-10) ?"}},
    {"TARIF.", 1, 10, {"Tarifa", "TesselBasic"}, {"¿Qué Tarifa corresponde (1-10) ?", "¿TARIFA (1-10) ?"}},
};

// The code must match exactly, capitals and the dot of `TARIF.` included. Null means that the code
// has no extra number; askExtra() and showFields() both rely on that.
const Extra* extraOf(const QString& code) {
    for (const Extra& extra : extras)
        if (code == QLatin1String(extra.code)) return &extra;
    return nullptr;
}

// A run beside the editor shows no messages of its own; the user is told all the same.
void refuse(const QString& why) {
    if (EstadoImport.Ajustes.MuestraMensajes || EstadoImport.Aparte) showMessage(why);
}

void refuseValue() { refuse(spanishOr("Valor no válido", "Error.")); }

// Nothing: cancelled or refused.
std::optional<int> askExtra(const QString& code) {
    const Extra* extra = extraOf(code);
    // 0 is a valid answer here and lets add() go on; an empty optional makes it give up.
    if (!extra) return 0;
    const QString answer = askText(
        {spanishOr(extra->title[0], extra->title[1]), spanishOr(extra->question[0], extra->question[1])});
    // A null string is a cancelled question and ends quietly. An empty one goes on to the check.
    if (answer.isNull()) return {};
    const double number = leadingNumber(answer);
    // The range is checked before the rounding: for TLT 10.4 is refused, though it would round to
    // 10, while 2.5 is taken and becomes 2.
    if (number >= extra->least && number <= extra->most) return int(roundHalfEven(number));
    refuseValue();
    return {};
}

// The names of the controls tie them to the handlers in the constructor, so a name like `cmdnuevo`
// must change in both places. The captions take the language that is set when the window is made.
WindowTable table() {
    std::vector<Caption> codes;
    for (const FieldCode& code : fieldCodes()) codes.emplace_back(code.code);
    const TextOptions place{.characters = 6, .rules = {.limit = 6, .number = true}, .right = true};
    return {
        .name = "frmconfigurator",
        .title = TextoImport(Configuracion),
        .body = column({
            note("Label6", TextoImport(ElijaFichero)).bold(),
            row({label("Label1", TextoImport(Nombre)), text("txtfichero").grows(),
                 button("cmdeditar", TextoImport(Configurar), {.standard = true}),
                 check("ChkBalenv", TextoImport(AmbosSistemas)).hidden()}),
            line(),
            panel("Campos", column({
                                row({label("Label2", TextoImport(TxtImport::Campo)),
                                     combo("cmbtipo", {.characters = 9, .entries = codes}),
                                     text("txtdescripcion").grows().tip(TextoImport(AyudaDescripcion))}),
                                row({label("Label4", TextoImport(Inicio)),
                                     text("txtinicio", place).tip(TextoImport(AyudaInicio)),
                                     label("Label3", TextoImport(Fin)),
                                     text("txtfin", place).tip(TextoImport(AyudaFin)), space(),
                                     button("cmdnuevo", TextoImport(Anadir)),
                                     button("cmdborrar", TextoImport(Borrar))}),
                                rows("Lista",
                                     {{TextoImport(TxtImport::Campo), 1500},
                                      {TextoImport(Descripcion)},
                                      {TextoImport(Inicio), 1000, Qt::AlignRight},
                                      {TextoImport(Fin), 1000, Qt::AlignRight}},
                                     {.characters = 70, .lines = 12}),
                            }))
                .disabled(),
        }),
        .buttons = {button("cmdaceptar", TextoImport(Aceptar)).disabled(),
                    closeButton("cmdcancelar", TextoImport(Cancelar))},
    };
}

}  // namespace

frmconfigurator::frmconfigurator() : Editor(table(), Band::Low) {
    on(editButton, [this] { edit(); });
    // Choosing a code replaces the description, also one the user has typed. An unknown code
    // leaves it alone.
    on(type, [this] {
        if (const FieldCode* code = findFieldCode(type.text())) description.setText(code->describe());
    });
    on(button("cmdnuevo"), [this] { add(); });
    on(button("cmdborrar"), [this] { remove(); });
    on(acceptButton, [this] { save(); });
}

void frmconfigurator::edit() {
    fileBox.setText(trimBlanks(fileBox.text()));
    // The name becomes part of the layout's path, so one with a folder is refused before any path
    // is made of it.
    if (!isBareName(fileBox.text())) {
        refuseValue();
        return goTo(fileBox);
    }
    const QString path = layoutPath(EstadoImport.Ajustes.PathKRW, fileBox.text());
    // Without such a file `edited` stays as the window made it, and editing starts from there.
    if (isPlainFile(path)) edited = readLayout(path);
    if (!edited.fault.isEmpty()) refuse(TextoImport(ErrorFormato) + ": " + edited.fault);

    // The panel has to be enabled before the focus can go into it, and the focus moves before the
    // name box and the button are disabled, as Qt would otherwise pass it on by itself. With the
    // name locked, save() writes to the layout that was loaded.
    editing.setEnabled(true);
    acceptButton.setEnabled(true);
    goTo(type);
    fileBox.setEnabled(false);
    editButton.setEnabled(false);
    setCaption(help, TextoImport(EditeFichero));
    bothSystems.setChecked(edited.bothSystems);
    showFields();
    entriesShown();
    if (list.count() > 0) list.chooseRow(list.count() - 1);
}

// The extra number is asked for last, so nobody has to answer a question for a field that is then
// refused because of its place.
void frmconfigurator::add() {
    if (type.currentIndex() < 0) return goTo(type);
    const auto from = regionalNumber(start.text()), to = regionalNumber(end.text());
    if (!from || !to) return refuse(TextoImport(PosicionesNumericas));
    const int first = int(roundHalfEven(*from)), last = int(roundHalfEven(*to));
    // Equal ends pass: a field from 5 to 5 is one column wide.
    if (last < first)
        return refuse(
            spanishOr("El punto de inicio no puede ser mayor que el final", TextoImport(NoInsertable)));
    if (!edited.hasRoom(first, last)) return refuse(TextoImport(NoInsertable));
    const auto extra = askExtra(type.text());
    if (!extra) return;
    edited.add({type.text(), description.text(), first, last, *extra});
    showFields();
    entriesShown();
    // Looked up by its start, so the list scrolls to the new field wherever it was put among the
    // others.
    const auto added = std::ranges::find(edited.fields, first, &LayoutField::start);
    list.scrollTo(list.model()->index(int(added - edited.fields.begin()), 0));
    goTo(type);
}

void frmconfigurator::remove() {
    // Without a chosen row there is nothing to remove, and removeAt() must not get a negative
    // index.
    if (list.row() < 0) return;
    edited.fields.removeAt(list.row());
    showFields();
}

// The general word for a field is used as long as no code is chosen.
QString frmconfigurator::recordName() const {
    return type.currentIndex() < 0 ? TextoImport(TxtImport::Campo) : type.text();
}

void frmconfigurator::save() {
    // If the base class objects, nothing is written and the window stays open.
    if (!Editor::letsGo()) return;
    // The check box is created hidden. edit() sets it from the layout and this takes it back, so
    // the setting survives a change of the fields.
    edited.bothSystems = bothSystems.isChecked();
    writeLayout(EstadoImport.Ajustes.PathKRW, fileBox.text(), edited);
    unload();
}

void frmconfigurator::showFields() {
    // The function reads `edited` by row number, so showFields() must follow each change of the
    // fields. value() gives an empty field for a row that is no longer there.
    list.setRows(int(edited.fields.size()), [this](int row, int column) -> QString {
        const LayoutField field = edited.fields.value(row);
        // A `TXT` field with the extra number 3 is shown as `TXT(3)`. The four strings below must
        // stay in the order of the list's columns.
        const QString code = extraOf(field.code) ? u"%1(%2)"_qs.arg(field.code).arg(field.extra) : field.code;
        return QStringList{code, field.description, QString::number(field.start),
                           QString::number(field.end)}[column];
    });
}

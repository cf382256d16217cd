/*
 * Edits customers: name, nine additional data boxes, discount and a hidden check box, all bound to
 * one customer record. showRecord loads that record or blanks it and then fills the controls.
 * storeRecord saves the whole record under the current code, so it relies on the bound controls
 * having been read back by then. The results of the database calls are translated into the
 * outcomes that the base class understands.
 */
#include "ui/masterdata/customers/clientes.h"

#include "core/convert/conversiones.h"
#include "database/schema/largos.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int taxNumber = 2, postcode = 3, country = 4, email = 8;

// Enter goes through the address only; the rest is reached by Tab.
Row dataRow(int index, const Caption& caption) {
    // The postcode and the email lead to the accept button and the other boxes to the next one, so
    // Enter runs 0, 1, 2, 3, button.
    const Name next = index == postcode || index == email ? Name("Command1", 0) : Name("TxtData", index + 1);
    // The tax number has a label name of its own, so later labels count one less: box 3 goes with
    // Text1 index 2 and box 8 with index 7. The length limit comes from data1 for boxes 0 to 3 and
    // from adc1 from box 4 on.
    return {label(index == taxNumber ? Name("Label1") : Name("Text1", index - (index > taxNumber)), caption),
            text({"TxtData", index},
                 {.rules = {.limit = LargoColumna("cliente", index < country ? "data1" : "adc1")},
                  .enter = next})};
}

WindowTable table() {
    return {
        .name = "FrmClientes",
        .title = Txt::Clientes,
        .body = grid({
            {label({"Label2", 0}, Txt::Codigo),
             row({keyBox("CmbCodigo", 5), space(), widget<StateLabel>("LblInfo2")})},
            {label({"Label2", 1}, Txt::Nombre),
             text("TxtNombre", {.characters = 45, .rules = {.limit = LargoColumna("cliente", "nom_cli")}})
                 .grows()},
            {note({"Label2", 2}, Txt::RotuloDatosAdicionales).bold()},
            dataRow(0, Txt::Direccion + ":"),
            dataRow(1, Txt::Poblacion + ":"),
            dataRow(taxNumber, Txt::Nif),
            dataRow(postcode, Txt::CodigoPostal + ":"),
            dataRow(4, "País:"),
            dataRow(5, Txt::Telefono + " 1:"),
            dataRow(6, Txt::Telefono + " 2:"),
            dataRow(7, "Web:"),
            dataRow(email, "Email:"),
            {label("Label3", "Discount:"),
             text("MaskDescuento", {.characters = 7, .rules = EntryRules::percentage(6), .right = true})},
            {check("ChkFactura", "Simplified").hidden()},
        }),
        .buttons = {widget<ResultLine>("LblInfo").grows(), button({"Command1", 0}, Txt::Anadir),
                    button({"Command1", 1}, Txt::Borrar), button("Command2", Txt::Listado),
                    closeButton({"Command1", 2}, Txt::Salir)},
    };
}

// No discount is shown as an empty box rather than as a zero.
QString discountText(double discount) { return discount == 0 ? QString() : NumeroATexto(discount); }

}  // namespace

FrmClientes::FrmClientes()
    : RecordEditor(table(), {.key = "CmbCodigo",
                             .accept = {"Command1", 0},
                             .remove = {"Command1", 1},
                             .listing = "Command2",
                             .listingOrder = "rclientes",
                             .deleted = Txt::AvisoDatoBorrado,
                             .acceptTellsState = false}) {
    fields.bind(text("TxtNombre"), customer.nom_cli);
    for (auto [index, box] : array<TextBox>("TxtData")) fields.bind(box, customer.datos[index]);
    fields.bind(check("ChkFactura"), customer.factura);
    fields.bind(text("MaskDescuento"), customer.discount, discountText, TextoANumero);
}

// When the code is unknown, customer keeps what it held; showRecord is the one that blanks it.
bool FrmClientes::readRecord(int code) {
    const auto found = LeerCliente(code);
    if (found) customer = *found;
    return found.has_value();
}

bool FrmClientes::showRecord(int code) {
    const bool found = readRecord(code);
    // Emptied as a whole, so that fields without a control don't carry over from the previous
    // customer into a new one.
    if (!found) customer = {};
    fields.show();
    return found;
}

RecordEditor::Outcome FrmClientes::storeRecord(int code) {
    customer.cod_cli = code;
    const ResultadoCliente result = GuardarCliente(customer);
    // A code that GuardarCliente rejects sends the user back to the key box.
    if (result == ResultadoCliente::CodigoMalo) return refuse(Txt::IndiqueCodigo, Icon::None, &keyList);
    return result == ResultadoCliente::Nuevo ? Outcome::Added : Outcome::Changed;
}

RecordEditor::Outcome FrmClientes::deleteRecord(int code) {
    const ResultadoCliente result = BorrarCliente(code);
    // Blocked is told apart from the other failures, which all end as Refused.
    if (result == ResultadoCliente::Bloqueado) return Outcome::Blocked;
    return result == ResultadoCliente::Borrado ? Outcome::Deleted : Outcome::Refused;
}

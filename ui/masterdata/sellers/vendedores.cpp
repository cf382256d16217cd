/*
 * Edits the sellers: name, department, key position, visibility and picture are bound to members
 * of seller, so that the record editor can move them to the boxes and back. showRecord() loads the
 * stored seller or prepares a new one, and offers the numbers in both lists. keyIn() proposes a
 * position there and when the department changes, until the user picks one. storeRecord() refuses
 * a seller without department or position, and warns after storing of a position that another
 * seller shares or a department without families.
 */
#include "ui/masterdata/sellers/vendedores.h"

#include "core/window/cajaimagen.h"
#include "database/master/familias.h"
#include "database/schema/largos.h"
#include "langqn/txt/editors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int departments = 10, positions = 90, unchosen = -1;

WindowTable table() {
    return {
        .name = "FrmVendedor2",
        .title = Txt::GestionVendedores,
        .body = row({
            grid({
                     {label({"Label2", 3}, Txt::Identificacion),
                      row({keyBox("Text1", 6), space(), widget<StateLabel>("LblInfo")})},
                     {label({"Label2", 0}, Txt::Nombre),
                      text("CmbNombre",
                           {.characters = 30, .rules = {.limit = LargoColumna("vendedor", "nombre")}})
                          .grows()},
                     {label({"Label2", 1}, "Dpto.:"), combo("CmbMostrador", {.characters = 6})},
                     {label({"Label2", 2}, "Posi.:"), combo("CmbTecla", {.characters = 6})},
                     {skip(), check({"Check2", 0}, "Visible.")},
                 })
                .grows(),
            widget<CajaImagen>("picture1"),
        }),
        .buttons = {widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    button("CmdBorrar", Txt::Borrar), button("CmdListado", Txt::Listado),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

// 1 to `last`, and the seller's own number where it is another.
void offer(ComboBox& list, int last, int own) {
    QStringList numbers;
    for (int number = 1; number <= last; ++number) numbers.append(QString::number(number));
    // A stored position of 120 is offered after 90, so that showing and storing the seller doesn't
    // change it; an unchosen number gets no entry.
    if (own != unchosen && (own < 1 || own > last)) numbers.append(QString::number(own));
    list.fill(numbers);
}

int firstFreeKey(const QMap<int, QString>& taken) {
    // With 1, 2 and 4 taken it stops at 3; with 1 to 90 taken it reaches 91 or more and gives
    // unchosen, which storeRecord() refuses.
    int key = 1;
    while (taken.contains(key)) ++key;
    return key <= positions ? key : unchosen;
}

QString entryOf(int number) { return QString::number(number); }
// An empty box has to give -1 and not the 0 of toInt(), since storeRecord() accepts position 0 but
// refuses an unchosen one.
int numberIn(const QString& entry) { return entry.isEmpty() ? unchosen : entry.toInt(); }

}  // namespace

FrmVendedor2::FrmVendedor2()
    : RecordEditor(table(), {.key = "Text1",
                             .remove = "CmdBorrar",
                             .listing = "CmdListado",
                             .listingOrder = "rpvendor",
                             .deleted = Txt::EstadoDatoBorrado,
                             .opensOnFirst = true}) {
    auto& picture = get<CajaImagen>("picture1");
    picture.tipo = TipoImagen::Vendedor;
    picture.mayChoose = [this, &picture] {
        // Position 0 and an empty box both count as no key: the picture is cleared and the answer
        // is no.
        const bool onAKey = numberIn(position.text()) > 0;
        if (!onAKey) picture.clear();
        return onAKey;
    };
    seller.dpto = seller.tec_vend = unchosen;
    fields.bind(text("CmbNombre"), seller.nombre);
    fields.bind(department, seller.dpto, entryOf, numberIn);
    fields.bind(position, seller.tec_vend, entryOf, numberIn);
    fields.bind(check("Check2", 0), seller.visible);
    fields.bind(picture, seller.imagen);
    on(department, [this] {
        // A position that the user has changed is left alone. Otherwise the new department must be
        // read into seller before keyIn() looks for a position in it.
        if (fields.changed(position)) return;
        fields.read();
        seller.tec_vend = keyIn(seller.dpto);
        fields.show();
    });
}

// Until somebody chooses one: the seller's own, unless another one has it there.
int FrmVendedor2::keyIn(int counter) const {
    const QMap<int, QString> taken = TeclasDeVendedores(counter, key());
    return storedSeller && !taken.contains(storedSeller->tec_vend) ? storedSeller->tec_vend
                                                                   : firstFreeKey(taken);
}

bool FrmVendedor2::showRecord(int number) {
    storedSeller = LeerVendedor(number);
    if (storedSeller) {
        seller = *storedSeller;
    } else {
        // The department stays for the next seller.
        fields.read();
        seller.nombre = seller.imagen = QString();
        seller.visible = true;
        // Without a key the department stays unchosen; a new number without one starts in
        // department 1.
        if (number != NoKey && seller.dpto == unchosen) seller.dpto = 1;
        seller.tec_vend = keyIn(seller.dpto);
    }
    // Filling the list and showing the fields could otherwise run the department's handler, which
    // reads half-filled boxes into seller and replaces the position.
    const QSignalBlocker quiet(department);
    offer(department, departments, seller.dpto);
    offer(position, positions, seller.tec_vend);
    fields.show();
    return storedSeller.has_value();
}

RecordEditor::Outcome FrmVendedor2::storeRecord(int number) {
    if (seller.dpto == unchosen || seller.dpto == 0)
        return refuse(Txt::IndiqueMostradorODepartamento, Icon::None, &department);
    if (seller.tec_vend == unchosen) {
        result.refused(Txt::FaltaAlgunDato + "Posi.");
        return refuse({}, Icon::None, &position);
    }
    seller.ident_vend = number;
    const ResultadoVendedor stored = GuardarVendedor(seller, seller.imagen);
    if (stored == ResultadoVendedor::Bloqueado) return Outcome::Blocked;
    if (stored == ResultadoVendedor::GuardarSinNumero)
        return refuse(Txt::IndiqueCodigo, Icon::None, &keyList);
    if (stored != ResultadoVendedor::Hecho) return Outcome::Refused;
    const QString other = TeclasDeVendedores(seller.dpto, number).value(seller.tec_vend);
    // The seller is already stored, so these messages warn and don't stop it. Position 0 may be
    // shared without a warning.
    if (seller.tec_vend != 0 && !other.isEmpty())
        showMessage(LeerTextoIdioma(Txt::MismaTecla).arg(other), Icon::Warning);
    if (!HayDepartamento(seller.dpto))
        showMessage(LeerTextoIdioma(Txt::DepartamentoSinFamilias).arg(seller.dpto), Icon::Warning);
    // Added stands for a changed seller too, so both tell habits.added.
    return Outcome::Added;
}

RecordEditor::Outcome FrmVendedor2::deleteRecord(int number) {
    seller.ident_vend = number;
    return BorrarVendedor(seller) == ResultadoVendedor::Hecho ? Outcome::Deleted : Outcome::Refused;
}

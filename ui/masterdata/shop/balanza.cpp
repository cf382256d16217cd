/*
 * Edits the scales of one counter: type, number, address and description. SeccionAsignada has to
 * come first, since it sets the counter by which storedKeys and showRecord filter. showRecord
 * loads a record into scale and shows it through the bound fields, and storeRecord builds a fresh
 * RegEquipo from scale and the chosen type. Each change of type passes through chooseType to
 * enableBoxes, which decides from the type, the counter's section and the shop's server scale what
 * may be edited.
 */
#include "ui/masterdata/shop/balanza.h"

#include "core/settings/sistemas.h"
#include "core/state/parametros.h"
#include "database/master/mostradores.h"
#include "database/schema/largos.h"
#include "platform/forms/notation.h"
#include "scale/link/conexion.h"
#include "ui/masterdata/shop/direccion.h"

namespace {

using namespace notation;

// The values are positions: the entries of CmbTipo, models and typesInUse must keep this same
// order.
enum Type { Weylo, N30, Orbel, LQ7 };
const QList<int> models{0, 100, 200, 400};  // by type
// A server scale is a Weylo with model 1 instead of 0, so it has no place of its own in models.
constexpr int serverModel = 1;

QList<bool> typesInUse() {
    const ParametrosTienda& p = Parametros;
    return {p.UsarWeylo, p.UsarKD40, p.UsarZemoNet || p.UsarOrbelBX, p.UsarLQ7};
}

// A J4 or J5 serves only some sections.
bool concentratorServes(int section) {
    if (!Parametros.UsarKD40 || !Parametros.UsarJ4J5) return true;
    // The setting picks the row. With SeccionesJ4J5 at 0, section 6 is served and section 4 is
    // not. A setting outside the rows falls back to a list holding just the asked section, so
    // nothing is ruled out.
    const QList<QList<int>> served{{1, 2, 3, 6}, {1, 2, 3, 4, 5, 6}, {1, 2, 3, 4, 5, 6, 7, 8}};
    return served.value(Parametros.SeccionesJ4J5, {section}).contains(section);
}

WindowTable table() {
    // The range from '0' to ';' lets in the digits and also ':' and ';'. The full check waits
    // until the box is left.
    const EntryRules addressRules{
        .refuse = [](QChar key, const QString&) { return key != u'.' && (key < u'0' || key > u';'); }};
    return {
        .name = "FrmBalanza",
        .title = Txt::ConfiguracionBalanzas,
        .body = grid({
            {row({note("LblMostrador").bold().points(13), space(), widget<StateLabel>("LblInfo")})},
            {label("Label1", Txt::TipoBalanza),
             combo("CmbTipo",
                   {.characters = 17, .entries = {"WEYLO", "N-30", "Orbel - N20", "LQ7 - LQ7 LCD"}})},
            {label("Label2", Txt::RotuloNumeroBalanza), keyBox("CmbEquipo", 2)},
            {label("LblIP", Txt::DireccionIp), text("TxtIP", {.characters = 17, .rules = addressRules})},
            {skip(), row({check("ChkServidora", Txt::BalanzaServidora), note("LblInfoIP")})},
            {label("Label3", Txt::ColumnaDescripcion),
             text("TxtDescripcion",
                  {.characters = 26, .rules = {.limit = LargoColumna("equipos", "descripcio")}})},
            {check("Checkwr482", "WR 482.").hidden()},
        }),
        .buttons = {widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    button("CmdBorrar", Txt::Borrar).disabled(), closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

FrmBalanza::FrmBalanza()
    : RecordEditor(
          table(),
          {.key = "CmbEquipo", .keyMissing = Txt::IndiqueNumeroBalanza, .keyMissingIcon = Icon::Critical}),
      serverHasName(!LeerNombreServidor().isEmpty()) {
    fields.bind(text("TxtDescripcion"), scale.descripcio);
    fields.bind(address, scale.prog_eqp);
    fields.bind(serverBox, isServer);
    address.setPlaceholderText(SinDireccion);
    serverBox.setVisible(!Parametros.VariasServidoras && !serverHasName);
    // indexOf gives -1 when no type is in use, and qMax turns that into Weylo. The handler is
    // connected only afterwards, so this first choice raises no refusal.
    type.setCurrentIndex(qMax<int>(Weylo, typesInUse().indexOf(true)));
    type.setEnabled(ContarSistemasActivos() > 1);
    on(type, [this] { chooseType(); });
    on(address, &TextBox::left, [this] { tidyAddress(address, result); });
}

// The counter is set before reloadKeys because storedKeys reads it, and the section before
// enableBoxes, which asks concentratorServes about it. A counter that isn't stored gets the
// section of an empty MostradorLeido.
void FrmBalanza::SeccionAsignada(int mostrador) {
    counter = mostrador;
    setCaption(counterLabel, Txt::RotuloMostrador + " " + QString::number(counter));
    attempt([this] {
        section = LeerMostrador(counter).value_or(MostradorLeido()).secc_maqui;
        reloadKeys();
    });
    enableBoxes();
}

void FrmBalanza::modifyOnly(int number) {
    type.setEnabled(false);
    editOnly(number);
}

QList<int> FrmBalanza::storedKeys() const {
    QList<int> numbers;
    for (const EquipoLeido& one : EquiposDeMostrador(counter)) numbers.append(one.numero_eqp);
    std::ranges::sort(numbers);
    return numbers;
}

// A type that is switched off is refused and replaced by the first one in use. With none in use
// the choice stays as it is.
void FrmBalanza::chooseType() {
    const QList<bool> inUse = typesInUse();
    if (!inUse.value(type.currentIndex())) {
        refuse(Txt::TipoBalanzaNoActivado, Icon::Critical);
        if (inUse.contains(true)) type.setCurrentIndex(int(inUse.indexOf(true)));
    }
    enableBoxes();
}

void FrmBalanza::enableBoxes() {
    const bool unserved = type.currentIndex() == N30 && !concentratorServes(section);
    // An N30 that the concentrator can't serve becomes a Weylo where that system is in use. The
    // change of type leads back here through chooseType, so the rest is left to that second pass.
    // Without Weylo the accept button is disabled instead.
    if (unserved && Parametros.UsarWeylo) return type.setCurrentIndex(Weylo);
    acceptButton.setEnabled(!unserved);

    const bool weylo = type.currentIndex() == Weylo;
    address.setEnabled(weylo && Parametros.WeyloPorEthernet && !serverHasName);
    addressLabel.setEnabled(address.isEnabled());
    // The shop has one server scale here: the box is open while there is none, or for the scale
    // that already is the server.
    serverBox.setEnabled(weylo && (!server || scale.modelo == serverModel));
    setCaption(serverNote, weylo && server ? Txt::LaServidoraEs + QString::number(*server) : Caption());
}

// A number counts as found only if its scale belongs to this counter. One of another counter is
// reported with its owner, the key is emptied and an empty record is shown. The return value tells
// the caller whether the record exists.
bool FrmBalanza::showRecord(int number) {
    const auto stored = LeerEquipo(number);
    const bool found = stored && stored->codi_ident == counter;
    // Read again for each record, and before enableBoxes, which needs it for the server box and
    // its note.
    server = NumeroBalanzaServidora();
    if (stored && !found) {
        keyList.setText({});
        showMessage((Txt::LaBalanza + u" %1 "_qs.arg(number) + Txt::YaPerteneceAlMostrador +
                     u" %1"_qs.arg(stored->codi_ident))
                        .text());
    }
    scale = found ? *stored : EquipoLeido();
    const bool olderLine = scale.modelo >= models[N30];
    // From model 100 on the stored address is not shown, and SinDireccion is emptied too, so that
    // the placeholder appears instead of text that could be edited.
    if (olderLine || scale.prog_eqp == SinDireccion) scale.prog_eqp.clear();
    if (!found && serverHasName) scale.prog_eqp = "127.0.0.1";
    isServer = scale.modelo == serverModel;
    fields.show();
    // Models below 100 are all Weylo, so 0 and 1 both give entry 0, while 200 gives entry 2. An
    // unknown model gives -1 and leaves the type alone, as does a new number, which keeps the type
    // chosen last.
    if (const qsizetype entry = olderLine ? models.indexOf(scale.modelo) : qsizetype(Weylo);
        found && entry >= 0)
        type.setCurrentIndex(int(entry));
    enableBoxes();
    return found;
}

RecordEditor::Outcome FrmBalanza::storeRecord(int number) {
    const bool weylo = type.currentIndex() == Weylo;
    // Only a Weylo keeps an address. The server mark counts only for a Weylo and only without
    // VariasServidoras; otherwise the model comes from the type, such as 400 for LQ7.
    RegEquipo given{
        .numero_eqp = number,
        .codi_ident = counter,
        .descripcio = scale.descripcio,
        .prog_eqp = weylo ? scale.prog_eqp : QString(),
        .modelo = weylo && isServer && !Parametros.VariasServidoras ? serverModel
                                                                    : models.value(type.currentIndex()),
    };
    // Read before saving, because afterwards the old address, which the notice of a change needs,
    // would be overwritten.
    const auto before = LeerEquipo(number);
    switch (GuardarEquipo(given)) {
        case ResultadoEquipo::Nuevo:
            return Outcome::Added;
        case ResultadoEquipo::Cambiado:
            if (weylo && before) AvisarDireccionCambiada(before->prog_eqp, given.prog_eqp);
            return Outcome::Changed;
        case ResultadoEquipo::Bloqueado:
            return Outcome::Blocked;
        case ResultadoEquipo::NumeroMalo:
            return refuse(Txt::NumeroBalanzaNoValido, Icon::Critical, &keyList);
        case ResultadoEquipo::DireccionMala:
            return refuse(Txt::IndiqueDireccionIp, Icon::Critical, &address);
        default:
            return Outcome::Refused;
    }
}

/*
 * Edits a counter: its section, its texts, the system its data goes to and the link to that
 * system. The list from targets() is the backbone: its order is that of the combo entries, and
 * kind() turns the chosen entry into the type that decides which link boxes are shown and what
 * storeRecord demands. showRecord fills counter and then the bound boxes, and storeRecord works on
 * a copy of counter. The choice of target and of serial port both end in showLinkBoxes, which
 * keeps the boxes in step.
 */
#include "ui/masterdata/shop/mostrador.h"

#include "core/settings/sistemas.h"
#include "core/state/parametros.h"
#include "database/master/carpetas.h"
#include "database/schema/largos.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "ui/masterdata/shop/direccion.h"
#include "ui/masterdata/shop/informacion.h"

namespace {

using namespace notation;

// One entry of the target box: the name shown, the type that is saved, the code found in a stored
// counter's enviardatos, and whether the settings have the system switched on.
struct Target {
    QString name;
    RegSeccion::Tipo kind;
    const char* stored;
    bool inUse;
};

// Built anew at each call, so inUse follows the settings. The combo is filled just once, in the
// constructor, so the order and number of entries must not depend on a setting; a system that is
// off stays in the list with inUse false.
QList<Target> targets() {
    const ParametrosTienda& p = Parametros;
    return {
        {"Weylo/Nivra", RegSeccion::Weylo, "GA", p.UsarWeylo},
        {p.UsarKD40 && p.UsarJ4J5 ? "J4/J5" : "KD40", RegSeccion::KD40, "KD40", p.UsarKD40},
        {"N-20", RegSeccion::N20, "ZEMON", p.UsarZemoNet},
        {"ZemoLabel/Net", RegSeccion::ZemoLabel, "ZEMOL", p.UsarOrbelBX},
        {p.UsarLQ7 && !NombreLQ7().isEmpty() ? NombreLQ7() : "LQ7/ZemoPrint", RegSeccion::LQ7, "ZEMOP",
         p.UsarLQ7},
        {"Weylo + N30", RegSeccion::WeyloN30, "TODOS", p.UsarWeylo && p.UsarKD40},
    };
}

// The first entry that passes, or -1.
template <class Test>
int targetWhere(Test test) {
    // Kept in a local because found points into it. The test may also be a member such as
    // &Target::inUse, which find_if applies to each entry.
    const QList<Target> all = targets();
    const auto found = std::ranges::find_if(all, test);
    return found == all.end() ? -1 : int(found - all.begin());
}

// Port 0 is the entry for no serial link, so a position above 0 means a real port. showLinkBoxes
// relies on that.
Caption serialPortName(int port) { return port == 0 ? u"(No comunicar)"_qs : u"COM%1"_qs.arg(port); }

WindowTable table() {
    const auto words = [](const char* column) {
        return TextOptions{.characters = 36, .rules = {.limit = LargoColumna("seccion", column)}};
    };
    return {
        .name = "FrmMostrador2",
        .title = Txt::ConfiguracionMostradores,
        .body = grid({
            {label({"Label2", 0}, Txt::NumeroMostrador),
             row({keyBox("CmbMostrador", 3), space(), widget<StateLabel>("LblInfo")})},
            {label({"Label2", 1}, Txt::SeccionMaquina), text("TxtMaquina", {.characters = 5}).disabled()},
            {label("Label1", Txt::EnviarDatosA), combo("CmbEnviar", {.characters = 17})},
            {label({"Label2", 2}, Txt::Nombre), text("Text1", words("nombre")).grows()},
            {label("Label4", Txt::Descripcion), text("Text2", words("descripcio")).grows()},
            {label({"Label2", 3}, "Puerto de Comunicaciones"),
             combo("CmbCOM", {.characters = 17, .entries = each(0, 9, serialPortName)})},
            {label("Label3", "IP de este sistema"),
             text("TxtIP", {.characters = 17, .rules = {.limit = LargoColumna("seccion", "sec_ip")}})},
            {label("LabelPzemo", "TCP Port:"),
             text("TextPzemo", {.characters = 6, .rules = EntryRules::digits(5)})},
            {text("TextPathSec").disabled().hidden()},
        }),
        .buttons = {widget<ResultLine>("LblInfo2").grows(), button("CmdAceptar", Txt::Anadir),
                    button("Command1", Txt::Borrar), closeButton("Command2", Txt::Salir)},
    };
}

// Port 0 and an empty box stand for each other, in both directions, so a counter without a TCP
// port doesn't show a zero.
QString portText(int port) { return port == 0 ? QString() : QString::number(port); }
int portIn(const QString& text) { return text.toInt(); }

}  // namespace

FrmMostrador2::FrmMostrador2()
    : RecordEditor(table(), {.key = "CmbMostrador",
                             .remove = "Command1",
                             .keyMask = "000",
                             .deleted = Txt::EstadoDatoBorrado,
                             .keyMissing = Txt::IndiqueMostradorODepartamento}) {
    fields.bind(text("Text1"), counter.nombre);
    fields.bind(text("Text2"), counter.descripcio);
    fields.bind(serialPort, counter.COM);
    fields.bind(address, counter.Sec_IP);
    fields.bind(tcpPort, counter.multiple, portText, portIn);

    for (const Target& one : targets()) target.addItem(one.name);
    target.setEnabled(ContarSistemasActivos() > 1);
    // Called by hand because the handler is connected only on the next line. It moves to a system
    // in use and sets up the link boxes.
    chooseTarget();
    on(target, [this] { chooseTarget(); });
    on(serialPort, [this] {
        // This has to run first, as it decides whether the address is enabled. Once a ZemoLabel
        // counter gets a serial port, the address and TCP port no longer apply and are emptied.
        showLinkBoxes();
        if (address.isEnabled()) return;
        address.clear();
        tcpPort.clear();
    });
    on(address, &TextBox::left, [this] { tidyAddress(address, result); });
    tcpPort.check = [this] {
        // The box takes five digits, up to 99999, so the upper limit of a TCP port is checked
        // here: 65535 passes, 65536 doesn't.
        const bool valid = portIn(tcpPort.text()) <= 65535;
        if (!valid) showMessage("PORT Error", Icon::Critical);
        return valid;
    };
}

// Gives -1 while nothing is chosen, which spares targets() an index out of range.
int FrmMostrador2::kind() const {
    return target.currentIndex() < 0 ? -1 : targets()[target.currentIndex()].kind;
}

bool FrmMostrador2::needsAddress() const {
    return RegSeccion::esWeylo(kind()) && Parametros.VariasServidoras;
}

void FrmMostrador2::chooseTarget() {
    const int chosen = target.currentIndex(), first = targetWhere(&Target::inUse);
    // Moves only when nothing is chosen or the chosen system is off. With no system in use the
    // choice stays.
    if (first >= 0 && (chosen < 0 || !targets()[chosen].inUse)) target.setCurrentIndex(first);
    showLinkBoxes();
}

void FrmMostrador2::showLinkBoxes() {
    const bool zemoLabel = kind() == RegSeccion::ZemoLabel;
    const auto present = [](QWidget& label, QWidget& box, bool shown) {
        label.setVisible(shown);
        box.setVisible(shown);
    };
    present(serialLabel, serialPort, (zemoLabel || kind() == RegSeccion::N20) && !Parametros.UsarModem);
    present(addressLabel, address, zemoLabel || needsAddress());
    present(tcpLabel, tcpPort, zemoLabel);
    // A ZemoLabel network hangs on a serial port or has an address.
    const bool serial = zemoLabel && serialPort.currentIndex() > 0;
    address.setEnabled(!serial);
    tcpPort.setEnabled(!serial);
}

bool FrmMostrador2::showRecord(int number) {
    const auto found = LeerMostrador(number);
    counter = found.value_or(MostradorLeido());
    if (found) keyList.setText(masked(number, QLatin1String("000")));
    // For a new number the section proposed is the number itself: a new counter 12 starts with
    // section 12.
    section.setText(found ? masked(counter.secc_maqui, QLatin1String("00")) : keyList.text());
    // The stored target is shown also where its system is switched off.
    if (const int entry = targetWhere([&](const Target& one) { return counter.enviardatos == one.stored; });
        entry >= 0) {
        // Without the blocker chooseTarget would run and replace a stored target that is switched
        // off with the first one in use.
        const QSignalBlocker quiet(target);
        target.setCurrentIndex(entry);
    }
    // For other targets multiple is not a port, and a stored 1 would show up in the TCP box. This
    // must stay after the choice of the target, on which kind() depends, and before fields.show().
    if (kind() != RegSeccion::ZemoLabel) counter.multiple = 0;
    fields.show();
    showLinkBoxes();
    // Emptied before the read, so that the folder of the counter shown before can't remain if the
    // read fails.
    folder.clear();
    attempt([&] { folder.setText(CarpetaDeMostrador(number)); });
    folder.setVisible(!folder.text().isEmpty());
    return found.has_value();
}

// Checks the data, saves it and only then notes the folder. Nothing is written before the last
// check has passed, and a refusal leaves counter as it was, since the changes go into a copy.
RecordEditor::Outcome FrmMostrador2::storeRecord(int number) {
    RegSeccion given = counter;
    given.tipo = kind();
    given.codi_ident = number;
    given.secc_maqui = section.text().toInt();
    // An address is kept only where the target uses one, so one left over from an earlier target
    // isn't saved.
    if (!needsAddress() && given.tipo != RegSeccion::ZemoLabel) given.Sec_IP.clear();
    if (needsAddress() && given.Sec_IP.isEmpty())
        return refuse(Txt::IndiqueDireccionIp, Icon::Critical, &address);
    if (section.text().isEmpty()) return refuse(Txt::IndiqueSeccionBalanza);
    // The limit holds for Weylo targets alone: section 60 passes, 61 is refused.
    if (RegSeccion::esWeylo(given.tipo) && given.secc_maqui > 60) return refuse(Txt::SeccionMayorDeSesenta);
    if (!AdmiteMostrador(number)) return Outcome::Refused;

    const ResultadoMostrador answer = GuardarMostrador(given, counter.multiple);
    if (answer == ResultadoMostrador::Bloqueado) return Outcome::Blocked;
    if (answer == ResultadoMostrador::MostradorAlto) return refuse(Txt::MostradorDemasiadoAlto);
    if (answer == ResultadoMostrador::SeccionAlta) return refuse(Txt::SeccionDemasiadoAlta);
    if (answer == ResultadoMostrador::TextoLargo) return refuse(Txt::NombreDemasiadoLargo);
    attempt([&] { AnotarCarpetaMostrador(given.codi_ident); });
    // Each answer not caught above, other than Cambiado, counts as added, so a new kind of failure
    // needs its own line before this one.
    return answer == ResultadoMostrador::Cambiado ? Outcome::Changed : Outcome::Added;
}

RecordEditor::Outcome FrmMostrador2::deleteRecord(int) {
    // The section that a new number proposes may be another counter's.
    if (!isStored()) return Outcome::Refused;
    BorrarMostrador(counter);
    return Outcome::Deleted;
}

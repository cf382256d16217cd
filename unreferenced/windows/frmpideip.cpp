/*
 * Asks for a server's address and port and stores the address. table() restricts what can be typed
 * key by key, but store() still judges the whole: the port first, then the address, each failure
 * showing a message and leaving the window open. The window hides only after both have passed.
 */
#include "unreferenced/windows/frmpideip.h"

#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"
#include "platform/text/numbers.h"
#include "unreferenced/dialogs/servidora.h"
#include "unreferenced/windows/colours.h"

namespace {

using namespace notation;

constexpr int lowestPort = 1024, highestPort = 65535;

// The refuse function answers true for a key to be rejected, so the set lists what gets through:
// digits, colon, semicolon and dot. Both boxes share it and differ in the limit.
EntryRules keys(int limit) {
    return {.limit = limit,
            .refuse = [](QChar key, const QString&) { return !u"0123456789:;."_qs.contains(key); }};
}

Control prompt(int index, const char* words) {
    return label({"Label1", index}, words, {.centred = true}).bold().with(strip(0xFFFFE1, Qt::black));
}

// The cast is unchecked, so this may be attached to text boxes only.
void centred(QWidget& box) { static_cast<TextBox&>(box).setAlignment(Qt::AlignCenter); }

WindowTable table() {
    return {.name = "FrmpideIP",
            .title = "IP de la servidora",
            .body = column({
                prompt(0, "Por favor, indique la dirección IP de la balanza Servidora"),
                row({space(),
                     text("tXTip", {.characters = 18, .rules = keys(AnchoDireccionServidora)}).with(centred),
                     space()}),
                prompt(1, "Por favor, indique el puerto ethernet de la Servidora"),
                row({space(), text("Text1", {.characters = 6, .rules = keys(5), .text = "3306"}), space()}),
            }),
            .buttons = {button("Command1", "Conectar").bold()}};
}

}  // namespace

FrmpideIP::FrmpideIP() : Editor(table()) {
    setWindowFlags(Qt::Dialog);
    on(button("Command1"), [this] { store(); });
}

void FrmpideIP::store() {
    const double number = leadingNumber(port.text());
    // Both ends are valid: 1023 is refused, 1024 and 65535 pass.
    if (number < lowestPort || number > highestPort)
        return showMessage(LeerTextoIdioma(Txt::PuertoAltoNoValido), Icon::Critical);
    QString typed = address.text().left(AnchoDireccionServidora);
    const std::optional<QString> meant = NormalizarDireccionServidora(typed);
    // The box gets the text back before the verdict is tested, so after a refusal it shows the
    // text as the check left it.
    address.setText(typed);
    if (!meant) return showMessage(LeerTextoIdioma(Txt::HostNoValido), Icon::Critical);
    GuardarDireccionServidora(*meant);
    hide();
}

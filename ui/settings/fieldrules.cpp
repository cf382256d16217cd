#include "ui/settings/fieldrules.h"

#include "admin/settings/aceptar.h"
#include "core/texts/textos.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"

namespace settings {

namespace {

// --- Keys.

EntryRules only(const QString& keys) {
    const bool number = keys.contains(u'0');
    return {.refuse = [keys](QChar key, const QString&) { return !keys.contains(key); }, .number = number};
}

EntryRules patternLetters() {
    EntryRules rules = only("BCSTVX");
    rules.turn = [](QChar key) { return key.toUpper(); };
    return rules;
}

// The settings file can't hold them.
EntryRules noQuotes() {
    return {.refuse = [](QChar key, const QString&) { return key == u'"'; }};
}

// --- Checks.

bool isWithin(const QString& text, int lowest, int highest) {
    return leadingNumber(text) >= lowest && leadingNumber(text) <= highest;
}

bool isScalePort(const TextBox& box) { return box.text().isEmpty() || isWithin(box.text(), 1, 65535); }
bool isGatewayPort(const TextBox& box) { return isWithin(box.text(), 1024, 65535); }
bool isLabelType(const TextBox& box) { return leadingNumber(box.text()) <= 16; }

bool isWholeAddress(const TextBox& box) {
    const QStringList groups = box.displayText().split(u'.');
    return std::ranges::all_of(
        groups, [](const QString& group) { return !group.contains(u'_') && isWithin(group, 0, 255); });
}

// --- Tidying.

QString folder(const QString& text) { return SinBarraFinal(trimBlanks(text)); }
QString retries(const QString& text) { return text.count(u'.') < 2 && isWithin(text, 3, 9) ? text : "3"; }
QString oneIfEmpty(const QString& text) { return text.isEmpty() ? "1" : text; }

struct Field {
    const char* name;
    EntryRules keys = {};
    QString (*tidy)(const QString&) = nullptr;
    bool (*check)(const TextBox&) = nullptr;
    TextId refusal = {};
    Icon icon = Icon::None;
};

std::vector<Field> fields() {
    const EntryRules digitsAndPoint = only("0123456789."), scaleNumber = only("0123456789:;.");
    return {
        {"Text1", EntryRules::digits(2)},
        {"TxtPuerto", only("0123456789"), nullptr, isScalePort, Txt::PuertoNoValido},
        {"TxtPuertoPantallas", EntryRules::digits(5)},
        {"TxtPasarelaHost", {}, nullptr, isWholeAddress, Txt::HostNoValido, Icon::Warning},
        {"TxtPasarelaPort", digitsAndPoint, nullptr, isGatewayPort, Txt::PuertoPasarelaNoValido},
        {"TxtRetries", digitsAndPoint, retries},
        {"TxtFamiliaVacuno", EntryRules::digits(4)},
        {"TxtEtiquetaVacuno", EntryRules::digits(2), nullptr, isLabelType, Txt::TipoEtiquetaNoValido},
        {"TxtPathKD40", {}, folder},
        {"TxtDecimales", EntryRules::digits(2)},
        {"TxtEquipoN20", scaleNumber, oneIfEmpty},
        {"TxtEquipoLabel", scaleNumber, oneIfEmpty},
        {"TxtNombreTicket", patternLetters()},
        {"txtCI_TCP", EntryRules::digits(5)},
        {"txtCI_UDP", EntryRules::digits(5)},
        {"Txtdias", EntryRules::digits(2)},
        {"TxtCI_HORA", EntryRules::digits(2)},
        {"txtCI_MINUTO", EntryRules::digits(2)},
        {"TxtBackup", {}, folder},
        {"TxtBackupErase", EntryRules::digits(2)},
        {"TxtDbteclas", {}, SinBarraFinal},
        {"TxtMasterLPort", EntryRules::digits(5)},
    };
}

}  // namespace

void giveFieldRules(Window& window) {
    for (const Field& field : fields()) {
        TextBox& box = window.text(field.name);
        box.rules = field.keys;
        if (field.tidy)
            window.on(box, &TextBox::left, [&box, tidy = field.tidy] { box.setText(tidy(box.text())); });
        if (!field.check) continue;
        box.check = [&box, field] {
            if (field.check(box)) return true;
            showMessage(LeerTextoIdioma(field.refusal), field.icon);
            return false;
        };
    }
    for (const auto& line : window.array<TextBox>("TxtEjecutar")) line.control.rules = noQuotes();
}

}  // namespace settings

/*
 * Edits the cards of beef animals, each under a number. The boxes are bound to the members of
 * `record`: `showRecord()` fills it and has the boxes show it, and `storeRecord()` checks it and
 * writes it. The country boxes take a code, alone or with its name; a code that isn't in the list
 * is asked for through `PedirPais()`, after which the list is read again.
 */
#include "ui/masterdata/beef/fichas.h"

#include "database/master/paises.h"
#include "platform/forms/notation.h"
#include "platform/text/regional.h"
#include "ui/masterdata/beef/paises.h"

namespace {

using namespace notation;

constexpr int highestNumber = 999999;
// Places in the order of the country rows: birth, rearing, slaughter, cutting.
constexpr int slaughterCountry = 2, lastCountry = 3;

Control identity(Name name) { return text(name, {.characters = 21, .rules = {.limit = 20}}); }

Row countryRow(int index, TextId caption) {
    // Enter goes down the countries and from the last one to accept.
    const Name next = index == lastCountry ? Name("CmdAceptar") : Name("Combo1", index + 1);
    return {label({"Label1", index}, caption),
            editCombo({"Combo1", index}, {.characters = 20, .rules = EntryRules::digits(3), .enter = next})};
}

Row dateRow(int index, TextId caption) {
    return {label({"LblFecha", index}, caption),
            text({"MaskD", index}, {.characters = 9, .mask = "00/00/00;_"})};
}

WindowTable table() {
    return {
        .name = "frmFichasVacuno",
        .title = Txt::FichasVacuno,
        .body = column({
            row({label("Label3", Txt::NumeroFicha), keyBox("CmbIdentificacion", 3), space(),
                 widget<StateLabel>("LblInfo")}),
            row({frame("Frame1", {},
                       grid({
                           {label({"Label2", 0}, Txt::IdentificacionAnimal), identity("TxtAnimal")},
                           {label({"Label2", 1}, Txt::RsiSalaSacrificio), identity({"Text1", 0})},
                           {label({"Label2", 2}, Txt::RsiSalaDespiece), identity({"Text1", 1})},
                           {label({"Label2", 3}, Txt::Lote), identity({"TxtVerD", 3})},
                       })),
                 frame("Frame2", {},
                       grid({
                           countryRow(0, Txt::CodigoPaisNacimiento),
                           countryRow(1, Txt::CodigoPaisCrianza),
                           countryRow(2, Txt::CodigoPaisSacrificio),
                           countryRow(3, Txt::CodigoPaisDespiece),
                           dateRow(0, Txt::FechaNacimiento),
                           dateRow(2, Txt::FechaSacrificio),
                       }))}),
        }),
        .buttons = {button("CmdAceptar", Txt::Anadir), button("CmdBorrar", Txt::Borrar),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

// "724-España" from the list, or a bare "724".
PaisDeFicha countryIn(const QString& text) {
    // Only the first hyphen divides: "12-A-B" gives 12 and "A-B". Text without a number gives code
    // 0, so a code is always set.
    return {text.section(u'-', 0, 0).toInt(), text.section(u'-', 1).trimmed()};
}

QString dateText(QDate day) { return regional().date(day); }

// A place that is left open is missing from the text.
QDate dateIn(const QString& text) {
    // A full date has 8 signs with its slashes. "01/02/2" has 7 and gives an invalid date, which
    // `storeRecord()` refuses.
    return text.size() == 8 ? regional().readDate(text).value_or(QDate()) : QDate();
}

}  // namespace

frmFichasVacuno::frmFichasVacuno()
    : RecordEditor(
          table(),
          {.key = "CmbIdentificacion", .remove = "CmdBorrar", .keyMissing = Txt::IndiqueNumeroFicha}) {
    fields.bindText(text("TxtAnimal"), record.identificador);
    fields.bindText(text("Text1", 0), record.rsisacrificio);
    fields.bindText(text("Text1", 1), record.rsidespiece);
    fields.bindText(text("TxtVerD", 3), record.lote);
    fields.bind(born, record.fecha_nac, dateText, dateIn);
    fields.bind(slaughtered, record.fecha_sac, dateText, dateIn);
    for (auto [index, box] : countries) {
        // For birth and rearing a code 0 is shown as an empty box, for slaughter and cutting as
        // "0". A code that isn't set is empty in all four.
        const auto codeText = [showsZero = index >= slaughterCountry](const PaisDeFicha& country) {
            return country.codigo && (showsZero || *country.codigo) ? QString::number(*country.codigo)
                                                                    : QString();
        };
        fields.bind(box, record.paises[index], codeText, countryIn);
        box.check = [this, &box = box] { return attempt([&] { askUnknownCountry(box); }); };
    }
    keyList.check = [this] { return numberIsValid(); };
}

void frmFichasVacuno::load() {
    RecordEditor::load();
    // A failure here doesn't keep the window from loading; it only lacks the list of countries.
    attempt([this] { listCountries(); });
}

bool frmFichasVacuno::numberIsValid() {
    // An empty number passes, as the editor has its own message for a missing key. 999999 is
    // accepted, 1000000 is refused.
    const bool valid = key() == NoKey || (key() >= 1 && key() <= highestNumber);
    if (!valid) refuse(Txt::NumeroFichaNoValido);
    return valid;
}

// Fills the codes and the entries in one pass, so that `askUnknownCountry()` knows exactly the
// countries on offer.
void frmFichasVacuno::listCountries() {
    QStringList entries;
    knownCountries.clear();
    for (const RegPais& country : PaisesVivos()) {
        knownCountries.append(country.codigo);
        entries.append(QString::number(country.codigo) + '-' + country.valor);
    }
    for (auto [index, box] : countries) {
        // Held over the refill, so that a new list doesn't change what was entered.
        const QString held = box.text();
        box.fill(entries);
        box.setText(held);
    }
}

void frmFichasVacuno::askUnknownCountry(ComboBox& box) {
    const int code = *countryIn(box.text()).codigo;
    // An empty box reads as code 0, so it has to be let through before anyone is asked about that
    // code.
    if (box.text().isEmpty() || knownCountries.contains(code)) return;
    const std::optional<int> named = PedirPais(code, this);
    // Without an answer the unknown code is removed. This comes before `listCountries()`, which
    // keeps the text it finds and adds the new country to the known ones.
    box.setText(named ? QString::number(*named) : QString());
    listCountries();
}

bool frmFichasVacuno::showRecord(int number) {
    const auto found = LeerFichaVacuno(number);
    // A number without a card gets an empty record, so that nothing of the card shown before is
    // left in the boxes.
    record = found.value_or(RegFichaVacuno());
    fields.show();
    return found.has_value();
}

// Both dates are required, and the box with the wrong one is passed on with the message.
// Registrations left empty are stored as "0"; this is done only once the dates have passed.
RecordEditor::Outcome frmFichasVacuno::storeRecord(int number) {
    if (!record.fecha_nac.isValid()) return refuse(Txt::FechaNoValida, Icon::Critical, &born);
    if (!record.fecha_sac.isValid()) return refuse(Txt::FechaNoValida, Icon::Critical, &slaughtered);
    for (QString* registration : {&record.rsisacrificio, &record.rsidespiece})
        if (registration->isEmpty()) *registration = "0";
    return GuardarFichaVacuno(number, record) ? Outcome::Added : Outcome::Changed;
}

RecordEditor::Outcome frmFichasVacuno::deleteRecord(int number) {
    return BorrarFichaVacuno(number) ? Outcome::Deleted : Outcome::Refused;
}

/*
 * Deletes the sales totals of a range of days, daily or accumulated, after a confirmation. Each
 * end of the range can be entered in one box or in three; both kinds are built and filled, and a
 * marker file decides which is shown and read. The end is 0 for the first day and 1 for the last,
 * and part boxes are numbered 3 * end + part.
 */
#include "ui/admin/mantenimiento.h"

#include "admin/purge/purga.h"
#include "automation/endofday/findedia.h"
#include "core/texts/textos.h"
#include "langqn/txt/archive.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/text/regional.h"

namespace {

using namespace notation;

// One box for the whole date; or day, month and year, each in a box of its own.
Control dateBoxes(int end) {
    const auto part = [](int n) {
        // Numbers 2 and 5 are the years, with four digits; the others have two.
        const int digits = n % 3 == 2 ? 4 : 2;
        return text({"TxtFecha", n}, {.characters = digits + 1, .rules = EntryRules::digits(digits)});
    };
    return row({text({"TxtDesde", end}, {.characters = 9, .mask = "00/00/00"}),
                panel({"Frame1", end}, row(each(3 * end, 3 * end + 2, part)))});
}

WindowTable table() {
    return {
        .name = "frmMantenimiento",
        .title = Txt::MantenimientoTotales,
        .body = grid({
            {option({"Opttotal", 0}, Txt::BorrarTotalDiario)},
            {option({"Opttotal", 1}, Txt::BorrarTotalAcumulado)},
            {line()},
            {label({"Label1", 0}, Txt::DesdeFecha), dateBoxes(0), label({"Label1", 1}, Txt::HastaFecha),
             dateBoxes(1)},
        }),
        .buttons = {button("cmdespere", Txt::Aceptar, {.standard = true}),
                    closeButton("CmdSalir", Txt::Salir)},
    };
}

}  // namespace

frmMantenimiento::frmMantenimiento() : Editor(table()), singleBoxes(hasMarker("etc/l_date.txt")) {
    for (auto [end, box] : dates) box.setHidden(singleBoxes);
    for (auto [end, boxes] : array<QWidget>("Frame1")) boxes.setVisible(singleBoxes);
    on(button("cmdespere"), [this] { purge(); });
}

void frmMantenimiento::load() {
    kinds.choose(0);
    const QString today = regional().date(QDate::currentDate());
    for (auto [end, box] : dates) box.setText(today);
    // Box 4, the middle one of the last day, takes part 4 % 3 = 1 of the date.
    for (auto [n, box] : dateParts) box.setText(today.section('/', n % 3, n % 3));
}

QDate frmMantenimiento::enteredDate(int end) const {
    QStringList parts;
    for (int part = 0; part < 3; ++part) parts.append(dateParts[3 * end + part].text());
    // The parts are joined in the order in which load() split them, so both ways of entry are read
    // by the same rules. What is no date becomes an invalid QDate, which purge() refuses.
    return regional().readDate(singleBoxes ? parts.join('/') : dates[end].text()).value_or(QDate());
}

void frmMantenimiento::purge() {
    const QDate first = enteredDate(0), last = enteredDate(1);
    // A single day, with both ends equal, is allowed.
    if (!first.isValid() || !last.isValid() || last < first)
        return showMessage(LeerTextoIdioma(Txt::FechaNoValida), Icon::Critical);
    const QString days = LeerTextoIdioma(Txt::ConfirmarBorrarVentas)
                             .arg(first.toString(u"dd/MM/yyyy"), last.toString(u"dd/MM/yyyy"));
    // The two dates have already filled their places in the text, so the number goes into the one
    // still open.
    if (!askYesNo(days.arg(TiquetsEntre(first, last)), Icon::Warning, false)) return;
    const QStringList failed =
        PurgarTotales({.desde = first, .hasta = last, .acumulado = kinds.chosen() == 1, .copiar = true});
    // Success is announced only when there is no notice about failures to show instead.
    showMessage(AvisoDeFallidos(failed).value_or(
        Message{LeerTextoIdioma(Txt::OperacionRealizada), Icon::Information}));
}

#include "ui/admin/mantenimiento.h"

#include "admin/purge/purga.h"
#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/text/regional.h"

namespace {

constexpr int boxWidth = 36;

// Day, month and year, each in a box of its own.
std::vector<Control> dateBoxes(int end) {
    std::vector<Control> boxes;
    for (int part = 0; part < 3; ++part)
        boxes.push_back({Kind::Text, "TxtFecha", 3 * end + part, cell(0, part), 0, {.limit = 2}});
    return boxes;
}

const WindowTable table{
    .name = "frmMantenimiento",
    .text = 282,
    .controls =
        {
            {Kind::Option, "Opttotal", 0, cell(0, 0, 1, 4), 1518},
            {Kind::Option, "Opttotal", 1, cell(1, 0, 1, 4), 1519},
            {Kind::Line, "Line1", -1, cell(2, 0, 1, 4)},
            {Kind::Label, "Label1", 0, cell(3, 0), 87},
            {Kind::Masked, "TxtDesde", 0, cell(3, 1), 0, {.mask = "00/00/00", .characters = 9}},
            {Kind::Frame, "Frame1", 0, cell(3, 1), 0, {}, dateBoxes(0)},
            {Kind::Label, "Label1", 1, cell(3, 2), 88},
            {Kind::Masked, "TxtDesde", 1, cell(3, 3), 0, {.mask = "00/00/00", .characters = 9}},
            {Kind::Frame, "Frame1", 1, cell(3, 3), 0, {}, dateBoxes(1)},
            {Kind::Line, "Line1", 1, cell(4, 0, 1, 4)},
            {Kind::Button, "cmdespere", -1, cell(5, 0, 1, 2), 287, {.standard = true}},
            {Kind::Button, "CmdSalir", -1, cell(5, 2, 1, 2), 7, {.cancel = true}},
        },
};

}  // namespace

frmMantenimiento::frmMantenimiento() : Editor(table), singleBoxes(hasMarker("etc/l_date.txt")) {
    for (int box = 0; box < 6; ++box) text("TxtFecha", box).setFixedWidth(boxWidth);
    on("cmdespere", [this] { purge(); });
    on("CmdSalir", [this] { unload(); });
}

void frmMantenimiento::load() {
    get<OptionButton>("Opttotal", 0).setChecked(true);
    const QDate today = QDate::currentDate();
    for (int end = 0; end < 2; ++end) {
        get<QLineEdit>("TxtDesde", end).setText(regional().date(today));
        const QStringList parts = regional().date(today).split('/');
        for (int part = 0; part < 3; ++part) text("TxtFecha", 3 * end + part).setText(parts[part]);
        find("TxtDesde", end)->setHidden(singleBoxes);
        find("Frame1", end)->setVisible(singleBoxes);
    }
}

QDate frmMantenimiento::enteredDate(int end) const {
    QString written = get<QLineEdit>("TxtDesde", end).text();
    if (singleBoxes) {
        QStringList parts;
        for (int part = 0; part < 3; ++part) parts.append(text("TxtFecha", 3 * end + part).text());
        written = parts.join('/');
    }
    return regional().readDate(written).value_or(QDate());
}

void frmMantenimiento::purge() {
    const QDate first = enteredDate(0), last = enteredDate(1);
    if (!first.isValid() || !last.isValid() || last < first)
        return showMessage(LeerTextoIdioma(506), Icon::Critical);
    const bool done = attempt([&] {
        PurgarTotales({.desde = first,
                       .hasta = last,
                       .acumulado = get<OptionButton>("Opttotal", 1).isChecked(),
                       .copiar = true});
    });
    if (done) showMessage(LeerTextoIdioma(362), Icon::Information);
}

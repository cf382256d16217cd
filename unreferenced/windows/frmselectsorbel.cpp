/*
 * Lets a caller choose one group of scales from a combo box. Show() has LoadData() read the
 * systems afresh and fill the box, then waits until the window closes. Accepting puts the entry's
 * position into the static SelectedSys, from which SysNumber() can read it after the window is
 * gone.
 */
#include "unreferenced/windows/frmselectsorbel.h"

#include "core/texts/textos.h"
#include "platform/forms/notation.h"
#include "scale/link/sistemassorbel.h"
#include "unreferenced/windows/colours.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "FrmSelectSorbel",
            .title = "Tessel +",
            .body = column({
                label("Label1", Txt::SeleccioneSistemaBalanzas, {.characters = 40, .centred = true})
                    .bold()
                    .with(strip(0x000080, 0xFFFFC0)),
                combo("Combo1"),
            }),
            .buttons = {button({"Command1", 1}, Txt::Aceptar), closeButton({"Command1", 0}, Txt::Cancelar)}};
}

// A system without scales has none.
QStringList systemsWithScales() {
    // Skipped systems leave no gap, so a position counts the entries kept. The blank in "% d" puts
    // a space before a number that is not negative: scales 3 and 4 give " 3 ,  4".
    QStringList all;
    for (const SistemaSorbel& system : std::as_const(SistemasSorbel)) {
        QStringList scales;
        for (const int scale : system.Balanzas) scales.append(QString::asprintf("% d", scale));
        if (!scales.isEmpty()) all.append(scales.join(" , "));
    }
    return all;
}

}  // namespace

FrmSelectSorbel::FrmSelectSorbel() : Editor(table()) {
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
    on(accept, [this] {
        // Read before unload(), while the combo box is sure to exist.
        SelectedSys = systems.currentIndex();
        unload();
    });
}

void FrmSelectSorbel::LoadData() {
    // Stays -1 unless the user accepts, which tells a cancelled choice from entry 0.
    SelectedSys = -1;
    LeerSistemas();
    const QStringList found = systemsWithScales();
    systems.fill(found.isEmpty() ? QStringList{"(no system)"} : found);
    systems.setCurrentIndex(0);
    // Without a system the box holds a mere placeholder, which must not be accepted as entry 0.
    systems.setEnabled(!found.isEmpty());
    accept.setEnabled(!found.isEmpty());
}

// Until Show() is called, SysNumber() gives "0"; LoadData() then replaces this start value with
// -1.
ClsSelectSorbel::ClsSelectSorbel() {
    form<FrmSelectSorbel>();
    FrmSelectSorbel::SelectedSys = 0;
}

ClsSelectSorbel::~ClsSelectSorbel() {
    if (isLoaded<FrmSelectSorbel>()) form<FrmSelectSorbel>().unload();
}

void ClsSelectSorbel::Show() {
    FrmSelectSorbel& window = form<FrmSelectSorbel>();
    window.LoadData();
    window.showAndWait(nullptr);
}

QString ClsSelectSorbel::SysNumber() const { return QString::number(FrmSelectSorbel::SelectedSys); }

/*
 * Keeps the version boxes consistent: handlers tick what a choice requires, and tick a box again
 * when another choice still needs it.
 */
#include "ui/settings/versions.h"

namespace settings {

Versions::Versions(Window& window) : window(window) {
    window.on(versionL, [this] {
        if (!versionL.isChecked()) return;
        beef.setChecked(true);
        versionD.setChecked(true);
        twentyLines.setChecked(true);
    });
    window.on(versionD, [this] {
        twentyLines.setChecked(true);
        customers.setChecked(true);
    });
    window.on(beef, [this] { followBeef(); });
    window.on(twentyLines, [this] {
        // Undoes the clearing: this box cannot stay empty while beef or customers is ticked.
        if (beef.isChecked() || customers.isChecked()) twentyLines.setChecked(true);
    });
    window.on(customers, [this] {
        if (customers.isChecked()) return twentyLines.setChecked(true);
        if (versionD.isChecked() && beef.isChecked()) customers.setChecked(true);
    });
}

void Versions::show(Draft& draft) {
    ParametrosTienda& s = draft.values;
    draft.show(customers, s.VersionDClientes);
    draft.show(versionD, s.VacunoVersionD);
    // One stored flag fills both option buttons: versionD shows it, beforeD its opposite.
    beforeD.setChecked(!s.VacunoVersionD);
    draft.show(beef, s.UsarFichasVacuno);
    draft.show(twentyLines, s.Usar20Lineas);
    draft.show(versionL, s.VersionL000);
}

void Versions::followBeef() {
    const bool on = beef.isChecked();
    if (on) twentyLines.setChecked(true);
    enable(ofBeef, on);
    if (!on) return beforeD.setChecked(false);
    // With beef ticked, one of the two options has to be chosen; versionD is taken unless beforeD
    // already is.
    if (!beforeD.isChecked()) versionD.setChecked(true);
}

}  // namespace settings

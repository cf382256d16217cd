/*
 * Reacts to boxes of the settings window by enabling, clearing or filling others. The constructor
 * ties the handlers first, so when showLinks checks a box from the draft, its dependents follow as
 * after a click.
 */
#include "ui/settings/dependents.h"

#include "core/settings/ficheroparametros.h"

namespace settings {

Dependents::Dependents(Window& window) : window(window) {
    window.on(erase, [this] {
        for (CheckBox* box : withErase) offer(*box, erase.isChecked());
    });
    window.on(cycle, [this] { followCycle(); });
    window.on(tray, [this] { followTray(); });
    window.on(fileLink, [this] { followFileLink(); });
    window.on(screens, [this] { screensPort.setEnabled(screens.isChecked()); });
    window.on(totals, [this](int index) {
        constexpr int kinds = 4;  // of the network; the local ones follow
        // Turning on box 1 also turns on box 5; turning it off leaves 5 as it is.
        if (index < kinds && totals[index].isChecked()) totals[index + kinds].setChecked(true);
    });
}

void Dependents::showLinks(Draft& draft) {
    draft.show(screens, draft.values.PantallasRemotas);
    draft.show(fileLink, draft.values.EnlaceZerbal);
    draft.take(socketLink, draft.asked.enlaceSocket);
}

void Dependents::followCycle() {
    enable(ofCycle, cycle.isChecked());
    // Overwrites what the box holds, so a stored interval must be shown after this.
    if (cycle.isChecked()) interval.setText(IntervaloUsual);
}

void Dependents::followTray() { offer(startInTray, tray.isChecked()); }

void Dependents::followFileLink() {
    if (fileLink.isChecked()) socketLink.setChecked(false);
    fileLinkOptions.setEnabled(fileLink.isChecked());
}

}  // namespace settings

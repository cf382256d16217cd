#include "ui/settings/systems.h"

#include "core/texts/textos.h"

namespace settings {

Systems::Systems(Window& window) : window(window) {
    window.on(highRange, [this] {
        if (highRange.isChecked()) enable(ofHighRange, true);
    });
    window.on(concentrator, [this] { followConcentrator(); });
    window.on(network, [this] { followNetwork(); });
    window.on(orbel, [this] { followOrbel(); });
    window.on(printing, [this] { followPrinting(); });
    window.on(printModels, [this](int model) { printOrders.setVisible(model == LQ7Zb); });
    window.on(gateway, [this] { followGateway(); });
    window.on(ethernet, [this] { useEthernet(true); });
    window.on(serial, [this] { useEthernet(false); });
    watchOrbel();
}

void Systems::watchOrbel() {
    window.on(slow, [this] {
        if (speedCounts() && slow.isChecked()) fast.setChecked(false);
    });
    window.on(fast, [this] {
        if (speedCounts() && fast.isChecked()) slow.setChecked(false);
    });
    window.on(newProtocol, [this] {
        if (!orbel.isChecked() || newProtocol.isChecked()) return;
        for (CheckBox* box : {&alphanumeric, &keys31, &keys47}) box->setChecked(false);
    });
    window.on(alphanumeric, [this] {
        if (!orbel.isChecked()) return;
        const bool on = alphanumeric.isChecked();
        keys31.setChecked(on);
        on ? newProtocol.setChecked(true) : keys47.setChecked(false);
    });
    window.on(keys31, [this] { followAlphabet(keys31, keys47); });
    window.on(keys47, [this] { followAlphabet(keys47, keys31); });
}

void Systems::showLowRange(Draft& draft) {
    ParametrosTienda& s = draft.values;
    draft.show(printing, s.UsarLQ7);
    draft.show(network, s.UsarZemoNet);
    draft.show(orbel, s.UsarOrbelBX);
    draft.show(slow, s.Orbel9600);
    draft.show(fast, s.Orbel19200);
    draft.show(newProtocol, s.OrbelNuevoProtocolo);
    // Only ticked: clearing one of the pair would tick the other.
    const std::pair<CheckBox&, bool&> alphabet[] = {
        {alphanumeric, s.OrbelAlfa}, {keys31, s.Orbel31R}, {keys47, s.Orbel47R}};
    for (const auto& [box, on] : alphabet) {
        draft.take(box, on);
        if (on && s.UsarOrbelBX) box.setChecked(true);
    }
}

void Systems::showRemoteAccess(Draft& draft) {
    draft.show(modem, draft.values.UsarModem);
    draft.show(gateway, draft.values.UsarPasarela);
}

void Systems::showHighRange(Draft& draft) {
    ParametrosTienda& s = draft.values;
    draft.show(highRange, s.UsarWeylo);
    draft.show(preservation, s.UsarGruposConservacion);
    draft.show(concentrator, s.UsarKD40);
    draft.show(ethernet, s.WeyloPorEthernet);
    draft.take(serial, draft.asked.weyloPorSerie);
}

// The modem serves one family alone.
void Systems::shareModem(CheckBox& system, const QList<CheckBox*>& others) {
    if (!system.isChecked()) {
        system.setEnabled(true);
        for (CheckBox* other : others) other->setEnabled(true);
    } else if (modem.isChecked()) {
        for (CheckBox* other : others) other->setEnabled(false);
        for (CheckBox* other : others) other->setChecked(false);
    }
}

void Systems::followConcentrator() {
    if (!concentrator.isChecked()) concentratorModels[0].setChecked(true);
    for (const auto& model : concentratorModels) model.control.setEnabled(concentrator.isChecked());
    shareModem(concentrator, {&highRange, &network, &orbel, &printing});
}

void Systems::followNetwork() {
    enable(ofNetwork, network.isChecked());
    shareModem(network, {&highRange, &concentrator, &orbel, &printing});
    n20.setChecked(true);
}

void Systems::followOrbel() {
    const bool on = orbel.isChecked();
    orbelFrame.setEnabled(on);
    shareModem(orbel, {&highRange, &network, &concentrator, &printing});
    const bool othersPreserve =
        highRange.isChecked() || (concentrator.isChecked() && !concentratorModels[1].isChecked());
    if (on || !othersPreserve) preservation.setEnabled(on);
    for (CheckBox* box : {&slow, &fast, &newProtocol, &alphanumeric, &keys31, &keys47}) offer(*box, on);
}

void Systems::followPrinting() {
    const bool on = printing.isChecked();
    for (const auto& model : printModels) model.control.setEnabled(on);
    if (on) printModels[0].setChecked(true);
    printFrame.setEnabled(on);
    shareModem(printing, {&highRange, &network, &orbel, &concentrator});
}

void Systems::followGateway() {
    const bool on = gateway.isChecked();
    if (on && modem.isChecked()) {
        showMessage(LeerTextoIdioma(Txt::PasarelaConModem));
        return gateway.setChecked(false);
    }
    enable(ofGateway, on);
    if (!modem.isChecked()) concentratorLinks[0].setEnabled(!on);
    if (on) concentratorLinks[1].setChecked(true);
}

// An alphanumeric scale has one of the two keyboards, any other has neither.
void Systems::followAlphabet(CheckBox& box, CheckBox& other) {
    if (!alphanumeric.isChecked() || !orbel.isChecked()) return box.setChecked(false);
    other.setChecked(!box.isChecked());
}

void Systems::useEthernet(bool on) {
    enable(ofEthernet, on);
    serialLine.setEnabled(!on);
}

bool Systems::speedCounts() const {
    return orbel.isChecked() || (Parametros.UsarLQ7 && Parametros.TipoLQ7 == LQ7Lcd);
}

}  // namespace settings

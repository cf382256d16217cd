/*
 * Finds the controls of one settings window by name, holds them as references and groups, and
 * declares the methods that work on them. The lookups are member initialisers and run before the
 * constructor's body, so the window has to be able to hand out its controls when a Systems is
 * made, and has to outlive it. Callers use the three public methods, in the order of their
 * declaration.
 */
#pragma once
#include "ui/settings/draft.h"

namespace settings {

// The five families of scales, and the modem and the gateway through which they may be reached.
class Systems {
  public:
    explicit Systems(Window& window);

    // In this order: with the modem, only the concentrator switches the others off.
    void showLowRange(Draft& draft);
    void showRemoteAccess(Draft& draft);
    void showHighRange(Draft& draft);

  private:
    void watchOrbel();
    void followConcentrator();
    void followNetwork();
    void followOrbel();
    void followPrinting();
    void followGateway();
    void followAlphabet(CheckBox& box, CheckBox& other);
    void useEthernet(bool on);
    void shareModem(CheckBox& system, const QList<CheckBox*>& others);
    bool speedCounts() const;

    // Stays ahead of the controls: members are initialised in the order of their declaration, and
    // the initialisers below use this reference.
    Window& window;
    CheckBox& highRange = window.check("ChkGamaAlta");
    CheckBox& concentrator = window.check("ChkKD40");
    CheckBox& network = window.check("ChkZemoNet");
    CheckBox& orbel = window.check("ChkZemoLabel");
    CheckBox& printing = window.check("ChkZemoPrint");
    CheckBox& modem = window.check("ChkModem");
    CheckBox& gateway = window.check("ChkPasarela");
    CheckBox& preservation = window.check("ChkGruposConservacion");

    // ChkFichaVacuno is also the box that Versions holds as beef. Given the same window, both
    // classes act on one control.
    const Widgets ofHighRange = widgets(window, {"ChkFichaVacuno", "Frame14"});
    OptionButton& ethernet = window.option("OptTCPIP");
    OptionButton& serial = window.option("OPTRS232");
    const Widgets ofEthernet = widgets(window, {"Label1", "TxtPuerto", "ChkMultiSorbel"});
    QWidget& serialLine = window.get<QWidget>("Frame4");

    Controls<OptionButton> concentratorModels = window.array<OptionButton>("OptKD40");
    Controls<OptionButton> concentratorLinks = window.array<OptionButton>("OptKD40Comu");
    const Widgets ofGateway = widgets(window, {"TxtPasarelaHost", "Label44", "Label45", "TxtPasarelaPort"});

    // The same control as OptZEMO(1) in the group below, held singly too so that it can be read or
    // set without the rest.
    OptionButton& n20 = window.option("OptZEMO", 1);
    const Widgets ofNetwork = widgets(window, {"OptZEMO(0)", "OptZEMO(1)", "Frame3"});

    QWidget& orbelFrame = window.get<QWidget>("Frame23");
    CheckBox& slow = window.check("Option3");
    CheckBox& fast = window.check("option4");
    CheckBox& newProtocol = window.check("CheckOrbelNew");
    CheckBox& alphanumeric = window.check("CheckOrbelAlfa");
    CheckBox& keys31 = window.check("Check31R");
    CheckBox& keys47 = window.check("Check47R");

    Controls<OptionButton> printModels = window.array<OptionButton>("OptLQ7");
    QWidget& printFrame = window.get<QWidget>("Frame30");
    CheckBox& printOrders = window.check("ChkPedidoLQ7");
};

}  // namespace settings

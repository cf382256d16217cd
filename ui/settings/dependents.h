/*
 * Holds the controls that steer each other, found once by name at construction. The window must
 * have them by then and must outlive this object, which keeps references to them.
 */
#pragma once
#include "ui/settings/draft.h"

namespace settings {

// Options of the daily work that enable or disable others.
class Dependents {
  public:
    explicit Dependents(Window& window);
    void showLinks(Draft& draft);
    // Public because load() also calls it: a tray box that stays unchecked sets off no handler.
    void followTray();

  private:
    void followCycle();
    void followFileLink();

    // Must stay the first member, since the initialisers below use it in order of declaration.
    Window& window;
    CheckBox& erase = window.check("ChkBorrarTotalGA");
    const QList<CheckBox*> withErase{&window.check("ChkGaReinit"), &window.check("ChkBorrarTotalKD40"),
                                     &window.check("ChkBorrarEti"), &window.check("ChkParked")};
    Controls<CheckBox> totals = window.array<CheckBox>("ChkTotalesGamaAlta");
    CheckBox& cycle = window.check("ChkContinua");
    ComboBox& interval = window.combo("TxtIntervalo");
    const Widgets ofCycle = widgets(window, {"LblIntervalo", "TxtIntervalo", "ChkEnvioContinuo"});
    CheckBox& tray = window.check("ChkIconificar");
    CheckBox& startInTray = window.check("ChkIconificarInicio");
    CheckBox& screens = window.check("ChkPantallas");
    TextBox& screensPort = window.text("TxtPuertoPantallas");
    CheckBox& fileLink = window.check("ChkZerbal");
    CheckBox& socketLink = window.check("ChkCrandex");
    QWidget& fileLinkOptions = window.get<QWidget>("Frame21");
};

}  // namespace settings

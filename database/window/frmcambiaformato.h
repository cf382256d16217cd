#pragma once
#include "core/window/editor.h"

// Upgrades the shop database when it is loaded, and closes when that is done. The program itself calls
// CambiarFormatoBase() without this window.
class FrmCambiaFormato : public Editor {
    Q_OBJECT
  public:
    FrmCambiaFormato();
    void load() override;

    bool Aceptado = false, Cancelado = false;

  protected:
    void closeRequested(CloseReason) override {}
};

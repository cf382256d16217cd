#pragma once
#include "auxiliary/listings/listados.h"
#include "platform/forms/window.h"

// How the listing of articles is to be ordered. Only its button leaves it.
class FrmOrdenar : public Window {
    Q_OBJECT
  public:
    FrmOrdenar();
    OrdenArticulos elegido() const { return OrdenArticulos(opciones.chosen()); }

  protected:
    void closeRequested(CloseReason motivo) override;

  private:
    Controls<OptionButton> opciones = array<OptionButton>("Option1");
};

// Without a user: by code.
OrdenArticulos PedirOrdenArticulos();

#pragma once
#include "auxiliary/listings/listados.h"
#include "core/window/editor.h"

// How the listing of articles is to be ordered. Only its button leaves it.
class FrmOrdenar : public Editor {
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

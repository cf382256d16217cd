#pragma once
#include "platform/forms/window.h"

// `FrmSplash`: stands while a listing is prepared.
class AvisoInforme : public Window {
    Q_OBJECT
  public:
    AvisoInforme();
    void mostrar();  // returns when it is painted
};

#pragma once
#include "platform/forms/window.h"

// The about box `frmSplash`: the program's version and that of the import control.
class AcercaDe : public Window {
    Q_OBJECT
  public:
    AcercaDe();
};

#pragma once
#include "core/window/editor.h"

// The about box `frmSplash`: the program's version and that of the import control.
class AcercaDe : public Editor {
    Q_OBJECT
  public:
    AcercaDe();
};

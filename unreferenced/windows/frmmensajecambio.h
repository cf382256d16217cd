#pragma once
#include "platform/forms/window.h"

// Tells that a shop database of an older format is about to be converted. The user goes on, or ends the
// program.
class FrmMensajeCambio : public Window {
  public:
    FrmMensajeCambio();

  private:
    void speak(int flag);

    Label& notice = label("Label1");
    Button& goOn = button("Command1");
    Button& cancel = button("Command2");
};

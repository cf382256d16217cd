#pragma once
#include "platform/forms/window.h"

// Asks for the address of the server scale. It hides when that is stored; the port is only checked.
class FrmpideIP : public Window {
  public:
    FrmpideIP();

  private:
    void store();

    TextBox& address = text("tXTip");
    TextBox& port = text("Text1");
};

#pragma once
#include "core/window/editor.h"

// Asks for the address of the server scale. It hides when that is stored; the port is only checked.
class FrmpideIP : public Editor {
  public:
    FrmpideIP();

  private:
    void store();

    TextBox& address = text("tXTip");
    TextBox& port = text("Text1");
};

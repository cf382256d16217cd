#pragma once
#include "unreferenced/socket/lineserver.h"

// The link on which the label editor reaches the program, for as long as it lives. It takes one message,
// answers nothing and ends the connection.
class FrmEtikor {
  public:
    static constexpr int Puerto = 4455;
    FrmEtikor();

  private:
    LineServer server;
};

#pragma once
#include "core/state/estado.h"
#include "unreferenced/socket/lineserver.h"

// The server of the remote orders, on the port of the settings for as long as it lives. The program is busy
// while a client is connected; one that stays silent for `espera` is dropped.
class FrmRemoto {
  public:
    explicit FrmRemoto(std::chrono::milliseconds espera = std::chrono::seconds(60));

  private:
    std::optional<SistemaOcupado> busy;
    LineServer server;
};

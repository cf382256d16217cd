#include "unreferenced/socket/frmremoto.h"

#include "core/state/parametros.h"
#include "unreferenced/remote/protocolo.h"

FrmRemoto::FrmRemoto(std::chrono::milliseconds espera)
    : server(Parametros.PuertoPantallas, {.name = "FrmRemoto",
                                          .answer = ProcesarOrdenRemota,
                                          .connectionChanged =
                                              [this](bool connected) {
                                                  busy.reset();
                                                  if (connected) busy.emplace();
                                              },
                                          .patience = espera}) {}

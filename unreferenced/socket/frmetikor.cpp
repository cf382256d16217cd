#include "unreferenced/socket/frmetikor.h"

FrmEtikor::FrmEtikor()
    : server(Puerto, {.name = "FrmEtikor", .answer = [](const QString&) { return std::nullopt; }}) {}

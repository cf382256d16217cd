#pragma once
#include <QDate>
#include <optional>

#include "platform/doors/doors.h"

// The files for the Olmera chain. Neither export changes the shop.

// One day's sales (none given: today's), from the shop or else from its month's archive, into
// "c:\2024\05\17\T3". Gives what the user has to be told when it fails; the log tells why.
std::optional<Message> ExportarVentasOlmera(QDate dia = {});

// `fart-flp.dat` beside the program: the articles that are deleted or wait to be sent. It throws.
void ExportarArticulosOlmera();

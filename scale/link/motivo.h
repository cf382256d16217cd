#pragma once
#include "platform/link/scaledatabase.h"

// What went wrong with a scale, in the words of whoever stands beside it.
QString MotivoSinRespuesta(const QString& balanza);
QString MotivoOtraBalanza(const QString& balanza);  // another machine has its address now
QString Motivo(const std::exception& error);        // of its database, or of the shop's own files

/*
 * Puts a time before each trace line and appends it to the log, at once or, while a GatheredTrace
 * lives, at its write() or its end. The buffer and the flag belong to the whole process, so two
 * such objects mustn't overlap: the end of one would stop the gathering for both.
 */
#include "importcontrol/state/trace.h"

#include <utility>

#include "core/log/log.h"
#include "core/log/reunido.h"
#include "importcontrol/state/state.h"

namespace {

QString waiting;
bool gathering = false;

void writeWaiting() {
    if (!waiting.isEmpty()) AnadirAlLog(EstadoImport.Ajustes.PathKRW, std::exchange(waiting, {}));
}

}  // namespace

void EscribirTraza(const QString& texto) {
    waiting.append(FechaLog()).append(u"-->").append(texto).append(u"\r\n");
    if (!gathering) writeWaiting();
}

GatheredTrace::GatheredTrace() { gathering = true; }

GatheredTrace::~GatheredTrace() {
    gathering = false;
    writeWaiting();
}

void GatheredTrace::write() { writeWaiting(); }

/*
 * Buffers trace lines and hands them to the log in PathKRW, directly or, under a GatheredTrace, in
 * one piece at write() or at its end.
 */
#include "importcontrol/trace.h"

#include <ctime>
#include <utility>

#include "core/log/log.h"
#include "importcontrol/state.h"
#include "platform/text/regional.h"

namespace {

QString waiting;
bool gathering = false;

// Formats the time again only when the second has changed, so a burst of lines shares one text.
// The reference is to that shared text, which a later call may change.
const QString& now() {
    static std::time_t second = 0;
    static QString text;
    if (const std::time_t current = std::time(nullptr); current != second) {
        second = current;
        text = regional().dateTime(QDateTime::fromSecsSinceEpoch(current));
    }
    return text;
}

void writeWaiting() {
    if (!waiting.isEmpty()) AnadirAlLog(EstadoImport.Ajustes.PathKRW, std::exchange(waiting, {}));
}

}  // namespace

void EscribirTraza(const QString& texto) {
    waiting.append(now()).append(u"-->").append(texto).append(u"\r\n");
    if (!gathering) writeWaiting();
}

GatheredTrace::GatheredTrace() { gathering = true; }

GatheredTrace::~GatheredTrace() {
    gathering = false;
    writeWaiting();
}

void GatheredTrace::write() { writeWaiting(); }

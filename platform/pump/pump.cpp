/*
 * Handles events in the middle of long work and puts off what must not happen there. Each living
 * PumpLevel raises one shared counter, and HacerEventos() holds one while Qt handles events, so
 * handlers that pump nest. When the last level ends, a zero timer runs the postponed works from
 * the event loop.
 */
#include "platform/pump/pump.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>
#include <QTimer>
#include <vector>

#include "platform/data/database.h"
#include "platform/pump/backgroundtask.h"

namespace {

int depth = 0;
std::vector<std::function<void()>> postponed;

void runPostponed() {
    // The timer may fire inside a new pump; the list then waits for the end of that one.
    if (depth > 0) return;
    // A work may postpone another; taking the list out first keeps this loop's iterators valid.
    auto works = std::move(postponed);
    postponed.clear();
    for (auto& work : works) work();
}

}  // namespace

void HacerEventos() {
    static int calls = 0;
    calls = (calls + 1) % 6;
    QThread::msleep(calls == 0 ? 2 : 1);
    if (!QCoreApplication::instance() || anyTransactionOpen() || yieldBackgroundTask()) return;
    const PumpLevel level;
    QCoreApplication::processEvents();
}

int pumpDepth() { return depth; }

PumpLevel::PumpLevel() { ++depth; }

PumpLevel::~PumpLevel() {
    if (--depth == 0 && !postponed.empty()) QTimer::singleShot(0, qApp, runPostponed);
}

void whenPumpIsIdle(std::function<void()> work) {
    postponed.push_back(std::move(work));
    if (depth == 0) QTimer::singleShot(0, qApp, runPostponed);
}

void pumpFor(int milliseconds, const std::function<bool()>& done) {
    for (const QDeadlineTimer end(milliseconds); !(done && done()) && !end.hasExpired();) HacerEventos();
}

/*
 * Runs a handler as an unattended background task whenever a QTimer expires. The fields hold the
 * wanted setting and apply() brings the clock in line with it; a change made while the handler
 * runs waits there until finish calls apply().
 */
#include "core/state/temporizadores.h"

#include <QScopeGuard>

#include "platform/doors/unattended.h"
#include "platform/pump/backgroundtask.h"

void Temporizador::Ajustar(bool encender, int milisegundos) {
    activo = encender && milisegundos > 0;
    intervalo = milisegundos;
    if (!running) apply();
}

void Temporizador::apply() {
    if (!activo) {
        if (clock) clock->stop();
        return;
    }
    if (!clock) {
        clock = std::make_unique<QTimer>();
        clock->callOnTimeout([this] { expire(); });
    }
    static const int speed = qMax(1, qEnvironmentVariableIntValue("TESSELQN_TIMER_SPEED"));
    // At speed 100 an interval of 50 gives 0, raised to 1, since a zero timeout would fire on each
    // pass of the event loop.
    clock->start(qMax(1, intervalo / speed));
}

void Temporizador::expire() {
    const auto finish = [this] {
        running = false;
        apply();
    };
    running = true;
    clock->stop();
    // Covers a task that fails to start by throwing. Once it has started, its own guard does the
    // same work, so this one is dismissed.
    auto notStarted = qScopeGuard(finish);
    startBackgroundTask([this, finish] {
        const auto done = qScopeGuard(finish);
        runUnattended("Temporizador", AlVencer);
    });
    notStarted.dismiss();
}

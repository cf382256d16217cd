#include "core/state/temporizadores.h"

#include <QScopeGuard>

#include "platform/doors/unattended.h"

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
    clock->start(intervalo);
}

void Temporizador::expire() {
    clock->stop();
    running = true;
    const auto resume = qScopeGuard([this] {
        running = false;
        apply();
    });
    runUnattended("Temporizador", AlVencer);
}

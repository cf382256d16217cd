#include "app/signals.h"

#include <fcntl.h>
#include <unistd.h>

#include <QCoreApplication>
#include <QSocketNotifier>
#include <csignal>

#include "core/ending/fin.h"
#include "core/state/estado.h"
#include "ui/main/corvane.h"

namespace {

int ends[2];  // the handler writes, the event loop reads

void passOn(int) {
    const char byte = 0;
    [[maybe_unused]] const auto written = write(ends[1], &byte, 1);
}

}  // namespace

void endInOrderOnSignals() {
    if (pipe2(ends, O_CLOEXEC | O_NONBLOCK) != 0) return;
    auto* notifier = new QSocketNotifier(ends[0], QSocketNotifier::Read, QCoreApplication::instance());
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [] {
        if (isLoaded<frmCorvane>()) AnotarSalida(CloseReason::Killed);
        // A job that was cut off isn't done.
        FinalizarPrograma(true, Estado.TrabajoSinTerminar ? 1 : 0);
    });
    struct sigaction action = {};
    action.sa_handler = passOn;
    action.sa_flags = SA_RESTART;
    for (int signal : {SIGTERM, SIGINT}) sigaction(signal, &action, nullptr);
    // Under nohup the program is to outlive its terminal.
    if (struct sigaction inherited;
        sigaction(SIGHUP, nullptr, &inherited) == 0 && inherited.sa_handler != SIG_IGN)
        sigaction(SIGHUP, &action, nullptr);
}

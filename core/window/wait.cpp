/*
 * Shows two lines about a running operation and keeps them painted while it blocks the program. A
 * timer, started on loading and stopped on unloading, repaints each second when events run, and
 * tell() paints by itself when they don't.
 */
#include "core/window/wait.h"

#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "frmWAIT",
        .title = "Wait a minute...",
        .body = places({
            note("Label1").points(12).at(120, 240, 7815, 375),
            note("Label2").points(12).at(120, 960, 7815, 495),
        }),
    };
}

}  // namespace

frmWAIT::frmWAIT() : Editor(table()) {
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint |
                   Qt::WindowTransparentForInput);
    on(TimerWait, [this] { repaint(); });
}

void frmWAIT::load() { TimerWait.start(1000); }

void frmWAIT::tell(const QString& what, const QString& detail) {
    whatLine.setText(what);
    detailLine.setText(detail);
    show();
    // Runs pending events so that the newly shown window can appear; repaint() then draws the
    // lines without waiting for the event loop.
    HacerEventos();
    repaint();
}

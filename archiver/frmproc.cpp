/*
 * Shows the archiver's progress as one bar, with the table and month at work as its text.
 */
#include "archiver/frmproc.h"

#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "frmProc",
            .title = "Volcado a Histórico...",
            .body = column({widget<QProgressBar>("procbar", {.characters = 72})})};
}

}  // namespace

frmProc::frmProc() : Editor(table()) {
    // With these hints the title bar has no close button.
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
}

void frmProc::tell(int step, int last, const QString& atWork) {
    procbar.setRange(0, last);
    procbar.setValue(step);
    procbar.setFormat(atWork);
    show();
    // The archiving runs in this same thread, so without this the bar would not be repainted
    // between steps.
    HacerEventos();
}

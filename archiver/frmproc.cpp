#include "archiver/frmproc.h"

#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

WindowTable table() {
    return {.name = "frmProc",
            .title = "Volcado a Histórico...",
            .body = column({widget<QProgressBar>("procbar", {.characters = 45})})};
}

}  // namespace

frmProc::frmProc() : Window(table()) {
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint);
}

void frmProc::tell(int step, int last) {
    procbar.setRange(0, last);
    procbar.setValue(step);
    show();
    HacerEventos();
}

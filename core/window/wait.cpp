#include "core/window/wait.h"

#include "platform/pump/pump.h"

namespace {

const WindowTable table{
    .name = "frmWAIT",
    .caption = "Wait a minute...",
    .width = 8115,
    .height = 1665,
    .controls = {{Kind::Label, "Label1", -1, place(120, 240, 7815, 375), 0, {.points = 12}},
                 {Kind::Label, "Label2", -1, place(120, 960, 7815, 495), 0, {.points = 12}}},
};

}  // namespace

frmWAIT::frmWAIT() : Window(table) {
    setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint |
                   Qt::WindowTransparentForInput);
    connect(&TimerWait, &QTimer::timeout, this, [this] { repaint(); });
}

void frmWAIT::load() { TimerWait.start(1000); }

void frmWAIT::tell(const QString& what, const QString& detail) {
    label("Label1").setText(what);
    label("Label2").setText(detail);
    show();
    HacerEventos();
    repaint();
}

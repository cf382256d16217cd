#include "ui/automation/proceso.h"

#include "platform/forms/notation.h"
#include "platform/pump/pump.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "Form1",
        .width = 5835,
        .height = 300,
        .body = places({text("Text1", {.readOnly = true}).at(240, 0, 5055, 285)}),
        .margins = false,
    };
}

}  // namespace

Form1::Form1() : Window(table()) {
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint);
    setAttribute(Qt::WA_ShowWithoutActivating);
    move(pixels(9540), pixels(10800));
    // One strip: the box doesn't stand in the middle of the window.
    setStyleSheet("Form1, QLineEdit { background: palette(highlight); color: white; border: none }");
}

void Form1::mostrar(const QString& texto) {
    trabajo.setText(texto);
    show();
    HacerEventos();
}

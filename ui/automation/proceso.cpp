#include "ui/automation/proceso.h"

#include "platform/pump/pump.h"

namespace {

const WindowTable table{
    .name = "Form1",
    .width = 5835,
    .height = 300,
    .controls = {{Kind::Text, "Text1", -1, place(240, 0, 5055, 285), 0, {.disabled = true}}},
};

}  // namespace

Form1::Form1() : Window(table) {
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint);
    setAttribute(Qt::WA_ShowWithoutActivating);
}

void Form1::mostrar(const QString& texto) {
    text("Text1").setText(texto);
    show();
    move(pixels(9540), pixels(10800));
    HacerEventos();
}

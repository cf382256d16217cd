/*
 * Drives an unattended export from a borderless progress window. load() merely arms a one-shot
 * timer; when that fires, run() makes the whole export in one call, which reports back through two
 * callbacks, one given a shop number and one a record count. Both write into the controls that
 * table() lays out. When the call returns, run() unloads the window.
 */
#include "unreferenced/windows/frmmarvex.h"

#include "core/log/log.h"
#include "platform/forms/notation.h"
#include "unreferenced/marvex/marvex.h"
#include "unreferenced/windows/colours.h"

namespace {

using namespace notation;

constexpr const char* title = "Generación Ficheros datos MARVEXWIN";
constexpr QRgb green = 0x1B7F3B, blue = 0x0C51B3;

void italic(QWidget& widget) {
    QFont font = widget.font();
    font.setItalic(true);
    widget.setFont(font);
}

// The class binds its references by the names txtDate, txtTienda, TxtNumReg and LblWait, so a name
// changed here must change there too.
WindowTable table() {
    const auto shown = [](const char* name) { return text(name).disabled().bold(); };
    return {
        .name = "FrmMarvex",
        .title = title,
        .body = grid({
            {note("LblTitulo", title, {.centred = true}).bold()},
            {line()},
            {label("LblDate", "Generación para Fecha:"), shown("txtDate")},
            {label("LblTienda", "Tienda en Curso:"), shown("txtTienda")},
            {label("LblNumReg", "Número de Registros:"), shown("TxtNumReg")},
            {note("LblWait", "POR FAVOR ESPERE...", {.centred = true})
                 .bold()
                 .with(italic)
                 .with(strip(blue, Qt::white))},
            {note("lblinfo",
                  "El fichero de cada tienda comienza con una cabecera, seguida de los registros de detalle. "
                  "Se escribe en la carpeta indicada en MarvexPath.txt; por defecto, en la del programa.",
                  {.characters = 46, .lines = 4, .wrap = true})},
        })};
}

}  // namespace

FrmMarvex::FrmMarvex() : Editor(table()) {
    setWindowFlag(Qt::FramelessWindowHint);  // nothing to move or close it by
    TimerMarvex.setSingleShot(true);
    on(TimerMarvex, [this] { run(); });
}

void FrmMarvex::load() {
    // The delay lets load() return before run() occupies the thread.
    TimerMarvex.start(1000);
    EscribirLog("Entrada en exportación Ficheros MarvexWin");
}

void FrmMarvex::run() {
    EscribirLog("LLamada función exportación...");
    day.setText(FechaMarvex);
    ExportarMarvex({.tienda =
                        [this](int number) {
                            shop.setText(QString::number(number));
                            records.setText("0");
                            colour(sign, green, Qt::white);
                            // run() has not returned to the event loop yet, so the painting is
                            // done at once instead of being queued.
                            repaint();
                        },
                    .registros =
                        [this](int count) {
                            records.setText(QString::number(count));
                            // The strip turns from green to blue at the first record and is left
                            // alone for later counts.
                            if (count == 1) colour(sign, blue, Qt::white);
                        }});
    unload();
}

/*
 * Lets the user narrow a range of days and hands the result to a waiting caller. PedirPeriodo
 * connects to the window's signal, fills the window through ofrecer and then shows it; aceptar
 * checks the typed days against the range that ofrecer left in disponible and emits them only when
 * they pass. Closing the window in another way emits nothing, so the caller gets an empty
 * optional.
 */
#include "ui/tickets/periodo.h"

#include <QToolTip>

#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"
#include "ui/tickets/fechas.h"

namespace {

using namespace notation;

// A label does not paint its background by itself, so the palette colour shows only together with
// autoFillBackground.
Control titulo(int indice, const char* texto) {
    return note({"Label2", indice}, texto, {.centred = true}).bold().with([](QWidget& rotulo) {
        QPalette colores = rotulo.palette();
        colores.setColor(QPalette::Window, QToolTip::palette().color(QPalette::ToolTipBase));
        rotulo.setPalette(colores);
        rotulo.setAutoFillBackground(true);
    });
}

WindowTable table() {
    const TextOptions fecha{.mask = "99/99/99;_"};
    return {.name = "FrmPeriodo",
            .title = "Resumen Impuestos Balanza.",
            .body = places({
                titulo(0, "Fechas consolidadas disponibles Balanza").at(120, 0, 5505, 255),
                label("Label4", "Fecha Inicial:").at(120, 360, 1335, 285),
                text("TextIni").disabled().at(1455, 360, 1335, 285),
                label("Label5", "Fecha Final:").at(3000, 360, 1290, 285),
                text("TextFin").disabled().at(4290, 360, 1335, 285),
                titulo(1, "Introduzca Periodo a generar Resumen Impuestos").at(120, 840, 5505, 255),
                label("Label1", "Fecha Inicial:").at(480, 1200, 1320, 375),
                text({"TxtFecha", 0}, fecha).at(1800, 1200, 1215, 375),
                label("Label3", "Fecha Final:").at(480, 1680, 1320, 375),
                text({"TxtFecha", 1}, fecha).at(1800, 1680, 1215, 375),
                button("Command1", Txt::Imprimir + ".").bold().points(12).at(3480, 1200, 1935, 495),
                closeButton("Command2", Txt::Salir).bold().at(3480, 1800, 1935, 375),
            })};
}

}  // namespace

FrmPeriodo::FrmPeriodo() : Editor(table()) {
    on(button("Command1"), [this] { aceptar(); });
}

void FrmPeriodo::ofrecer(const Periodo& dias) {
    disponible = dias;
    // The upper pair is disabled and only shows the limits; the lower pair starts with the same
    // days and is what aceptar reads back.
    TextIni.setText(dias.primero.toString(u"dd/MM/yyyy"));
    TextFin.setText(dias.ultimo.toString(u"dd/MM/yyyy"));
    TxtFecha[0].setText(regional().date(dias.primero));
    TxtFecha[1].setText(regional().date(dias.ultimo));
}

void FrmPeriodo::aceptar() {
    // Both days must be there before they are compared, as an empty optional may not be
    // dereferenced. The three comparisons together keep both days inside the range: with 1 to 10
    // offered, 5 to 5 passes, while 5 to 11 and 6 to 5 leave the window open.
    const auto primero = DiaEscrito(TxtFecha[0]), ultimo = DiaEscrito(TxtFecha[1]);
    if (!primero || !ultimo || *primero < disponible.primero || *primero > *ultimo ||
        *ultimo > disponible.ultimo)
        return showMessage("Periodo no válido...", Icon::Warning);
    emit aceptado({*primero, *ultimo});
    unload();
}

std::optional<Periodo> PedirPeriodo(QWidget* sobre, const Periodo& disponible) {
    std::optional<Periodo> elegido;
    FrmPeriodo& ventana = form<FrmPeriodo>();
    // The lambda writes to the local elegido, so the connection must not outlive this call. Qt
    // drops it when mientras is destroyed at the return.
    const QObject mientras;
    QObject::connect(&ventana, &FrmPeriodo::aceptado, &mientras,
                     [&](const Periodo& dias) { elegido = dias; });
    ventana.ofrecer(disponible);
    ventana.showAndWait(sobre);
    return elegido;
}

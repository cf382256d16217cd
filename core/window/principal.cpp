/*
 * Shows the main window and switches its input on or off, opens other windows over it or over the
 * articles window, and tells which window is in front. The two windows are reached through shared
 * QPointers, which turn null once a window is destroyed. Showing, enabling and asking for the
 * front one test for that, while the two functions that open a window over another hand the
 * pointer on as it is.
 */
#include "core/window/principal.h"

#include <QApplication>
#include <QScreen>

#include "core/state/parametros.h"
#include "platform/pump/pump.h"

namespace {

void makeBar(Window& window) {
    constexpr int height = 540;
    window.setWindowFlags(Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint |
                          Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint);
    window.setFixedSize(window.screen()->geometry().width(), pixels(height));
    window.move(window.screen()->geometry().topLeft());
}

}  // namespace

void MostrarPrincipal() {
    if (!VentanaPrincipal) return;
    Window& window = *VentanaPrincipal;
    // Only a hidden window is made into a bar, because setWindowFlags() hides a widget that is on
    // the screen.
    if (Parametros.EstiloInterfaz == 1 && !window.isVisible()) makeBar(window);
    window.show();
    // Out of the tray: the window manager has it on the screen before anything goes on.
    for (int turn = 0; Parametros.IconificarInicio && turn < 100; ++turn) HacerEventos();
}

void MostrarSobrePrincipal(Window& ventana) { ventana.showOver(VentanaPrincipal); }
void MostrarSobreArticulo(Window& ventana) { ventana.showOver(VentanaArticulos); }

bool HabilitarPrincipal(bool habilitada) {
    if (!VentanaPrincipal) return false;
    // The earlier state lets a caller put it back afterwards; false also comes back when there is
    // no main window.
    const bool before = VentanaPrincipal->isEnabled();
    VentanaPrincipal->setEnabled(habilitada);
    return before;
}

// Over a window that is in the tray or minimized, nobody would see another.
QString VentanaDelante() {
    const QWidget* front = QApplication::activeWindow();
    if (!front) front = VentanaPrincipal;
    if (!front || !front->isVisible() || front->isMinimized()) return {};
    return QString::number(front->winId()) + (front->isModal() ? " modal" : "");
}

void PintarDegradado(QWidget& ventana) {
    // The gradient is in pixels and starts at the bottom edge: for a height of 600, blue lies at y
    // 600 and black at y 0. It doesn't follow a resize.
    QLinearGradient ground(0, ventana.height(), 0, 0);
    ground.setColorAt(0, QColor(12, 81, 179));
    ground.setColorAt(1, Qt::black);
    QPalette palette = ventana.palette();
    palette.setBrush(QPalette::Window, ground);
    ventana.setPalette(palette);
}

/*
 * Keeps the main window and the tray icon in step: hiding one way, bringing back by a click, and
 * stepping aside for a plug-in. The icon is made on first use and shared by all three.
 */
#include "ui/main/bandeja.h"

#include <QSystemTrayIcon>

#include "core/state/areas.h"
#include "core/state/parametros.h"
#include "core/window/header.h"
#include "core/window/principal.h"

namespace {

QSystemTrayIcon& icon() {
    static auto* one = [] {  // the application would delete it too late, when its screen is gone
        auto* made = new QSystemTrayIcon(programIcon());
        made->setToolTip("TesselQN");
        QObject::connect(made, &QSystemTrayIcon::activated, made, [](QSystemTrayIcon::ActivationReason how) {
            if (how == QSystemTrayIcon::Trigger) PulsarBandeja();
        });
        return made;
    }();
    return *one;
}

}  // namespace

bool EsconderEnBandeja() {
    if (!QSystemTrayIcon::isSystemTrayAvailable()) return false;
    icon().show();
    VentanaPrincipal->hide();
    return true;
}

std::function<void()> ApartarDuranteElPlugin(bool ocultar) {
    // What was visible is noted before hiding, so the returned function restores just that and
    // doesn't bring up a window that was already hidden.
    const bool oculta = ocultar && VentanaPrincipal && VentanaPrincipal->isVisible();
    const bool sinIcono = QSystemTrayIcon::isSystemTrayAvailable() && icon().isVisible();
    if (oculta) VentanaPrincipal->hide();
    if (sinIcono) icon().hide();
    return [oculta, sinIcono] {
        if (sinIcono) icon().show();
        if (oculta) MostrarPrincipal();
    };
}

void PulsarBandeja() {
    static bool asking = false;
    // The login handles events while it waits, so a second click could otherwise open another one.
    if (asking) return;
    Window& window = *VentanaPrincipal;
    if (window.isVisible() && !window.isMinimized()) return window.hide();
    // A minimized window still counts as visible and returns without a login.
    if (!window.isVisible() && Parametros.UsuariosActivos) {
        asking = true;
        icon().hide();
        const bool accepted = Areas.PedirLogin();
        icon().show();
        asking = false;
        if (!accepted) return;
    }
    // Clears only the minimized bit, so a maximized window comes back maximized.
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    MostrarPrincipal();
    window.activateWindow();
}

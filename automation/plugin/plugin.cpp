#include "automation/plugin/plugin.h"

#include <QScopeGuard>

#include "core/state/areas.h"
#include "core/state/estado.h"
#include "platform/pump/pump.h"

namespace {

// The command may be one that only the plug-in's description tells.
void ejecutar(const std::function<QString(const DescripcionPlugin&)>& orden) {
    const SistemaOcupado ocupado(SistemaOcupado::VentanaAbierta);  // only its requests are work
    Areas.HabilitarPrincipal(false);
    Estado.PluginEnCurso = true;
    const auto terminar = qScopeGuard([] {
        Estado.PluginEnCurso = false;
        Areas.HabilitarPrincipal(true);  // a listing that had disabled it may have ended meanwhile
    });
    FrmHlink& enlace = EnlacePlugin ? *EnlacePlugin : EnlacePlugin.emplace();
    enlace.Start();
    if (!Estado.PluginEnCurso) return;
    enlace.WPlugin(orden(enlace.InfoPlugin));
    const auto volver = qScopeGuard(ApartarPrincipal(enlace.InfoPlugin.OcultarPrincipal()));
    while (Estado.PluginEnCurso) HacerEventos();
}

}  // namespace

void EjecutarPlugin(const QString& orden) {
    ejecutar([&](const DescripcionPlugin&) { return orden; });
}

void EjecutarEntradaPlugin(int entrada) {
    ejecutar([&](const DescripcionPlugin& plugin) { return plugin.OrdenEntrada.value(entrada); });
}

#include "ui/main/orden.h"

#include <QScopeGuard>

#include "core/state/estado.h"
#include "core/window/editor.h"
#include "core/window/principal.h"
#include "platform/doors/doors.h"

namespace {

const Orden* buscar(const std::vector<Orden>& ordenes, const QString& nombre) {
    for (const Orden& orden : ordenes) {
        if (nombre == QLatin1String(orden.nombre)) return &orden;
        if (const Orden* hallada = buscar(orden.dentro, nombre)) return hallada;
    }
    return nullptr;
}

}  // namespace

void Ejecutar(const Orden& orden) {
    if (!orden.hacer || !Permitido(orden.permiso)) return;
    std::optional<SistemaOcupado> ocupado;
    if (orden.trato.ocupa) ocupado.emplace();
    const bool abierta = orden.trato.cierra && HabilitarPrincipal(false);
    const auto abrir = qScopeGuard([&] {
        if (abierta) HabilitarPrincipal(true);
    });
    try {
        orden.hacer();
    } catch (const std::exception& error) {
        showFailure(orden.nombre, error);
    }
}

void EjecutarOrden(const QString& nombre) {
    const Orden* orden = buscar(MenusPrincipal(), nombre);
    if (!orden) throw std::logic_error("no such command: " + nombre.toStdString());
    Ejecutar(*orden);
}

#include "ui/main/orden.h"

#include <QScopeGuard>
#include <QScopedValueRollback>

#include "core/state/estado.h"
#include "core/window/principal.h"
#include "platform/doors/doors.h"

namespace {

// One command waits for the end of a pass; impatient clicks meanwhile add no more.
bool tomarTurno() {
    static bool esperando = false;
    if (esperando) return false;
    const QScopedValueRollback turno(esperando, true);
    EsperarAlCiclo();
    return true;
}

const Orden* buscar(const std::vector<Orden>& ordenes, const QString& nombre) {
    for (const Orden& orden : ordenes) {
        if (nombre == QLatin1String(orden.nombre)) return &orden;
        if (const Orden* hallada = buscar(orden.dentro, nombre)) return hallada;
    }
    return nullptr;
}

}  // namespace

void Ejecutar(const Orden& orden) {
    if (!orden.hacer || !(orden.trato.inmediata || tomarTurno()) || !Permitido(orden.permiso)) return;
    try {
        std::optional<SistemaOcupado> ocupado;
        if (orden.trato.ocupa) ocupado.emplace(SistemaOcupado::VentanaAbierta);
        const bool abierta = orden.trato.cierra && HabilitarPrincipal(false);
        const auto abrir = qScopeGuard([&] {
            if (abierta) HabilitarPrincipal(true);
        });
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

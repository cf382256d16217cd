/*
 * Shows up to seven fiscal tables, each with a lamp, and checks them one after another against the
 * scale on request. load fills TablasFiscales once, and position i there belongs to check box i
 * and lamp i. A round sets the lamps to yellow, then colours each by its result, and gathers the
 * notices to be shown at the end.
 */
#include "ui/tickets/fiscal.h"

#include <QPainter>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "langqn/txt/tickets.h"
#include "platform/doors/doors.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/pump/pump.h"
#include "scale/link/conexion.h"

namespace {

using namespace notation;

// Number of rows in the window. load relies on it to stay within the arrays of boxes and lamps.
constexpr int filas = 7;
constexpr const char *rojo = "red", *amarillo = "yellow", *verde = "lime";

WindowTable table() {
    Row controles;
    for (int i = 0; i < filas; ++i) {
        controles.push_back(check({"ChkTabla", i}, "TABLA: ").at(6720, 720 + 480 * i, 2415, 375));
        controles.push_back(widget<Piloto>({"Shape1", i}).at(9240, 720 + 480 * i, 375, 375));
    }
    controles.push_back(button("CmdVeriTablas", "Verificar contenido tablas").at(6720, 4200, 3015, 495));
    return {.name = "FrmFiscal", .title = "FISCAL", .body = places(controles)};
}

}  // namespace

Piloto::Piloto(QWidget* parent) : QWidget(parent) { encender(rojo); }

void Piloto::encender(const char* nuevo) {
    color = QColor(nuevo);
    setAccessibleDescription(nuevo);
    update();
}

void Piloto::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(color);
    // Drawn one pixel inside the edges, so that the outline is not cut off.
    painter.drawEllipse(rect().adjusted(1, 1, -1, -1));
}

FrmFiscal::FrmFiscal() : VentanaConsulta(table(), Band::Low) {
    on(button("CmdVeriTablas"), [this] { verificar(); });
}

void FrmFiscal::load() {
    for (const TablaFiscal& tabla : LeerTablasFiscales()) {
        if (TablasFiscales.size() < filas) {
            setCaption(ChkTabla[int(TablasFiscales.size())], tabla.Tabla);
            TablasFiscales += tabla;
        } else {
            // With nine tables, seven get a row and the names of the other two are kept for the
            // notice in verificarTablas.
            sobrantes += tabla.Tabla;
        }
    }
    ponerPendientes();
}

void FrmFiscal::ponerPendientes() {
    // Lamps without a table are left out and keep the red of their constructor.
    for (int i = 0; i < TablasFiscales.size(); ++i) Shape1[i].encender(amarillo);
}

void FrmFiscal::verificar() {
    // The round is over when this returns, so its busy state and input pause have ended before the
    // message opens.
    const QStringList avisos = verificarTablas();
    if (!avisos.isEmpty()) showMessage(avisos.join(u'\n'), Icon::Warning);
}

QStringList FrmFiscal::verificarTablas() {
    const SistemaOcupado ocupado;
    const InputPause pausa(*this);
    ponerPendientes();
    Switch_mode();
    // Without the link there is nothing to check: the lamps stay yellow and no notice is given.
    if (Estado.EstadoEnlace != 0) return {};
    QStringList avisos;
    for (int i = 0; i < TablasFiscales.size(); ++i) {
        try {
            Shape1[i].encender(VerificarTablaFiscal(TablasFiscales[i]) ? verde : rojo);
        } catch (const ServerError& error) {
            // A lost link ends the whole round, and the remaining lamps stay yellow. Other errors
            // concern one table: its lamp turns red and the next one follows.
            if (error.linkLost()) throw;
            Shape1[i].encender(rojo);
            avisos += TablasFiscales[i].Tabla + ": " + error.description;
        }
        // encender only schedules the painting; events have to run for each lamp to change during
        // the round.
        HacerEventos();
    }
    if (!sobrantes.isEmpty()) avisos += LeerTextoIdioma(Txt::TablasSinVerificar) + sobrantes.join(u", ");
    return avisos;
}

#include "ui/main/corvane.h"

#include <QLayout>

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/start/fin.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "core/window/header.h"
#include "core/window/principal.h"
#include "platform/files/paths.h"
#include "scale/link/monitor.h"
#include "scale/link/verificar.h"
#include "ui/main/bandeja.h"
#include "ui/main/grafico.h"
#include "ui/main/orden.h"

namespace {

constexpr int followEvery = 200;  // milliseconds

std::vector<Control> onGround() {
    std::vector<Control> controls{
        {Kind::Label, "Fondo", -1, place(0, 0, 0, 0)},
        {Kind::Picture, "Image1", -1, place(3960, 0, 1575, 855), 0, {.disabled = true}},
        {Kind::Label, "Label2", -1, place(120, 1440, 4332, 372), 0, {.bold = true}},
        {Kind::Label, "LblTienda", -1, place(0, 0, 0, 0), 46, {.bold = true, .centred = true}},
        {Kind::Label, "LblComunicaciones", -1, place(0, 0, 0, 0), 4, {.bold = true, .centred = true}},
        {Kind::Label, "LblTotales", -1, place(0, 0, 0, 0), 602, {.bold = true, .centred = true}},
        {Kind::Label, "LblGA", -1, place(0, 0, 0, 0), 0, {.wrap = true, .centred = true}},
        {Kind::Label, "LblKD40", -1, place(0, 0, 0, 0), 0, {.wrap = true, .centred = true}},
    };
    for (const Orden& orden : BotonesPrincipal())
        controls.push_back({Kind::Button, orden.nombre, -1, place(0, 0, 0, 0)});
    return controls;
}

WindowTable table() {
    return {.name = "frmCorvane",
            .resizable = true,
            .controls = {{Kind::Frame, "Suelo", -1, cell(0, 0), 0, {}, onGround()}}};
}

std::vector<MenuEntry> entries(const std::vector<Orden>& ordenes) {
    std::vector<MenuEntry> menu;
    for (const Orden& orden : ordenes) menu.push_back({.name = orden.nombre, .items = entries(orden.dentro)});
    return menu;
}

template <class Work>
void forEachOrder(const std::vector<Orden>& ordenes, const Work& work) {
    for (const Orden& orden : ordenes) {
        if (*orden.nombre) work(orden);
        forEachOrder(orden.dentro, work);
    }
}

// A menu, when something in it can.
bool canRun(const Orden& orden) {
    const bool exists = orden.hacer || std::any_of(orden.dentro.begin(), orden.dentro.end(), canRun);
    return exists && (!orden.trato.posible || orden.trato.posible());
}

QString look() {
    return u"QPushButton { background: white url('%1') no-repeat right center; color: #0c2f66;"
           " border: 1px solid #8fc1ff; border-radius: 4px; margin: 1px; padding: 0 20px 0 4px; }"
           "QPushButton:hover { background-color: #e6f0fd; }"
           "QPushButton:focus { border: 2px solid #2b7be0; outline: none; }"
           "QPushButton:pressed { background-color: #cfe2fb; }"
           "QPushButton:disabled { background-color: #b9c7dc; border-color: #b9c7dc; color: #5b6b84; }"
           "QLabel { color: white; }"_qs.arg(besideProgram("langqn/button.png"));
}

// Beside a pass of the cycle, and as long as it leaves no time between its passes.
bool scalesAreTaken() {
    return Ventana.MenuesBloqueados || Estado.CicloEnCurso || (CicloEnSegundos() && !Estado.CicloDetenido);
}

// A heading of the monitor has a blank line behind it.
QString whatTheLinkDoes() {
    if (Estado.EstadoEnlace != 0 || Estado.SistemaLibre) return {};
    for (auto line = Monitor.Lineas.crbegin(); line != Monitor.Lineas.crend(); ++line)
        if (!line->trimmed().isEmpty()) return *line;
    return {};
}

}  // namespace

frmCorvane::frmCorvane() : Window(table()) {
    VentanaPrincipal = this;
    setWindowIcon(programIcon());
    layout()->setContentsMargins(0, 0, 0, 0);
    find("Suelo")->setAutoFillBackground(true);
    find("Suelo")->setStyleSheet(look());
    setMenus(entries(MenusPrincipal()));
    gRafico = new GraficoVentas(find("Suelo"));
    gRafico->hide();
    connectCommands();
    captionsRefreshed();
    connect(&clock, &QTimer::timeout, this, [this] { follow(); });
}

void frmCorvane::connectCommands() {
    for (const Orden& orden : BotonesPrincipal()) on(orden.nombre, [&orden] { Ejecutar(orden); });
    forEachOrder(MenusPrincipal(), [this](const Orden& orden) {
        if (orden.hacer)
            connect(&item(orden.nombre), &QAction::triggered, this, [&orden] { Ejecutar(orden); });
    });
    on("LblComunicaciones", CuadrarTotalesIva);
}

void frmCorvane::load() {
    loadLogo();
    if (!Estado.NombreTienda.isEmpty())
        label("Label2").setText(QString::number(Estado.NumeroTienda) + '-' + Estado.NombreTienda);
    restoreSize();
    Activar_Menues();
    setWindowTitle("TesselQN " + Estado.TextoVersion);
}

void frmCorvane::captionsRefreshed() {
    for (const Orden& orden : BotonesPrincipal()) button(orden.nombre).setText(orden.rotulo.text());
    forEachOrder(MenusPrincipal(),
                 [this](const Orden& orden) { item(orden.nombre).setText(orden.rotulo.text()); });
    for (int i = 0; i < 5; ++i) item("cmdlibre", i).setText(Parametros.ComandoLibreNombre[i]);
}

void frmCorvane::Activar_Menues() {
    const auto visible = [](const Orden& orden) { return !orden.trato.visible || orden.trato.visible(); };
    for (const Orden& orden : BotonesPrincipal()) {
        button(orden.nombre).setVisible(visible(orden));
        button(orden.nombre).setEnabled(canRun(orden));
    }
    forEachOrder(MenusPrincipal(), [&](const Orden& orden) {
        item(orden.nombre).setVisible(visible(orden));
        item(orden.nombre).setEnabled(canRun(orden));
    });
    follow();
    arrange();
}

void frmCorvane::follow() {
    lockCommands();
    showStatus();
    // The window stays open for days.
    if (gRafico->isVisible() && chartDay != QDate::currentDate()) RefrescarGrafico();
}

void frmCorvane::lockCommands() {
    const bool taken = scalesAreTaken();
    for (const Orden& orden : BotonesPrincipal())
        if (orden.trato.bloquea) button(orden.nombre).setEnabled(!taken && canRun(orden));
    forEachOrder(MenusPrincipal(), [&](const Orden& orden) {
        if (orden.trato.bloquea) item(orden.nombre).setEnabled(!taken && canRun(orden));
    });

    const bool importing = Estado.EstadoImportacion != 0;
    const bool stopping = Estado.CicloDetenido && Estado.CicloEnCurso;
    button("CmdComunicaciones", 3).setEnabled(!importing && !stopping);
    button("CmdComunicaciones", 4).setVisible(importing);
    rename("CmdComunicaciones(3)", stopping ? 273 : Estado.CicloDetenido ? 705 : 704);
    rename("CmdComunicaciones(4)", Estado.EstadoImportacion == 1 ? 913 : 911);
}

void frmCorvane::rename(const char* name, int text) {
    const QString caption = LeerTextoIdioma(text);
    if (button(name).text() == caption) return;
    button(name).setText(caption);
    arrangeWords();
}

void frmCorvane::RefrescarGrafico() {
    chartDay = QDate::currentDate();
    if (hasMarker("nover1.txt") || !isPlainFile(Rutas.RutaBaseDatos)) return;
    try {
        gRafico->mostrar(VentasDeHoy());
    } catch (const DatabaseError& error) {
        EscribirLog("gRafico: " + error.description);
        gRafico->hide();
    }
}

void frmCorvane::closeRequested(CloseReason reason) {
    EscribirLog(reason == CloseReason::SessionEnd
                    ? "Salida: Detectado IPL..."
                    : "Salida: Detectado Kill por ejecución KILL( ó administrador Tareas)...");
    EscribirLog(u"Solicitada Salida:0000000000     %1"_qs.arg(int(reason), 10, 10, QChar('0')));
    FinalizarPrograma(true);
}

void frmCorvane::changeEvent(QEvent* event) {
    Window::changeEvent(event);
    if (event->type() == QEvent::WindowStateChange && isMinimized() && Parametros.IconificarBarra)
        QTimer::singleShot(0, this, EsconderEnBandeja);
}

void frmCorvane::mouseDoubleClickEvent(QMouseEvent*) {
    if (Parametros.IconificarBarra && !EsconderEnBandeja()) showMinimized();
}

void frmCorvane::showEvent(QShowEvent* event) {
    Window::showEvent(event);
    clock.start(followEvery);
}

void frmCorvane::showStatus() {
    const auto show = [this](const char* name, const QString& words, const char* colour) {
        Label& line = label(name);
        if (line.text() != words) {
            line.setText(words);
            fitStatus(name);
        }
        if (line.styleSheet() != colour) line.setStyleSheet(colour);
    };
    constexpr const char *yellow = "color: #ffd24a", *green = "color: #8fe3a0", *red = "color: #ffb3a7";
    if (!Ventana.LblGA.isEmpty()) {
        show("LblGA", Ventana.LblGA, yellow);
    } else if (Monitor.Error) {
        // The whole advice stands in the monitor; here its first sentence.
        const QString reason = Monitor.Motivo.section(". ", 0, 0);
        show("LblGA", reason.isEmpty() ? LeerTextoIdioma(544) : reason, red);
    } else {
        show("LblGA", Monitor.UltimoContacto, green);
    }

    if (!Ventana.LblKD40.isEmpty()) {
        show("LblKD40", Ventana.LblKD40, yellow);
    } else if (const QString doing = whatTheLinkDoes(); !doing.isEmpty()) {
        show("LblKD40", doing, yellow);
    } else if (Parametros.RecepcionContinua && (Estado.CicloDetenido || Temporizadores.timetqt.Activo())) {
        show("LblKD40", LeerTextoIdioma(Estado.CicloDetenido ? 1542 : 1541), yellow);
    } else {
        show("LblKD40", {}, yellow);
    }
    label("LblComunicaciones")
        .setText(Ventana.LblComunicaciones.isEmpty() ? LeerTextoIdioma(4) : Ventana.LblComunicaciones);
}

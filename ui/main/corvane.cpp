/*
 * Builds the main window from a table of controls and ties the commands of BotonesPrincipal() and
 * MenusPrincipal() to their buttons and menu items. From then on two timers, started by
 * showEvent(), keep it current. The fast one runs follow(), which turns the shared state in
 * Estado, Ventana and Monitor into locks, captions and status lines; the slow one runs
 * lookAround(), which leaves its answers in changesWait and undone for showStatus().
 * Activar_Menues() sets what the settings allow, and the locks are laid over that, so it has to
 * run follow() afterwards.
 */
#include "ui/main/corvane.h"

#include <QDropEvent>
#include <QMimeData>

#include "automation/cycle/pasos.h"
#include "core/ending/fin.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/pendientes.h"
#include "core/state/temporizadores.h"
#include "core/state/ventana.h"
#include "core/texts/textos.h"
#include "core/window/header.h"
#include "core/window/principal.h"
#include "langqn/txt/cycle.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "scale/link/monitor.h"
#include "scale/link/verificar.h"
#include "ui/main/bandeja.h"
#include "ui/main/comandos.h"
#include "ui/main/grafico.h"
#include "ui/main/orden.h"

namespace {

// follow() mostly copies state from memory; lookAround() touches the database file and may query
// it, so it comes ten times less often.
constexpr int followEvery = 200, lookEvery = 2000;  // milliseconds

using namespace notation;

std::vector<MenuEntry> entries(const std::vector<Orden>& ordenes) {
    std::vector<MenuEntry> menu;
    for (const Orden& orden : ordenes) menu.push_back({orden.nombre, orden.rotulo, entries(orden.dentro)});
    return menu;
}

// What has no place here gets it from arrange().
WindowTable table() {
    Row controls{
        note("Fondo"),
        note("Image1").at(3960, 0, 1575, 855),
        note("Label2").bold().at(120, 1440, 4332, 372),
        note("LblTienda", Txt::Tienda, {.centred = true}).bold(),
        note("LblComunicaciones", Txt::Comunicaciones, {.centred = true}).bold(),
        note("LblTotales", Txt::Totales, {.centred = true}).bold(),
        note("LblGA", {}, {.wrap = true, .centred = true}),
        note("LblKD40", {}, {.wrap = true, .centred = true}),
        widget<GraficoVentas>("gRafico").hidden(),
    };
    // Made under the order's name, by which bindCommands() finds the button again.
    for (const Orden& orden : BotonesPrincipal()) controls.push_back(button(orden.nombre, orden.rotulo));
    return {.name = "frmCorvane",
            .resizable = true,
            .menus = entries(MenusPrincipal()),
            .body = panel("Suelo", places(controls)),
            .margins = false};
}

// Depth first, a parent before what it contains. An entry with an empty name is passed over, but
// its contents are still visited.
template <class Work>
void forEachOrder(const std::vector<Orden>& ordenes, const Work& work) {
    for (const Orden& orden : ordenes) {
        if (*orden.nombre) work(orden);
        forEachOrder(orden.dentro, work);
    }
}

// A menu, when something in it can.
bool canRun(const Orden& orden) {
    // Recursive: an entry with neither an action nor contents can't run, which ends the descent. A
    // menu's own posible can still refuse although something inside could run.
    const bool exists = orden.hacer || std::any_of(orden.dentro.begin(), orden.dentro.end(), canRun);
    return exists && (!orden.trato.posible || orden.trato.posible());
}

// The 20 + 4 pixels of side padding, 2 of margin and 2 of border make the 28 that arrangeWords()
// keeps free as besides; the margin and border above and below make its 4 in height. Change them
// together.
QString look() {
    return u"QPushButton { background: white url('%1') no-repeat right center; color: #0c2f66;"
           " border: 1px solid #8fc1ff; border-radius: 4px; margin: 1px; padding: 0 20px 0 4px; }"
           "QPushButton:hover { background-color: #e6f0fd; }"
           "QPushButton:focus { border: 2px solid #ffc933; background-color: #fff6d6; outline: none; }"
           "QPushButton:pressed { background-color: #cfe2fb; }"
           "QPushButton:disabled { background-color: #b9c7dc; border-color: #b9c7dc; color: #5b6b84; }"
           "QLabel { color: white; }"_qs.arg(besideProgram("langqn/button.png"));
}

// Beside a pass of the cycle, and as long as it leaves no time between its passes.
bool scalesAreTaken() {
    // While CicloEnSegundos() holds, the end of a pass isn't enough to free the commands:
    // CicloDetenido must be set too.
    return Ventana.MenuesBloqueados || Estado.CicloEnCurso || (CicloEnSegundos() && !Estado.CicloDetenido);
}

bool takesDrops() { return Estado.SistemaLibre && !scalesAreTaken(); }

// A heading of the monitor has a blank line behind it.
QString whatTheLinkDoes() {
    // Once the system is free, or with a link state other than 0, the last lines would tell of an
    // exchange that is no longer going on.
    if (Estado.EstadoEnlace != 0 || Estado.SistemaLibre) return {};
    for (auto line = Monitor.Lineas.crbegin(); line != Monitor.Lineas.crend(); ++line)
        if (!line->trimmed().isEmpty()) return *line;
    return {};
}

}  // namespace

// The table goes to the base class, which is built first: the reference members in the header look
// up their controls by name while they are initialised.
frmCorvane::frmCorvane() : Window(table()) {
    VentanaPrincipal = this;
    setWindowIcon(programIcon());
    floor.setAutoFillBackground(true);
    floor.setStyleSheet(look());
    setAcceptDrops(true);
    closingNotice.setStyleSheet("background: #ffd24a; color: black; font: bold 14pt; padding: 10px 20px");
    // Before the access keys, which must avoid the letters of the buttons collected here.
    bindCommands();
    giveMenusAccessKeys();
    on(scalesHeading, CuadrarTotalesIva);
    on(clock, [this] { follow(); });
    on(slowClock, [this] { lookAround(); });
}

void frmCorvane::bindCommands() {
    for (const Orden& orden : BotonesPrincipal()) {
        // Command and the lambda both keep a reference to the order, so the lists behind
        // BotonesPrincipal() and MenusPrincipal() must outlive the window and stay where they are.
        buttons.push_back({orden, button(orden.nombre)});
        on(buttons.back().control, [&orden] { Ejecutar(orden); });
    }
    forEachOrder(MenusPrincipal(), [this](const Orden& orden) {
        items.push_back({orden, item(orden.nombre)});
        on(items.back().control, [&orden] { Ejecutar(orden); });
    });
}

// The menus' texts serve as headings too, and so have none: each gets its first letter that is still free.
void frmCorvane::giveMenusAccessKeys() {
    QSet<QKeySequence> taken;
    for (const auto& [orden, one] : buttons) taken.insert(QKeySequence::mnemonic(one.text()));
    for (const Orden& menu : MenusPrincipal()) {
        const QString words = withoutAccessKey(menu.rotulo).text();
        for (qsizetype at = 0; at < words.size(); ++at) {
            // With Alt+V taken, "Ventas" is tried as "&Ventas", refused, then as "V&entas", which
            // gives it Alt+E. A menu without a free letter keeps the text it has.
            const QString marked = QString(words).insert(at, u'&');
            if (!words[at].isLetter() || taken.contains(QKeySequence::mnemonic(marked))) continue;
            taken.insert(QKeySequence::mnemonic(marked));
            item(menu.nombre).setText(marked);
            break;
        }
    }
}

void frmCorvane::load() {
    loadLogo();
    if (!Estado.NombreTienda.isEmpty())
        shopName.setText(QString::number(Estado.NumeroTienda) + '-' + Estado.NombreTienda);
    // Before Activar_Menues(), which ends in arrange() and places the controls for the size then
    // in force.
    restoreSize();
    Activar_Menues();
    setWindowTitle("TesselQN " + Estado.TextoVersion);
}

void frmCorvane::Activar_Menues() {
    const auto offer = [](const Orden& orden, auto& control) {
        control.setVisible(!orden.trato.visible || orden.trato.visible());
        control.setEnabled(canRun(orden));
    };
    for (const auto& [orden, control] : buttons) offer(orden, control);
    for (const auto& [orden, control] : items) offer(orden, control);
    for (auto [i, command] : freeCommands) command.setText(Parametros.ComandoLibreNombre[i]);
    // With the old value left here, lockWindow() would see no change and leave the commands
    // enabled in a blocked window.
    locked = EstadoVentana::Libre;  // all were enabled just now
    follow();
    // After the visibility and the captions are settled, since both decide the rows and the font
    // size. It also hides the chart until RefrescarGrafico() is called.
    arrange();
}

// Runs at each beat of the fast clock and after Activar_Menues(). A hidden chart stays hidden; a
// visible one is redrawn when the date has moved past chartDay.
void frmCorvane::follow() {
    lockCommands();
    showStatus();
    showClosing();
    // The window stays open for days.
    if (gRafico.isVisible() && chartDay != QDate::currentDate()) RefrescarGrafico();
}

// Acts on a change of the lock, not at each beat, so the focus is put away and given back once.
void frmCorvane::lockWindow() {
    if (std::exchange(locked, Ventana.Bloqueada) == Ventana.Bloqueada) return;
    // Else the focus would move on to the stop button.
    if (QWidget* focused = focusWidget(); locked && focused && focused != &cycleButton) {
        // Noted before the loops below, since disabling the focused control would already move the
        // focus. The pointer turns null if the widget is destroyed meanwhile.
        focusBeforeLock = focused;
        focused->clearFocus();
    }
    const auto lock = [this](const Orden& orden, auto& control) {
        // Orders with inmediata keep their state under a lock; those with bloquea are left to
        // lockCommands(), which also knows about the cycle.
        if (!orden.trato.inmediata && !orden.trato.bloquea) control.setEnabled(!locked && canRun(orden));
    };
    for (const auto& [orden, control] : buttons) lock(orden, control);
    for (const auto& [orden, control] : items) lock(orden, control);
    if (!locked && focusBeforeLock) std::exchange(focusBeforeLock, nullptr)->setFocus();
}

void frmCorvane::lockCommands() {
    // First, because it brings locked up to date for the line below.
    lockWindow();
    const bool taken = locked || scalesAreTaken();
    const auto lock = [taken](const Orden& orden, auto& control) {
        if (orden.trato.bloquea) control.setEnabled(!taken && canRun(orden));
    };
    for (const auto& [orden, control] : buttons) lock(orden, control);
    for (const auto& [orden, control] : items) lock(orden, control);

    const bool importing = Estado.EstadoImportacion != SinImportacion;
    // The stop has been asked for but a pass is still running. The button then reads Deteniendo
    // and is disabled; when CicloEnCurso falls it offers to resume.
    const bool stopping = Estado.CicloDetenido && Estado.CicloEnCurso;
    cycleButton.setEnabled(!importing && !stopping && locked != EstadoVentana::Todo);
    cancelImportButton.setVisible(importing);
    rename(cycleButton, stopping               ? Txt::Deteniendo
                        : Estado.CicloDetenido ? Txt::ReanudarRecepcionAutomatica
                                               : Txt::PararRecepcionAutomatica);
    rename(cancelImportButton,
           Estado.EstadoImportacion == Importando ? Txt::CancelarImportacion : Txt::CancelarEnvioArticulos);
}

void frmCorvane::rename(Button& button, TextId text) {
    // follow() comes here at each beat; without this test the fonts of all the buttons would be
    // measured again each time.
    if (button.text() == LeerTextoIdioma(text)) return;
    setCaption(button, text);
    arrangeWords();
}

void frmCorvane::RefrescarGrafico() {
    // Set before the return below: a chart still visible would otherwise bring follow() back here
    // at every beat.
    chartDay = QDate::currentDate();
    if (hasMarker("nover1.txt") || !isPlainFile(Rutas.RutaBaseDatos)) return;
    try {
        gRafico.mostrar(VentasDeHoy());
    } catch (const DatabaseError& error) {
        EscribirLog("gRafico: " + error.description);
        gRafico.hide();
    }
}

void AnotarSalida(CloseReason reason) {
    EscribirLog(reason == CloseReason::SessionEnd ? "Salida: Detectado IPL..."
                : reason == CloseReason::Code
                    ? "MINIMIZADO Por Usuario"
                    : "Salida: Detectado Kill por ejecución KILL( ó administrador Tareas)...");
    // Padded with zeros to ten digits: a reason of value 3 is logged as 0000000003.
    EscribirLog(u"Solicitada Salida:0000000000     %1"_qs.arg(int(reason), 10, 10, QChar('0')));
}

void frmCorvane::closeRequested(CloseReason reason) {
    AnotarSalida(reason);
    if (reason != CloseReason::Code) FinalizarPrograma(true);
    // With the marker file present, a close with the reason Code does nothing beyond the log
    // entry.
    if (!hasMarker("etc/ruvan.dat.fia")) SalirDelPrograma();
}

void frmCorvane::changeEvent(QEvent* event) {
    Window::changeEvent(event);
    if (event->type() == QEvent::LanguageChange) {
        // Translated captions have other widths and letters, so the font size and the access keys
        // are worked out afresh.
        arrangeWords();
        giveMenusAccessKeys();
    }
    // The hiding waits for the event loop, so that it doesn't happen inside the change of state
    // being handled.
    if (event->type() == QEvent::WindowStateChange && isMinimized() && Parametros.IconificarBarra)
        QTimer::singleShot(0, this, EsconderEnBandeja);
}

void frmCorvane::mouseDoubleClickEvent(QMouseEvent*) {
    // When the tray doesn't take the window it is minimised instead, which leads through
    // changeEvent() to another try.
    if (Parametros.IconificarBarra && !EsconderEnBandeja()) showMinimized();
}

// Always as a copy: after a move the file manager would delete the file.
void frmCorvane::dragEnterEvent(QDragEnterEvent* event) {
    event->setDropAction(Qt::CopyAction);
    event->setAccepted(takesDrops());
}

// The path is copied out now, because the event and its data are gone when the timer fires. Of
// several files the first is taken; a drop without a local file gives an empty path.
void frmCorvane::dropEvent(QDropEvent* event) {
    event->setDropAction(Qt::CopyAction);
    event->setAccepted(takesDrops());
    if (!event->isAccepted()) return;
    // Later: the program that the file comes from waits for this answer.
    QTimer::singleShot(0, this, [this, file = event->mimeData()->urls().value(0).toLocalFile()] {
        // Asked again: a pass of the cycle may have begun since the drop was accepted.
        if (takesDrops()) attempt([&] { ImportarFicheroSoltado(file); });
    });
}

void frmCorvane::showEvent(QShowEvent* event) {
    Window::showEvent(event);
    clock.start(followEvery);
    slowClock.start(lookEvery);
    // At once, or the first answer would wait for a whole beat of the slow clock.
    lookAround();
}

void frmCorvane::lookAround() {
    // Refreshed even during a pass or without a database file; the return below skips just the
    // query.
    undone = TextoPendientes();
    if (Estado.CicloEnCurso || !isPlainFile(Rutas.RutaBaseDatos)) return;  // it may be sending them
    // The query is repeated when the file's stamp or CambiosSinCiclo() differs from the last
    // successful look. The stamp is taken before the query, so a write during it shows up next
    // time.
    const std::pair now(FileStamp(resolvePath(Rutas.RutaBaseDatos)), CambiosSinCiclo());
    if (now == asked) return;
    try {
        changesWait = HayPorEnviar(now.second);
        // Only after the query has succeeded: if it throws, asked keeps its old value and the next
        // look tries again.
        asked = now;
    } catch (const DatabaseError&) {
        // Another program keeps the shop: the next look tells.
    }
}

void frmCorvane::showClosing() {
    if (closingNotice.text() == Ventana.Cierre) return;
    closingNotice.setText(Ventana.Cierre);
    closingNotice.adjustSize();
    const QRect room = screen()->availableGeometry();
    // Needs the width from adjustSize(). On a screen 1920 wide starting at 0 the centre is 959, so
    // a notice of 400 starts at 759.
    closingNotice.move(room.center().x() - closingNotice.width() / 2, room.top());
    closingNotice.setVisible(!Ventana.Cierre.isEmpty());
    closingNotice.raise();
}

void frmCorvane::showStatus() {
    // Writes only what differs, which spares fitting the font and applying the style at every
    // beat.
    const auto show = [this](Label& line, const QString& words, const char* colour) {
        if (line.text() != words) {
            line.setText(words);
            fitStatus(line);
        }
        if (line.styleSheet() != colour) line.setStyleSheet(colour);
    };
    constexpr const char *yellow = "color: #ffd24a", *green = "color: #8fe3a0", *red = "color: #ffb3a7";
    if (!Ventana.FalloCiclo.isEmpty()) {
        // Keeps what stands before the first full stop and space: "No answer. Check the cable."
        // becomes "No answer".
        show(linkLine, Ventana.FalloCiclo.section(". ", 0, 0), red);
    } else if (!Ventana.LblGA.isEmpty() && !(Monitor.Error && Parametros.RecepcionContinua)) {
        show(linkLine, Ventana.LblGA, yellow);
    } else if (Monitor.Error) {
        // The whole advice stands in the monitor; here its first sentence.
        const QString reason = Monitor.Motivo.section(". ", 0, 0);
        show(linkLine, reason.isEmpty() ? LeerTextoIdioma(Txt::ErrorComunicaciones) : reason, red);
    } else {
        show(linkLine, Monitor.UltimoContacto, green);
    }

    // Some of them last for days, so none may hide another.
    QStringList waits;
    if (Parametros.RecepcionContinua && Estado.CicloDetenido) waits << LeerTextoIdioma(Txt::RecepcionParada);
    if (changesWait) waits << LeerTextoIdioma(Txt::CambiosSinEnviar);
    if (!undone.isEmpty()) waits << undone;

    if (!Ventana.LblKD40.isEmpty()) {
        show(workLine, Ventana.LblKD40, yellow);
    } else if (const QString doing = whatTheLinkDoes(); !doing.isEmpty()) {
        show(workLine, doing, yellow);
    } else if (!waits.isEmpty()) {
        // Red as soon as the shop has something undone, even when the other waits alone would be
        // yellow.
        show(workLine, waits.join(". "), undone.isEmpty() ? yellow : red);
    } else if (Parametros.RecepcionContinua && Temporizadores.timetqt.Activo()) {
        show(workLine, LeerTextoIdioma(Txt::RecepcionEnMarcha), yellow);
    } else {
        show(workLine, {}, yellow);
    }
    scalesHeading.setText(Ventana.LblComunicaciones.isEmpty() ? LeerTextoIdioma(Txt::Comunicaciones)
                                                              : Ventana.LblComunicaciones);
}

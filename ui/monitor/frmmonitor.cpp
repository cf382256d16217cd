/*
 * Shows the progress of a communication run in a modal window. The shared Monitor object holds the
 * whole state: its AlMostrar callback leads to follow(), which shows or hides the window, and
 * while it is shown a clock calls refresh() to copy lines, step, bar, lights and buttons from
 * Monitor. The window keeps only its place in the line list and the last heading. Control goes
 * back through DetenerMonitor and SalirMonitor.
 */
#include "ui/monitor/frmmonitor.h"

#include <QApplication>
#include <QClipboard>
#include <QKeyEvent>
#include <QScrollBar>
#include <QWindow>
#include <algorithm>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/forms/popup.h"
#include "scale/link/monitor.h"

namespace {

constexpr int refreshEvery = 50;  // milliseconds
constexpr int stopRests = 5000;   // at most, while a connection is made
constexpr int pictureLasts = 250;

using namespace notation;

WindowTable table() {
    return {
        .name = "frmMonitor",
        .width = 10500,
        .height = 7500,
        .resizable = true,
        .body = column({
            row({widget<PictureBox>("Image2").hidden(),
                 note("Label1", {}, {.wrap = true}).bold().points(13).grows()}),
            widget<QProgressBar>("barra1"),
            note("LblError", {}, {.wrap = true}).hidden(),
            list("List1"),
        }),
        .buttons = {note("LuzEnvio", "●").points(14), note("LuzRecibe", "●").points(14), space(),
                    button("cmdmonitorstop", Txt::Detener, {.standard = true, .cancel = true}),
                    button("Command1", Txt::Salir)},
    };
}

const char* colour(Luz light) {
    switch (light) {
        case Luz::Roja:
            return "color: #c94f4f";
        case Luz::Azul:
            return "color: #2b7be0";
        case Luz::Negra:
            break;
    }
    // Reached by Negra, and by any value outside the three.
    return "color: #222b33";
}

// After "Detener" nobody stays shut in, even if a run should forget to give "Salir" back.
bool mayLeave() { return Monitor.PuedeSalir || (Estado.DetenerComunicacion && Estado.SistemaLibre); }

void leave() {
    // SalirMonitor is told whether the main window, found by its object name, is on screen.
    SalirMonitor(std::ranges::any_of(QApplication::topLevelWidgets(), [](const QWidget* window) {
        return window->objectName() == u"frmCorvane" && window->isVisible();
    }));
}

}  // namespace

frmMonitor::frmMonitor() : Editor(table()) {
    setWindowModality(Qt::ApplicationModal);
    errorBanner.setStyleSheet(
        "background: #fdeeec; color: #8c2318; border: 1px solid #e9b5ae; border-radius: 4px; padding: 8px");
    connectingPicture.setFixedSize(33, 33);
    list.setSelectionMode(QAbstractItemView::NoSelection);
    list.setFocusPolicy(Qt::NoFocus);
    setPopupMenu(list, [this] { return PopupMenu{{"mnuCopiar", Txt::Copiar, [this] { copyLines(); }}}; });
    on(stopButton, DetenerMonitor);
    on(exitButton, leave);
    on(clock, [this] { refresh(); });
}

void frmMonitor::install() {
    Monitor.AlMostrar = [] { form<frmMonitor>().follow(); };
}

void frmMonitor::follow() {
    if (!Monitor.Visible) {
        clock.stop();
        hide();
        return;
    }
    setWindowTitle(LeerTextoIdioma(Txt::Comunicaciones) + " :" + Rutas.RutaBaseDatos);
    // Painted once before the clock starts, so the window doesn't open with the state of an
    // earlier run.
    refresh();
    clock.start(refreshEvery);
    // Forces the native window to exist. Before the first show windowHandle() would otherwise be
    // null, and the next lines use it to tie this window to the active one.
    winId();
    if (const QWidget* front = QApplication::activeWindow(); front && front != this)
        windowHandle()->setTransientParent(front->windowHandle());
    show();
    activateWindow();
}

// While leaving isn't allowed, closing the window counts as pressing the stop button, and the
// window stays until the run has ended.
void frmMonitor::closeRequested(CloseReason) {
    if (mayLeave()) {
        leave();
    } else {
        stopButton.press();
    }
}

// Enter and Esc stop a run; when it is over they leave.
void frmMonitor::keyPressEvent(QKeyEvent* event) {
    const int key = event->key();
    const bool stops = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Escape;
    const bool over = !stopButton.isEnabled() || stopButton.isHidden();
    // Auto-repeat is left out, so that a key held down to stop the run doesn't also close the
    // window as soon as the run is over.
    if (stops && over && !event->isAutoRepeat()) return exitButton.press();
    Editor::keyPressEvent(event);
}

void frmMonitor::refresh() {
    showLines();
    showStep();
    // At least 1, because a bar from 0 to 0 shows Qt's busy animation. The maximum goes before the
    // value, since QProgressBar ignores a value outside its range.
    progress.setMaximum(qMax(1, int(Monitor.BarraMaxima)));
    progress.setValue(int(Monitor.Barra));
    sendLight.setStyleSheet(colour(Monitor.LuzEnvio));
    receiveLight.setStyleSheet(colour(Monitor.LuzRecibe));
    const bool connecting = Monitor.Conectando.isValid();
    stopButton.setVisible(Monitor.DetenerVisible);
    // While a connection is made, stopping opens up after 5000 ms at the latest, even if Monitor
    // doesn't allow it yet.
    stopButton.setEnabled(Monitor.PuedeDetener || (connecting && Monitor.Conectando.elapsed() > stopRests));
    exitButton.setEnabled(mayLeave());
}

void frmMonitor::showStep() {
    const bool connecting = Monitor.Conectando.isValid();
    const QString error = LeerTextoIdioma(Txt::ErrorComunicaciones);
    connectingPicture.setVisible(connecting);
    if (connecting) {
        // Goes through pictures 1 to 3 and starts over every 750 ms: at 600 ms, 600 / 250 is 2,
        // which gives picture 3, and at 750 ms it is picture 1 again.
        const qint64 picture = Monitor.Conectando.elapsed() / pictureLasts % 3 + 1;
        connectingPicture.setPicture(QPixmap(besideProgram(u"langqn/connect%1.png"_qs.arg(picture))));
        stepLine.setText(LeerTextoIdioma(Txt::Conectando) + " ...");
    } else {
        // The banner tells an error; here stands what was being done.
        const bool told = Monitor.Texto.isEmpty() || Monitor.Texto.startsWith(error);
        // With no text, or one that starts with the error caption, the last heading kept by
        // showLines stands in.
        stepLine.setText(told ? step : Monitor.Texto);
    }
    errorBanner.setText(Monitor.Motivo.isEmpty() ? error : error + '\n' + Monitor.Motivo);
    errorBanner.setVisible(Monitor.Error);
}

// A heading comes as three lines, a row of "#" before it and a blank one behind; here it stands out by
// itself.
void frmMonitor::showLines() {
    // Both counters run over all lines, including those Monitor has dropped. With 100 forgotten
    // and 40 held, reading goes from 100 to 139, which is index 0 to 39. When the forgotten count
    // changes, the list is rebuilt from the lines still held.
    if (linesForgotten != Monitor.LineasOlvidadas) {
        linesForgotten = linesRead = Monitor.LineasOlvidadas;
        list.clear();
        step.clear();
    }
    const QScrollBar& bar = *list.verticalScrollBar();
    // Measured before lines are added, as they move the maximum. The list follows new lines only
    // if it stood at the end, so a user who has scrolled up isn't pulled away.
    const bool atEnd = bar.value() == bar.maximum();
    const int before = linesRead;
    for (; linesRead < linesForgotten + Monitor.Lineas.size(); ++linesRead) {
        const int i = linesRead - linesForgotten;
        const QString& line = Monitor.Lineas[i];
        // Skipped lines still count in linesRead, which must keep matching positions in
        // Monitor.Lineas.
        if (line.trimmed().isEmpty() || line.startsWith("##########")) continue;
        auto* item = new QListWidgetItem(line, &list);
        if (i > 0 && Monitor.Lineas[i - 1].startsWith("##########")) {
            QFont letters = list.font();
            letters.setBold(true);
            item->setFont(letters);
            step = line;
        }
    }
    if (atEnd && linesRead != before) list.scrollToBottom();
}

void frmMonitor::copyLines() {
    QString text;
    // Taken from Monitor and not from the list, so the copy also holds the "#" rows and blank
    // lines that the window leaves out.
    for (const QString& line : std::as_const(Monitor.Lineas)) text += line + "\r\n";
    QApplication::clipboard()->setText(text);
}

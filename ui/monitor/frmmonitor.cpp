#include "ui/monitor/frmmonitor.h"

#include <QApplication>
#include <QClipboard>
#include <QGridLayout>
#include <QMenu>
#include <QScrollBar>
#include <QWindow>

#include "core/state/estado.h"
#include "core/texts/textos.h"
#include "core/window/header.h"
#include "platform/files/paths.h"
#include "scale/link/monitor.h"

namespace {

constexpr int refreshEvery = 50;  // milliseconds
constexpr int stopRests = 5000;   // at most, while a connection is made
constexpr int pictureLasts = 250;

const WindowTable table{
    .name = "frmMonitor",
    .width = 10500,
    .height = 7500,
    .resizable = true,
    .controls =
        {
            {Kind::Picture, "Image2", -1, cell(0, 0), 0, {.hidden = true}},
            {Kind::Label, "Label1", -1, cell(0, 1), 0, {.bold = true, .wrap = true, .points = 13}},
            {Kind::Progress, "barra1", -1, cell(1, 0, 1, 2)},
            {Kind::Label, "LblError", -1, cell(2, 0, 1, 2), 0, {.hidden = true, .wrap = true}},
            {Kind::List, "List1", -1, cell(3, 0, 1, 2)},
            {Kind::Frame,
             "",
             -1,
             cell(4, 0, 1, 2),
             0,
             {},
             {
                 {Kind::Label, "LuzEnvio", -1, cell(0, 0), 0, {.caption = "●", .points = 14}},
                 {Kind::Label, "LuzRecibe", -1, cell(0, 1), 0, {.caption = "●", .points = 14}},
                 {Kind::Space, "", -1, cell(0, 2)},
                 {Kind::Button, "cmdmonitorstop", -1, cell(0, 3), 908, {.standard = true, .cancel = true}},
                 {Kind::Button, "Command1", -1, cell(0, 4), 7},
             }},
        },
};

const char* colour(Luz light) {
    switch (light) {
        case Luz::Roja:
            return "color: #c94f4f";
        case Luz::Azul:
            return "color: #2b7be0";
        case Luz::Negra:
            break;
    }
    return "color: #222b33";
}

// After "Detener" nobody stays shut in, even if a run should forget to give "Salir" back.
bool mayLeave() { return Monitor.PuedeSalir || (Estado.DetenerComunicacion && Estado.SistemaLibre); }

}  // namespace

frmMonitor::frmMonitor() : Window(table) {
    setWindowModality(Qt::ApplicationModal);
    auto* grid = qobject_cast<QGridLayout*>(layout());
    grid->setMenuBar(new HeaderBand(this));
    grid->setRowStretch(3, 1);
    grid->setColumnStretch(1, 1);
    label("LblError").setTextFormat(Qt::PlainText);
    label("LblError")
        .setStyleSheet(
            "background: #fdeeec; color: #8c2318; border: 1px solid #e9b5ae; border-radius: 4px; padding: "
            "8px");
    get<PictureBox>("Image2").setFixedSize(33, 33);
    auto& lines = get<ListBox>("List1");
    lines.setSelectionMode(QAbstractItemView::NoSelection);
    lines.setFocusPolicy(Qt::NoFocus);
    lines.setContextMenuPolicy(Qt::CustomContextMenu);
    connect(&lines, &QWidget::customContextMenuRequested, this, [this, &lines](const QPoint& place) {
        QMenu menu;
        menu.addAction(LeerTextoIdioma(717), this, [this] { copyLines(); });
        menu.exec(lines.mapToGlobal(place));
    });
    on("cmdmonitorstop", DetenerMonitor);
    on("Command1", SalirMonitor);
    connect(&clock, &QTimer::timeout, this, [this] { refresh(); });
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
    setWindowTitle(LeerTextoIdioma(4) + " :" + Rutas.RutaBaseDatos);
    refresh();
    clock.start(refreshEvery);
    winId();
    if (const QWidget* front = QApplication::activeWindow(); front && front != this)
        windowHandle()->setTransientParent(front->windowHandle());
    show();
    activateWindow();
}

void frmMonitor::closeRequested(CloseReason) {
    if (mayLeave()) {
        SalirMonitor();
    } else {
        button("cmdmonitorstop").press();
    }
}

void frmMonitor::refresh() {
    showLines();
    showStep();
    auto& bar = get<QProgressBar>("barra1");
    bar.setMaximum(qMax(1, int(Monitor.BarraMaxima)));
    bar.setValue(int(Monitor.Barra));
    label("LuzEnvio").setStyleSheet(colour(Monitor.LuzEnvio));
    label("LuzRecibe").setStyleSheet(colour(Monitor.LuzRecibe));
    const bool connecting = Monitor.Conectando.isValid();
    button("cmdmonitorstop").setVisible(Monitor.DetenerVisible);
    button("cmdmonitorstop")
        .setEnabled(Monitor.PuedeDetener || (connecting && Monitor.Conectando.elapsed() > stopRests));
    button("Command1").setEnabled(mayLeave());
}

void frmMonitor::showStep() {
    const bool connecting = Monitor.Conectando.isValid();
    const QString error = LeerTextoIdioma(544);
    get<PictureBox>("Image2").setVisible(connecting);
    if (connecting) {
        const qint64 picture = Monitor.Conectando.elapsed() / pictureLasts % 3 + 1;
        get<PictureBox>("Image2").setPicture(QPixmap(besideProgram(u"langqn/connect%1.png"_qs.arg(picture))));
        label("Label1").setText(LeerTextoIdioma(986) + " ...");
    } else {
        // The banner tells an error; here stands what was being done.
        const bool told = Monitor.Texto.isEmpty() || Monitor.Texto.startsWith(error);
        label("Label1").setText(told ? step : Monitor.Texto);
    }
    label("LblError").setText(Monitor.Motivo.isEmpty() ? error : error + '\n' + Monitor.Motivo);
    label("LblError").setVisible(Monitor.Error);
}

// A heading comes as three lines, a row of "#" before it and a blank one behind; here it stands out by
// itself.
void frmMonitor::showLines() {
    auto& list = get<ListBox>("List1");
    if (linesForgotten != Monitor.LineasOlvidadas) {
        linesForgotten = linesRead = Monitor.LineasOlvidadas;
        list.clear();
        step.clear();
    }
    const QScrollBar& bar = *list.verticalScrollBar();
    const bool atEnd = bar.value() == bar.maximum();
    const int before = linesRead;
    for (; linesRead < linesForgotten + Monitor.Lineas.size(); ++linesRead) {
        const int i = linesRead - linesForgotten;
        const QString& line = Monitor.Lineas[i];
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
    for (const QString& line : std::as_const(Monitor.Lineas)) text += line + "\r\n";
    QApplication::clipboard()->setText(text);
}

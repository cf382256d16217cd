#include "platform/print/preview.h"

#include <QDir>
#include <QKeyEvent>
#include <QScrollBar>

#include "langqn/txt/common.h"
#include "langqn/txt/print.h"
#include "platform/forms/application.h"
#include "platform/forms/inputpause.h"
#include "platform/forms/notation.h"
#include "platform/print/output.h"

namespace {

enum Turn { First, Previous, Next, Last };

constexpr int percents[] = {0, 75, 100, 150, 200, 300};  // 0: the whole page
constexpr int trueSize = 2;

WindowTable table() {
    using namespace notation;
    const auto turn = [](Turn where, const char* sign, TextId words) {
        return button({"Turn", where}, sign, {.steps = true}).tip(words);
    };
    std::vector<Caption> zooms;
    for (const int percent : percents)
        zooms.push_back(percent ? Caption(u"%1 %"_qs.arg(percent)) : Caption(Txt::PaginaEntera));
    return {
        .name = "Preview",
        .title = Txt::VistaPrevia,
        .width = twips(900),
        .height = twips(720),
        .resizable = true,
        .body = grid({
            {row({turn(First, "|<", Txt::PrimeraPagina), turn(Previous, "<", Txt::PaginaAnterior),
                  turn(Next, ">", Txt::PaginaSiguiente), turn(Last, ">|", Txt::UltimaPagina),
                  label("PageLabel", Txt::Pagina),
                  text("Page", {.characters = 6, .rules = {.number = true}, .right = true}), note("Pages"),
                  space(), label("ZoomLabel", Txt::Zoom),
                  combo("Zoom", {.characters = 14, .entries = zooms})})},
            {widget<QScrollArea>("Desk", {.characters = 40, .lines = 10})},
        }),
        .buttons = {button("Print", Txt::Imprimir), button("Pdf", Txt::GuardarPdf),
                    button("Html", Txt::GuardarHtml), closeButton("Exit", Txt::Salir)},
        .tabOrder = {"Desk"},
    };
}

}  // namespace

PreviewWindow::PreviewWindow() : Window(table()) {
    desk.setWidget(&view);
    desk.setAlignment(Qt::AlignCenter);
    desk.setBackgroundRole(QPalette::Mid);
    desk.installEventFilter(this);
    desk.viewport()->installEventFilter(this);
    desk.setFocus();

    on(turnButtons, [this](int turn) {
        turnTo(turn == First ? 0 : turn == Previous ? page - 1 : turn == Next ? page + 1 : INT_MAX);
    });
    on(pageNumber, &QLineEdit::editingFinished, [this] {
        const int number = pageNumber.text().toInt();
        turnTo(number > 0 ? number - 1 : page);
    });
    on(zoom, [this] { zoomTo(zoom.currentIndex()); });
    on(printButton, [this] {
        if (const auto printer = askPrinter(document.title))
            whileBusy([&] { printDocument(document, *printer); });
    });
    on(pdfButton, [this] { save("pdf", savePdf); });
    on(htmlButton, [this] { save("html", saveHtml); });
    zoom.setCurrentIndex(trueSize);
}

void PreviewWindow::setDocument(PrintDocument shown) {
    document = std::move(shown);
    if (!document.title.isEmpty()) setCaption(*this, document.title + " - " + Txt::VistaPrevia);
    setCaption(pageCount, u"/ %1"_qs.arg(document.pageCount));
    htmlButton.setVisible(bool(document.html));
    turnTo(0);
}

void PreviewWindow::turnTo(int wanted) {
    const int last = std::max(0, document.pageCount - 1);
    page = std::clamp(wanted, 0, last);
    view.showPage(document, page);
    pageNumber.setText(QString::number(page + 1));
    for (const auto& [index, turnButton] : turnButtons)
        turnButton.setEnabled(page != (index < Next ? 0 : last));
}

void PreviewWindow::zoomTo(int choice) {
    if (choice < 0) return;
    desk.setWidgetResizable(percents[choice] == 0);
    if (percents[choice] > 0) view.resize(view.sizeAt(percents[choice] / 100.0));
}

void PreviewWindow::save(const QString& suffix, void (*write)(const PrintDocument&, const QString&)) {
    const QString path =
        askFile({.kind = FileQuestion::Save,
                 .title = windowTitle(),
                 .folder = QDir::home().filePath(fileNameFor(document.title) + u'.' + suffix),
                 .filter = suffix.toUpper() + " (*." + suffix + ")"});
    if (!path.isEmpty()) whileBusy([&] { write(document, path); });
}

// Events are let in meanwhile.
void PreviewWindow::whileBusy(const Handler& work) {
    desk.setFocus();
    const InputPause pause(*this);
    work();
}

// Keys and the wheel scroll the page, and go on to the next one at its edge.
bool PreviewWindow::eventFilter(QObject* watched, QEvent* event) {
    const int key = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event)->key() : 0;
    const int wheel = event->type() == QEvent::Wheel ? static_cast<QWheelEvent*>(event)->angleDelta().y() : 0;
    QScrollBar& bar = *desk.verticalScrollBar();
    if (key == Qt::Key_Home || key == Qt::Key_End) {
        turnTo(key == Qt::Key_Home ? 0 : INT_MAX);
    } else if ((key == Qt::Key_PageDown || wheel < 0) && bar.value() == bar.maximum() &&
               page + 1 < document.pageCount) {
        turnTo(page + 1);
        bar.setValue(0);
    } else if ((key == Qt::Key_PageUp || wheel > 0) && bar.value() == 0 && page > 0) {
        turnTo(page - 1);
        bar.setValue(bar.maximum());
    } else {
        return Window::eventFilter(watched, event);
    }
    return true;
}

void showPreview(const PrintDocument& document, QWidget* owner) {
    if (isUnattended() || !Application::someoneIsThere())
        return writeLog("Not shown, nobody is there: " + document.title);
    PreviewWindow& window = form<PreviewWindow>();
    window.setDocument(document);
    window.showAndWait(owner);
}

#include "platform/print/printerdialog.h"

#include <QPrintDialog>
#include <QPrinter>
#include <stdexcept>

#include "langqn/txt/print.h"
#include "platform/forms/application.h"
#include "platform/print/output.h"
#include "platform/pump/pump.h"
#include "platform/text/caption.h"
#include "platform/text/failure.h"

namespace {

// The pages that the dialog asks for, in its order.
PrintDocument chosenPages(const PrintDocument& document, const QPrinter& printer) {
    const bool all = printer.printRange() != QPrinter::PageRange;
    const QPageRanges ranges = printer.pageRanges();
    QList<int> pages;
    for (int page = 0; page < document.pageCount; ++page)
        if (all || ranges.contains(page + 1)) pages.append(page);
    if (pages.isEmpty()) throw Failure(Caption(Txt::SinPaginasElegidas).text());
    return {document.title, int(pages.size()),
            [&document, pages](QPainter& painter, int page) { document.paintPage(painter, pages[page]); }};
}

void send(const PrintDocument& document, QPrinter& printer) {
    const PrintDocument chosen = chosenPages(document, printer);
    if (!printer.outputFileName().isEmpty()) return savePdf(chosen, printer.outputFileName());
    printer.setFullPage(true);
    if (!paintPages(chosen, printer) || printer.printerState() == QPrinter::Error)
        throw Failure(Caption(Txt::ImpresoraHaFallado).text().arg(printer.printerName()));
}

std::optional<PrinterChoice> choosePrinter(const QString& title) {
    const auto printer = std::make_shared<QPrinter>(QPrinter::HighResolution);
    printer->setDocName(fileNameFor(title));  // that of a PDF, too
    printer->setPageSize(QPageSize(QPageSize::A4));
    QPrintDialog dialog(printer.get(), QApplication::activeWindow());
    const PumpLevel level;
    if (dialog.exec() != QDialog::Accepted) return {};
    return PrinterChoice{.send = [printer](const PrintDocument& document) { send(document, *printer); }};
}

}  // namespace

void installPrinterDoor() {
    if (Application::someoneIsThere()) doors().printer = choosePrinter;
}

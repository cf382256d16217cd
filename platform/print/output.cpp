#include "platform/print/output.h"

#include <QPainter>
#include <QPdfWriter>
#include <QRegularExpression>
#include <QScopeGuard>

#include "platform/files/filewriter.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"

namespace {

// Lets Qt write into a FileWriter. No error may pass through Qt: the first is kept for commit().
class FileDevice : public QIODevice {
  public:
    explicit FileDevice(const QString& path) : file(path) { open(WriteOnly); }

    void commit() {
        if (failure) std::rethrow_exception(failure);
        file.commit();
    }

  private:
    qint64 readData(char*, qint64) override { return -1; }
    qint64 writeData(const char* bytes, qint64 size) override {
        try {
            if (!failure) file.write({bytes, size});
        } catch (...) {
            failure = std::current_exception();
        }
        return size;
    }

    FileWriter file;
    std::exception_ptr failure;
};

}  // namespace

bool printDocument(const PrintDocument& document) {
    const auto printer = askPrinter(document.title);
    if (printer) printDocument(document, *printer);
    return printer.has_value();
}

void printDocument(const PrintDocument& document, const PrinterChoice& printer) {
    if (printer.send) return printer.send(document);
    savePdf(document, printer.pdfFile);
}

QString fileNameFor(QString title) { return title.replace(QRegularExpression(R"([/\\:<>])"), "-"); }

void savePdf(const PrintDocument& document, const QString& path) {
    FileDevice file(path);
    QPdfWriter pdf(&file);
    pdf.setTitle(document.title);
    pdf.setResolution(twipsPerInch);
    pdf.setPageLayout({QPageSize(QPageSize::A4), QPageLayout::Portrait, {}});
    if (!paintPages(document, pdf)) throw FileError(path, "the PDF can't be made");
    file.commit();
}

void saveHtml(const PrintDocument& document, const QString& path) {
    FileWriter file(path);
    PumpClock clock;
    document.html([&](const QString& text) {
        file.write(text.toUtf8());
        clock.step();
    });
    file.commit();
}

bool paintPages(const PrintDocument& document, QPagedPaintDevice& device) {
    QPainter painter;
    if (!painter.begin(&device)) return false;
    const double scale =
        std::min({double(device.logicalDpiX()) / twipsPerInch, double(device.width()) / paperSize.width(),
                  double(device.height()) / paperSize.height()});
    PumpClock clock;
    for (int page = 0; page < document.pageCount; ++page) {
        if (page > 0 && !device.newPage()) return false;
        painter.save();
        const QScopeGuard restore([&] { painter.restore(); });
        painter.scale(scale, scale);
        document.paintPage(painter, page);
        clock.step();
    }
    return painter.end();
}

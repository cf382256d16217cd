#pragma once
#include <QSize>
#include <QString>
#include <functional>

class QPainter;

// All places and sizes on paper are twips: 1440 to the inch, 567 to the centimetre.
constexpr int twipsPerInch = 1440;
constexpr QSize paperSize{11906, 16838};  // A4 upright
constexpr int paperMargin = 283;          // 5 mm, which printers can't reach

// A document for the preview, the printer or a PDF file. Its pages are painted one at a time, in any order
// and as often as needed, so it keeps all that they show.
struct PrintDocument {
    using Write = std::function<void(const QString& text)>;

    QString title;
    int pageCount = 0;
    std::function<void(QPainter& painter, int page)> paintPage;  // from 0; the paper's corner is (0, 0)
    std::function<void(const Write& write)> html;                // empty: it has no form as a web page
};

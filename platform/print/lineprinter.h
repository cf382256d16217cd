#pragma once
#include <vector>

#include "platform/doors/doors.h"
#include "platform/print/lettering.h"

// Prints line by line, within margins of 5 mm. A full page goes on by itself; a line too wide is narrowed.
// Nothing reaches the printer before end(), so an unfinished document is discarded.
//
//   const auto choice = askPrinter(title);
//   if (!choice) return;
//   LinePrinter printer(*choice, title);
//   printer.font.bold = true;
//   printer.line("Total");
//   printer.end();
class LinePrinter {
  public:
    explicit LinePrinter(PrinterChoice printer, QString title = {});

    PrintFont font{Typeface::CourierNew, 12};  // stays until changed

    void line(const QString& text = {});  // always one line: a line break inside prints as a blank
    void newPage();                       // the next line begins a page; no page stays empty
    void end();                           // throws when the print fails

    int page() const;       // on which the next line will stand, from 1
    int linesLeft() const;  // on the page begun, in the present font

  private:
    struct Line {
        QString text;
        PrintFont font;
        int top;
    };

    PrinterChoice printer;
    QString title;
    std::vector<std::vector<Line>> pages;
    int roomLeft = 0;
};

#pragma once
#include "platform/doors/doors.h"
#include "platform/print/document.h"

class QPagedPaintDevice;

// Where a document goes. All of these throw when they fail, and let events in while they work. A file is
// written beside and renamed.

// Asks for the printer first. False: cancelled.
bool printDocument(const PrintDocument& document);
void printDocument(const PrintDocument& document, const PrinterChoice& printer);

void savePdf(const PrintDocument& document, const QString& path);
void saveHtml(const PrintDocument& document, const QString& path);

// All pages in their true size, smaller on smaller paper. False when the device refuses.
[[nodiscard]] bool paintPages(const PrintDocument& document, QPagedPaintDevice& device);

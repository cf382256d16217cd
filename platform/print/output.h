#pragma once
#include "platform/doors/doors.h"
#include "platform/print/document.h"

class QPagedPaintDevice;

// The ways out of a document. All of them throw when they fail, and let events run while they work. No
// failure leaves half a file.

// Asks for the printer first. False: cancelled.
bool printDocument(const PrintDocument& document);
void printDocument(const PrintDocument& document, const PrinterChoice& printer);

QString fileNameFor(QString title);  // without its folder and suffix
void savePdf(const PrintDocument& document, const QString& path);
void saveHtml(const PrintDocument& document, const QString& path);

// All pages in their true size, smaller on smaller paper. False when the device refuses.
[[nodiscard]] bool paintPages(const PrintDocument& document, QPagedPaintDevice& device);

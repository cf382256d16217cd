#pragma once
#include <QScrollArea>

#include "platform/forms/window.h"
#include "platform/print/pageview.h"

// A document on the screen: turn its pages, zoom, print it, save it as PDF or HTML.
class PreviewWindow : public Window {
    Q_OBJECT
  public:
    PreviewWindow();
    void setDocument(PrintDocument document);

  protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

  private:
    void turnTo(int page);
    void zoomTo(int choice);
    void save(const QString& suffix, void (*write)(const PrintDocument&, const QString&));
    void whileBusy(const Handler& work);

    Controls<Button> turnButtons = array<Button>("Turn");
    TextBox& pageNumber = text("Page");
    Label& pageCount = label("Pages");
    ComboBox& zoom = combo("Zoom");
    QScrollArea& desk = get<QScrollArea>("Desk");
    Button& printButton = button("Print");
    Button& pdfButton = button("Pdf");
    Button& htmlButton = button("Html");
    PageView& view = *new PageView(&desk);

    PrintDocument document;
    int page = 0;
};

// Returns when the user has closed the window; without a user at once, and that is logged.
void showPreview(const PrintDocument& document, QWidget* owner = nullptr);

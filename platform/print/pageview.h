#pragma once
#include <QWidget>

#include "platform/print/document.h"

// One page of a document as a sheet of paper, as large as the widget allows.
class PageView : public QWidget {
    Q_OBJECT
  public:
    explicit PageView(QWidget* parent = nullptr);

    void showPage(PrintDocument document, int page = 0);
    QSize sizeAt(double zoom) const;  // at 1 the paper has its true size
    QSize sizeHint() const override { return sizeAt(0.4); }

  protected:
    void paintEvent(QPaintEvent* event) override;
    virtual void paintPaper(QPainter&) {}  // what the blank sheet shows, in twips

  private:
    PrintDocument document;
    int page = 0;
    QString failure;
};

// Shows a labelSheet() with the edges of its labels, which are not printed.
class LabelSheetView : public PageView {
    Q_OBJECT
  public:
    using PageView::PageView;

  protected:
    void paintPaper(QPainter& painter) override;
};

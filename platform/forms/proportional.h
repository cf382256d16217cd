#pragma once
#include <QHash>
#include <QRect>
#include <QWidget>

// For windows whose controls grow with them in proportion, from the places that they took at load. Text
// boxes, drop-down lists and buttons keep their height, and so does the band above them.
class ProportionalLayout {
  public:
    explicit ProportionalLayout(QWidget& window) : window(window) {}
    void remember();  // also gives the window its least size
    void adjust() const;

  private:
    QWidget& window;
    QRect original;
    QHash<QWidget*, QRect> places;
};

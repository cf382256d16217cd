#pragma once
#include <QIcon>
#include <QPixmap>
#include <QWidget>

// The pictures that all windows share. A shop may put a header of its own, bar.jpg, beside the program.
QIcon programIcon();
QPixmap headerPicture();

enum class Band { Full, Low };  // the low one for a dense or narrow window

// The header picture at the top of a window: whole where it fits, else its middle is drawn out.
class HeaderBand : public QWidget {
    Q_OBJECT
  public:
    explicit HeaderBand(QWidget* parent, Band band = Band::Full);

  protected:
    void paintEvent(QPaintEvent* event) override;

  private:
    const QPixmap picture;
};

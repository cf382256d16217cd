#pragma once
#include "core/shop/imagenes.h"
#include "platform/forms/controls.h"

// Lets the user pick a picture and copies it into the folder of its kind. Answers its file name, empty when
// cancelled. FileError when it can't be copied.
QString FrmImagen(TipoImagen tipo);

// The picture of a family, seller or article. A click, Enter or the space bar chooses another; cancelling the
// choice takes it away.
class CajaImagen : public PictureBox {
    Q_OBJECT
  public:
    explicit CajaImagen(QWidget* parent = nullptr);

    TipoImagen tipo = TipoImagen::Articulo;
    std::function<bool()> mayChoose;  // without it: always

    // The file name for the record. It is kept while its file is missing or unreadable; the box shows the
    // empty picture then.
    QString text() const { return name; }
    void setText(const QString& stored);
    void clear() { setText({}); }

    QSize sizeHint() const override { return {160, 140}; }
    QSize minimumSizeHint() const override { return {64, 56}; }

  signals:
    void changed();

  protected:
    void keyPressEvent(QKeyEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

  private:
    void choose();

    QString name;
};

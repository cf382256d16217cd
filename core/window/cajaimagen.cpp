/*
 * Shows a picture by its stored file name and lets the user replace it. Click and key both lead to
 * choose(), which asks mayChoose, runs the file dialog in FrmImagen and hands the resulting name
 * to setText. That loads the picture and emits changed() when the name differs from the one
 * before.
 */
#include "core/window/cajaimagen.h"

#include <QKeyEvent>
#include <QPainter>

#include "core/window/imagenes.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

QPixmap emptyPicture() { return QPixmap(besideProgram("vacio.jpg")); }

QPixmap pictureOf(TipoImagen tipo, const QString& name) {
    if (name.isEmpty()) return emptyPicture();
    try {
        return CargarImagenAjustada(resolvePath(CarpetaImagenes(tipo), name));
    } catch (const ErrorImagen&) {
        return emptyPicture();
    }
}

}  // namespace

QString FrmImagen(TipoImagen tipo) {
    // Indexed by the value of TipoImagen, so the order must follow that enumeration.
    constexpr const char* titles[] = {"Familias", "Artículos", "Vendedores", "Publi. Artículos"};
    makeFolder(CarpetaImagenes(tipo));
    const QString chosen = askFile({.title = u"Imagenes %1 --> *.png"_qs.arg(titles[int(tipo)]),
                                    .folder = CarpetaImagenes(tipo),
                                    .filter = "PNG Files (*.png)",
                                    .thumbnails = true});
    return chosen.isEmpty() ? QString() : GuardarImagen(tipo, chosen);
}

CajaImagen::CajaImagen(QWidget* parent) : PictureBox(parent) {
    setFocusPolicy(Qt::StrongFocus);
    setCursor(Qt::PointingHandCursor);
    setBackgroundRole(QPalette::Base);
    setAutoFillBackground(true);
    setPicture(emptyPicture());
    connect(this, &Label::clicked, this, &CajaImagen::choose);
}

void CajaImagen::setText(const QString& stored) {
    const QString before = std::exchange(name, NombreImagen(stored));
    // Loaded again even under an unchanged name, so a file that was replaced meanwhile shows its
    // new content.
    setPicture(pictureOf(tipo, name));
    if (name != before) emit changed();
}

void CajaImagen::choose() {
    if (mayChoose && !mayChoose()) return;
    try {
        // When FrmImagen throws, setText isn't reached, and the old name and picture stay.
        setText(FrmImagen(tipo));
    } catch (const FileError& error) {
        showFailure("FrmImagen", error);
    }
}

void CajaImagen::keyPressEvent(QKeyEvent* event) {
    const int key = event->key();
    if (key != Qt::Key_Return && key != Qt::Key_Enter && key != Qt::Key_Space) return event->ignore();
    choose();
}

void CajaImagen::paintEvent(QPaintEvent* event) {
    PictureBox::paintEvent(event);
    QPainter painter(this);
    // The pen is centred on the edge of the box, so about half of its width is cut off: of 4
    // pixels some 2 are seen.
    painter.setPen(hasFocus() ? QPen(palette().highlight(), 4) : QPen(palette().placeholderText(), 2));
    painter.drawRect(rect());
}

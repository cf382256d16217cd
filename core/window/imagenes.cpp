/*
 * Reads a picture file, scales it and paints it onto a pixmap filled with the background colour.
 */
#include "core/window/imagenes.h"

#include <QPainter>

#include "platform/files/paths.h"

ErrorImagen::ErrorImagen(const QString& ruta) : Failure("Error loading picture " + ruta) {}

QPixmap CargarImagenAjustada(const QString& ruta, QSize caja, const QColor& fondo, bool mantenerAspecto) {
    const QImage image(resolvePath(ruta));
    if (image.isNull()) throw ErrorImagen(ruta);
    if (caja.isEmpty()) caja = image.size();
    QPixmap picture(caja);
    picture.fill(fondo);
    const auto aspect = mantenerAspecto ? Qt::KeepAspectRatio : Qt::IgnoreAspectRatio;
    // With the aspect kept, a picture of 200 by 100 in a box of 100 by 100 becomes 100 by 50 at
    // the top, and fondo shows below it.
    QPainter(&picture).drawImage(0, 0, image.scaled(caja, aspect, Qt::SmoothTransformation));
    return picture;
}

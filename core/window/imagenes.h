#pragma once
#include <QColor>
#include <QPixmap>

#include "platform/text/failure.h"

struct ErrorImagen : Failure {
    static constexpr int numero = 999;
    explicit ErrorImagen(const QString& ruta);
};

// A picture file scaled into a box of that size on a plain background; without a size as large as it is.
// ErrorImagen when it can't be read.
QPixmap CargarImagenAjustada(const QString& ruta, QSize caja = {}, const QColor& fondo = Qt::white,
                             bool mantenerAspecto = false);

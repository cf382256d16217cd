#pragma once
#include <QWidget>

// Gives a label or a window a background and a text colour of its own.
inline void colour(QWidget& widget, QColor ground, QColor ink) {
    QPalette palette = widget.palette();
    palette.setColor(QPalette::Window, ground);
    palette.setColor(QPalette::WindowText, ink);
    widget.setPalette(palette);
    widget.setAutoFillBackground(true);
}

// For Control::with(): a label as a coloured strip.
inline auto strip(QColor ground, QColor ink) {
    return [=](QWidget& label) {
        colour(label, ground, ink);
        label.setContentsMargins(8, 6, 8, 6);
    };
}

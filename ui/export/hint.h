#pragma once
#include <QWidget>

// Gives words the colours of a tool tip.
inline void asHint(QWidget& words) {
    QPalette colours = words.palette();
    colours.setColor(QPalette::Window, colours.color(QPalette::ToolTipBase));
    colours.setColor(QPalette::WindowText, colours.color(QPalette::Highlight));
    words.setPalette(colours);
    words.setAutoFillBackground(true);
}

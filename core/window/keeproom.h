#pragma once
#include <QWidget>

// A hidden control keeps its place, so that its neighbours don't move under the mouse.
inline void keepRoom(QWidget& control) {
    QSizePolicy room = control.sizePolicy();
    room.setRetainSizeWhenHidden(true);
    control.setSizePolicy(room);
}

#pragma once
#include <QKeyEvent>

#include "core/window/editor.h"

// The base of the windows for looking things up. They have no exit button: Esc closes them.
class VentanaConsulta : public Editor {
  protected:
    using Editor::Editor;

    void keyPressEvent(QKeyEvent* event) override {
        event->key() == Qt::Key_Escape ? unload() : Window::keyPressEvent(event);
    }
};

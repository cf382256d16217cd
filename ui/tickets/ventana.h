#pragma once
#include <QKeyEvent>

#include "core/window/header.h"
#include "platform/forms/window.h"

// The base of the windows for looking things up. They have no exit button: Esc closes them.
class VentanaConsulta : public Window {
  protected:
    explicit VentanaConsulta(const WindowTable& table) : Window(table) { setWindowIcon(programIcon()); }

    void keyPressEvent(QKeyEvent* event) override {
        event->key() == Qt::Key_Escape ? unload() : Window::keyPressEvent(event);
    }
};

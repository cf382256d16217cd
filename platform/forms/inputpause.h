#pragma once
#include <QPointer>
#include <QWidget>

// While this lives the window takes no input and shows the hourglass. Then the focus is where it was.
class InputPause {
  public:
    explicit InputPause(QWidget& window) : window(&window), focused(window.focusWidget()) {
        window.setEnabled(false);
        window.setCursor(Qt::WaitCursor);
    }
    ~InputPause() {
        if (!window) return;
        window->unsetCursor();
        window->setEnabled(true);
        if (focused) focused->setFocus();
    }
    InputPause(const InputPause&) = delete;

  private:
    const QPointer<QWidget> window, focused;
};

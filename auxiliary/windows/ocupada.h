#pragma once
#include <QWidget>

// For work that lets events in: the window is disabled while this lives, and the keyboard comes back to where
// it was.
class Ocupada {
  public:
    explicit Ocupada(QWidget& ventana) : ventana(ventana), foco(ventana.focusWidget()) {
        ventana.setEnabled(false);
    }
    ~Ocupada() {
        ventana.setEnabled(true);
        if (foco) foco->setFocus();
    }
    Ocupada(const Ocupada&) = delete;

  private:
    QWidget& ventana;
    QWidget* const foco;
};

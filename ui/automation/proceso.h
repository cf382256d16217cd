#pragma once
#include "platform/forms/window.h"

// The job of the command line that is running, in a corner of the screen.
class Form1 : public Window {
    Q_OBJECT
  public:
    Form1();
    void mostrar(const QString& texto);

  private:
    TextBox& trabajo = text("Text1");
};

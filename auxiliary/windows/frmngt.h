#pragma once
#include "platform/forms/window.h"

// The number with which the N.G.T. list begins.
class frmnGT : public Window {
    Q_OBJECT
  public:
    frmnGT();

  signals:
    void cerrada();

  protected:
    void unloading(CloseReason) override { emit cerrada(); }

  private:
    TextBox& propuesto = text("Text2");
};

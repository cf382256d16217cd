#pragma once
#include "core/window/editor.h"

// The number with which the N.G.T. list begins.
class frmnGT : public Editor {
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

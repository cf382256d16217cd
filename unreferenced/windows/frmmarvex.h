#pragma once
#include <QTimer>

#include "core/window/editor.h"

// Runs the Marvex export a second after it was loaded, shows how far that is, and unloads itself.
class FrmMarvex : public Editor {
  public:
    FrmMarvex();
    void load() override;

  private:
    void closeRequested(CloseReason) override {}
    void unloading(CloseReason) override { TimerMarvex.stop(); }
    void run();

    TextBox& day = text("txtDate");
    TextBox& shop = text("txtTienda");
    TextBox& records = text("TxtNumReg");
    Label& sign = label("LblWait");
    QTimer TimerMarvex;
};

#pragma once
#include "core/window/editor.h"

// Gives the shop's system a past day once more. One window serves one run.
class frmhistorico : public Editor {
    Q_OBJECT
  public:
    enum Modo { DesdeFichero, DesdeBase };

    frmhistorico();
    void load() override;
    void setMode(Modo modo);

  protected:
    void closeRequested(CloseReason reason) override;

  private:
    void run();
    void finish();

    Label& state = label("Label2");
    Label& prompt = label("Label1");
    TextBox& day = text("TxtFecha");
    Button& go = button("cmdgo");
    Button& leave = button("cmdcancel");

    Modo mode = DesdeFichero;
    bool running = false;
};

// Over `owner`, until it is closed; or tells why this shop's link can't repeat a day that way.
void AbrirHistorico(frmhistorico::Modo modo, QWidget* owner);

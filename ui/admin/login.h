#pragma once
#include "core/window/editor.h"

// Who sits in front of the program.
class frmusuario : public Editor {
    Q_OBJECT
  public:
    frmusuario();

    bool Aceptado = false;

  protected:
    void activated() override;
    void closeRequested(CloseReason reason) override;

  private:
    void accept();

    TextBox& name = text("TxtNombre");
    TextBox& password = text("TxtClave");
};

// Shows the login until a user is accepted, who then is the current one, or it is cancelled. False at once
// when it is already there.
bool PedirLogin();

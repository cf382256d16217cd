#pragma once
#include "core/window/editor.h"

// The password of a special account, asked before what only the makers' service may do.
class FrmNewLogin : public Editor {
    Q_OBJECT
  public:
    FrmNewLogin();

    QString ElUsuario;
    bool LoginEspecialAceptado = false;

  protected:
    void closeRequested(CloseReason reason) override;

  private:
    void accept();

    TextBox& password = text("TxtClave");
    int wrong = 0;
};

// True when the right password was entered now; an earlier answer doesn't count.
bool PedirClaveEspecial(const QString& cuenta);

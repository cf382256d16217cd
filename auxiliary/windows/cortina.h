#pragma once
#include "platform/forms/controls.h"

// Covers a list while it is filled. It glides, unless `linux.txt` lies beside the program.
class Cortina {
  public:
    Cortina(QWidget& tela, Label& aviso, const QWidget& lista);

    void bajar();
    void subir();
    void ajustar();  // to the list's new place

  private:
    void colgar(int alto);
    void pintar() const;  // at once: no events run while the list is filled
    bool desliza() const;

    QWidget& tela;
    Label& aviso;
    const QWidget& lista;
    bool bajada = true;
};

#pragma once
#include "core/window/editor.h"
#include "database/archive/tablas.h"

// Asks for some of the days of which the scale has totals.
class FrmPeriodo : public Editor {
    Q_OBJECT
  public:
    FrmPeriodo();
    void ofrecer(const Periodo& dias);

  signals:
    void aceptado(const Periodo& elegido);

  private:
    void aceptar();

    TextBox& TextIni = text("TextIni");
    TextBox& TextFin = text("TextFin");
    Controls<TextBox> TxtFecha = array<TextBox>("TxtFecha");
    Periodo disponible;
};

std::optional<Periodo> PedirPeriodo(QWidget* sobre, const Periodo& disponible);

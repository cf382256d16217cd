#pragma once
#include "reports/scale/fiscal.h"
#include "ui/tickets/ventana.h"

// A round lamp. Screen readers and tests get its colour's name.
class Piloto : public QWidget {
    Q_OBJECT
  public:
    explicit Piloto(QWidget* parent);
    void encender(const char* nuevo);

  protected:
    void paintEvent(QPaintEvent*) override;

  private:
    QColor color;
};

// Checks the checksums of the scale's tables: yellow not yet, green right, red wrong.
class FrmFiscal : public VentanaConsulta {
    Q_OBJECT
  public:
    FrmFiscal();
    void load() override;

  private:
    void verificar();
    QStringList verificarTablas();  // what the user is told
    void ponerPendientes();

    Controls<CheckBox> ChkTabla = array<CheckBox>("ChkTabla");
    Controls<Piloto> Shape1 = array<Piloto>("Shape1");
    QList<TablaFiscal> TablasFiscales;
    QStringList sobrantes;  // beyond those that the window has room for
};

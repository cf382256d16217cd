#pragma once
#include <QWidget>

// One bar of today's sales: a counter of the shop or, for a user who is bound to one, a part of it.
struct VentaDeHoy {
    int codigo = 0;
    QString nombre;
    double importe = 0;
};

// Of the shop database in use, by code. DatabaseError
QList<VentaDeHoy> VentasDeHoy();

class GraficoVentas : public QWidget {
    Q_OBJECT
  public:
    explicit GraficoVentas(QWidget* parent);
    void mostrar(const QList<VentaDeHoy>& nuevas);

  protected:
    void paintEvent(QPaintEvent* event) override;

  private:
    void pintarColumna(QPainter& painter, QRectF fila, const QList<VentaDeHoy>& unas) const;

    QList<VentaDeHoy> ventas;
};

/*
 * A widget that keeps the list of sales given to mostrar() and paints it as bars, hidden while
 * there are none.
 */
#pragma once
#include <QWidget>

#include "core/shop/ventas.h"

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

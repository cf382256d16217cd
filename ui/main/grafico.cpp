/*
 * Draws today's sales as horizontal bars. mostrar() replaces the list and shows or hides the
 * widget; paintEvent() spreads the list over as many columns as the height demands, and
 * pintarColumna() paints one of them, measuring against the whole list.
 */
#include "ui/main/grafico.h"

#include <QPainter>

#include "core/convert/conversiones.h"

GraficoVentas::GraficoVentas(QWidget* parent) : QWidget(parent) {}

void GraficoVentas::mostrar(const QList<VentaDeHoy>& nuevas) {
    ventas = nuevas;
    setVisible(!ventas.isEmpty());
    update();
}

void GraficoVentas::paintEvent(QPaintEvent*) {
    // Without sales there would be no columns, and the number of rows is divided by them.
    if (ventas.isEmpty()) return;
    constexpr int margen = 10, filaMenor = 13, filaMayor = 34;
    const int alto = height() - 2 * margen, cuantas = int(ventas.size());
    // Both divisions round up. 40 sales in a height of 280 leave alto at 260: (520 + 259) / 260
    // gives 2 columns, (40 + 1) / 2 gives 20 rows, each 13 high.
    const int columnas = (cuantas * filaMenor + alto - 1) / alto;
    const int filas = (cuantas + columnas - 1) / columnas;
    const double altoFila = qMin<double>(filaMayor, double(alto) / filas);

    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 255, 255, 22));
    painter.drawRoundedRect(QRectF(0, 0, width(), altoFila * filas + 2 * margen), 6, 6);

    QFont letras = font();
    // A row of 13 would give 7 and gets 9; one of 34 would give 20 and gets 16.
    letras.setPixelSize(qBound(9, int(altoFila * 0.6), 16));
    painter.setFont(letras);
    const double ancho = double(width() - margen) / columnas;
    for (int columna = 0; columna < columnas; ++columna)
        pintarColumna(painter, QRectF(margen + columna * ancho, margen, ancho - margen, altoFila),
                      ventas.mid(columna * filas, filas));
}

// Name, bar and amount of each; the bars of all columns have one measure.
void GraficoVentas::pintarColumna(QPainter& painter, QRectF fila, const QList<VentaDeHoy>& unas) const {
    constexpr int hueco = 8;
    const QFontMetrics medida = painter.fontMetrics();
    const auto rotulo = [](const VentaDeHoy& venta) {
        return u"%1  %2"_qs.arg(venta.codigo).arg(venta.nombre).trimmed();
    };
    double mayor = 0;
    int nombres = 0, importes = 0;
    for (const VentaDeHoy& venta : ventas) {
        mayor = qMax(mayor, venta.importe);
        nombres = qMax(nombres, medida.horizontalAdvance(rotulo(venta)) + 2);
        importes = qMax(importes, medida.horizontalAdvance(ImporteConMoneda(venta.importe)));
    }
    // Long names get at most two fifths of the column and are elided below, which leaves the rest
    // to bars and amounts.
    nombres = qMin(nombres, int(fila.width() * 2 / 5));
    const double barras = fila.width() - nombres - importes - 2 * hueco;

    for (const VentaDeHoy& venta : unas) {
        // With 200 pixels for bars and a largest sale of 50, one of 20 gets 80. If no sale is
        // above 0 the length is 0, and the 2 pixels below still mark the row.
        const double largo = mayor > 0 ? barras * venta.importe / mayor : 0;
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(0x6A, 0xA9, 0xF0));
        painter.drawRoundedRect(QRectF(fila.left() + nombres + hueco, fila.top() + fila.height() * 0.15,
                                       qMax(2.0, largo), fila.height() * 0.7),
                                2, 2);
        painter.setPen(Qt::white);
        painter.drawText(fila, Qt::AlignLeft | Qt::AlignVCenter,
                         medida.elidedText(rotulo(venta), Qt::ElideRight, nombres));
        painter.drawText(fila, Qt::AlignRight | Qt::AlignVCenter, ImporteConMoneda(venta.importe));
        // fila is a copy, so moving it down a row doesn't touch the caller's.
        fila.translate(0, fila.height());
    }
}

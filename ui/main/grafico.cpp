#include "ui/main/grafico.h"

#include <QPainter>

#include "core/convert/conversiones.h"
#include "core/shop/basedatos.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/text/numbers.h"

namespace {

constexpr const char* porMostrador =
    "select codi_ident, (select nombre from seccion s where s.codi_ident=g.codi_ident and s.borrado=0),"
    " sum(pesetas) from gtsecs g where fecha>=? and fecha<? group by codi_ident order by codi_ident";
constexpr const char* deUnMostrador =
    "select codi_sub, max(txt_sub), sum(pesetas) from gtsecs where fecha>=? and fecha<? and codi_ident=?"
    " group by codi_sub order by codi_sub";

QString importeTexto(double importe) {
    static constexpr const char* mascaras[] = {"0", "0.0", "0.00", "0.000"};
    const QString moneda = Parametros.MonedaEuro ? "€" : Parametros.SimboloMoneda;
    return masked(importe, QLatin1String(mascaras[qBound(0, CurrencyDecimals(), 3)])) + ' ' + moneda;
}

}  // namespace

QList<VentaDeHoy> VentasDeHoy() {
    const int mostrador = Parametros.UsuariosActivos ? UsuarioActual.SeccionUsuario : 0;
    const QDate hoy = QDate::currentDate();
    Values valores{hoy, hoy.addDays(1)};
    if (mostrador != 0) valores.append(mostrador);
    const Database tienda = Database::open(Rutas.RutaBaseDatos);
    QList<VentaDeHoy> ventas;
    for (Recordset fila = tienda.query(mostrador != 0 ? deUnMostrador : porMostrador, valores); !fila.eof();
         fila.moveNext())
        ventas.append({int(fila[0].whole()), fila[1].text().trimmed(), fila[2].number()});
    return ventas;
}

GraficoVentas::GraficoVentas(QWidget* parent) : QWidget(parent) { setObjectName("gRafico"); }

void GraficoVentas::mostrar(const QList<VentaDeHoy>& nuevas) {
    ventas = nuevas;
    setVisible(!ventas.isEmpty());
    update();
}

void GraficoVentas::paintEvent(QPaintEvent*) {
    if (ventas.isEmpty()) return;
    constexpr int margen = 10, hueco = 8, filaMayor = 34;
    const double alto = qMin<double>(filaMayor, double(height() - 2 * margen) / double(ventas.size()));
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 255, 255, 22));
    painter.drawRoundedRect(QRectF(0, 0, width(), alto * double(ventas.size()) + 2 * margen), 6, 6);

    QFont letras = font();
    letras.setPixelSize(qBound(9, int(alto * 0.6), 16));
    painter.setFont(letras);
    const QFontMetrics medida(letras);

    int nombres = 0, importes = 0;
    double mayor = 0;
    for (const VentaDeHoy& venta : std::as_const(ventas)) {
        nombres = qMax(nombres, medida.horizontalAdvance(u"%1  %2"_qs.arg(venta.codigo).arg(venta.nombre)));
        importes = qMax(importes, medida.horizontalAdvance(importeTexto(venta.importe)));
        mayor = qMax(mayor, venta.importe);
    }
    nombres = qMin(nombres + 2, width() * 2 / 5);  // it measures whole pixels
    const int barras = width() - 2 * margen - nombres - importes - 2 * hueco;

    double y = margen;
    for (const VentaDeHoy& venta : std::as_const(ventas)) {
        const QRectF fila(margen, y, width() - 2 * margen, alto);
        const double largo = mayor > 0 ? qMax(0.0, barras * venta.importe / mayor) : 0;
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(0x6A, 0xA9, 0xF0));
        painter.drawRoundedRect(
            QRectF(margen + nombres + hueco, y + alto * 0.15, qMax(2.0, largo), alto * 0.7), 2, 2);
        painter.setPen(Qt::white);
        painter.drawText(
            fila, Qt::AlignLeft | Qt::AlignVCenter,
            medida.elidedText(u"%1  %2"_qs.arg(venta.codigo).arg(venta.nombre), Qt::ElideRight, nombres));
        painter.drawText(fila, Qt::AlignRight | Qt::AlignVCenter, importeTexto(venta.importe));
        y += alto;
    }
}

/*
 * Takes a serial line apart into its fields and puts changed fields back. Both ways go through
 * itemsOf, which pads or cuts the text to five items, so that each index is valid.
 */
#include "admin/settings/serie.h"

#include <QStringList>

#include "platform/text/numbers.h"

namespace {

enum Item { speed, parity, dataBits, stopBits, port, itemCount };

QStringList itemsOf(const QString& text) {
    QStringList items = text.split(u',');
    items.resize(itemCount);
    for (QString& item : items) item = item.trimmed();
    return items;
}

// A negative number counts as 0, not known.
int number(const QString& item) { return qMax(0, leadingWhole(item)); }

}  // namespace

ParametrosSerie DescomponerParametrosSerie(const QString& texto) {
    const QStringList items = itemsOf(texto);
    return {number(items[port]), number(items[speed]), items[parity], number(items[dataBits])};
}

QString CambiarParametrosSerie(const QString& texto, const ParametrosSerie& nuevos) {
    QStringList items = itemsOf(texto);
    if (nuevos.Velocidad != 0) items[speed] = QString::number(nuevos.Velocidad);
    if (!nuevos.Paridad.isEmpty()) items[parity] = nuevos.Paridad;
    if (nuevos.Bits != 0) items[dataBits] = QString::number(nuevos.Bits);
    if (nuevos.Puerto != 0) items[port] = QString::number(nuevos.Puerto);
    // Compared after trimming: "19200, E,8,1,2" keeps its blank if no field changes.
    if (items == itemsOf(texto)) return texto;
    items[stopBits] = "1";
    return items.join(u',');
}

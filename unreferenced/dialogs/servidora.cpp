/*
 * Turns a typed address into a padded form for the box and a plain one for use, and stores the
 * plain one.
 */
#include "unreferenced/dialogs/servidora.h"

#include <QRegularExpression>

#include "core/state/parametros.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

std::optional<QString> NormalizarDireccionServidora(QString& texto) {
    static const QRegularExpression form("^[0-9.]*[0-9]$");
    if (!form.match(texto).hasMatch()) return {};

    QStringList padded, plain;
    qint64 highest = 0;
    for (const QString& group : QString(texto + u'.').left(AnchoDireccionServidora).split(u'.').mid(0, 4)) {
        const qint64 value = group.toLongLong();
        highest = qMax(highest, value);
        padded.append(digits(value, 3));
        plain.append(QString::number(value));
    }
    // Cut to the box's width it would be another address, and pass at the next try.
    if (highest <= 999) texto = padded.join(u'.');
    if (plain.size() < 4 || highest > 255) return {};
    return plain.join(u'.');
}

void GuardarDireccionServidora(const QString& direccion) {
    // The file comes first, so an error there leaves the address in use unchanged.
    replaceTextLines(besideProgram("servidoraqn.ini"), {direccion});
    Parametros.IpBalanzaActual = direccion;
}

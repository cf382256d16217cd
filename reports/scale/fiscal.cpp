/*
 * Checks the checksums that tables of the scale keep: a row's values are joined into one text, and
 * its SHA-256 must equal the stored one. Column order, number format, suffix and code page all
 * enter the digest, so changing any of them makes unaltered rows fail.
 */
#include "reports/scale/fiscal.h"

#include <QCryptographicHash>

#include "admin/users/cuentas.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/codepage.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"
#include "scale/link/conexion.h"

namespace {

// Whatever it holds, it stays a name. A point parts database and table.
QString citado(const QString& nombre) {
    // The name's own backquotes are doubled first; in the other order, those added around the
    // point would be doubled too.
    return u'`' + trimBlanks(nombre).replace(u'`', u"``"_qs).replace(u'.', u"`.`"_qs) + u'`';
}

QString textoDe(const QString& campo, const Value& valor) {
    const QString texto = valor.isNumber() ? regionalText(valor.number()) : valor.text();
    if (campo.contains(u"Date")) {
        const auto dia = regional().readDate(texto.section(u' ', 0, 0));
        return dia ? dia->toString(Qt::ISODate) : texto;
    }
    // Only a text with a comma or point gets three decimals: 12.5 becomes 12.500, while 7 stays 7.
    const auto numero = texto.contains(u',') || texto.contains(u'.') ? regionalNumber(texto) : std::nullopt;
    return numero ? withDecimals(*numero, 3) : texto;
}

}  // namespace

QList<TablaFiscal> LeerTablasFiscales() {
    QList<TablaFiscal> tablas;
    if (!hasMarker("fiscal.cfg")) return tablas;
    for (const QString& linea : readTextLines(besideProgram("fiscal.cfg"))) {
        if (isBlank(linea)) continue;
        const QStringList nombres = linea.split(u',');
        tablas.append({nombres.first(), nombres.mid(1)});
    }
    return tablas;
}

bool VerificarTablaFiscal(const TablaFiscal& tabla) {
    const QString nombre = tabla.Tabla.toUpper(), sufijo = SufijoFiscal();
    const QString suma = nombre.contains(u"HTICK") || nombre.contains(u"LTICK") ? "checksu" : "checksum";
    QStringList columnas{suma};
    for (const QString& campo : tabla.Campos) columnas += citado(campo);
    PumpClock reloj;
    // The checksum comes first, so the columns start at 1. `<>''` leaves out nulls as well, and
    // the first mismatch ends the check.
    for (const auto fila : ConexionBalanza.query(
             u"select %1 from %2 where %3<>''"_qs.arg(columnas.join(u','), citado(tabla.Tabla), suma))) {
        Values valores;
        for (int i = 1; i < columnas.size(); ++i) valores += fila[i];
        const QString guardada = trimBlanks(fila[0].text());
        if (!guardada.isEmpty() && guardada != CalcularSHA256(TextoFiscal(tabla.Campos, valores, sufijo)))
            return false;
        reloj.step();
    }
    return true;
}

QString TextoFiscal(const QStringList& campos, const Values& valores, const QString& sufijo) {
    QString texto;
    for (qsizetype i = 0; i < campos.size(); ++i) texto += textoDe(campos[i], valores[i]);
    // The suffix goes in before commas turn to points, so its own commas change too.
    return texto.append(sufijo).replace(u',', u'.');
}

// `toHex` gives lower case, and the comparison with the stored digest heeds case.
QString CalcularSHA256(const QString& texto) {
    return QString::fromLatin1(QCryptographicHash::hash(toAnsi(texto), QCryptographicHash::Sha256).toHex());
}

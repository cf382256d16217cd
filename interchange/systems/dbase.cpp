/*
 * Overwrites fields of one record in a dBASE table held in memory, then puts the whole table back.
 * The header's field descriptions give each place and type, textoPara makes text of that shape,
 * and the bytes are swapped one for one. Every check comes before replaceFile, so a refused value
 * leaves the file as it was.
 */
#include "interchange/systems/dbase.h"

#include <QHash>
#include <QtEndian>

#include "platform/files/textfile.h"
#include "platform/text/codepage.h"
#include "platform/text/numbers.h"

namespace {

constexpr int bloque = 32;  // the header, and each field's description
constexpr char finDeCampos = 0x0D, registroBorrado = '*';

struct CampoDbase {
    char tipo;
    int desde, ancho, decimales;
};

// Nothing when the field can't take the value.
std::optional<QString> textoPara(const CampoDbase& campo, const DatoDbase& dato) {
    // Padding never shortens: a text that is too long keeps its length, and the caller refuses it
    // by its size.
    if (campo.tipo == 'C') return dato.texto.leftJustified(campo.ancho);
    if (campo.tipo == 'D' && dato.momento.date().isValid()) return dato.momento.date().toString(u"yyyyMMdd");
    const auto numero = regionalNumber(dato.texto);
    if (campo.tipo != 'N' || !numero) return {};
    return withDecimals(*numero, campo.decimales, u'.').rightJustified(campo.ancho);
}

}  // namespace

void CambiarPrimerRegistroDbase(const QString& ruta, const QList<DatoDbase>& datos) {
    QByteArray tabla = readFile(ruta);
    if (tabla.size() < bloque) throw FileError(ruta, "no es una tabla dBASE");
    const qint64 registros = qFromLittleEndian<quint32>(tabla.constData() + 4);
    const qint64 cabecera = qFromLittleEndian<quint16>(tabla.constData() + 8);
    const qint64 largo = qFromLittleEndian<quint16>(tabla.constData() + 10);
    const qint64 fin = cabecera + registros * largo;
    if (fin > tabla.size()) throw FileError(ruta, "no es una tabla dBASE completa");

    QHash<QString, CampoDbase> campos;
    // Offsets start at 1, since byte 0 of a record is its deletion mark. Widths 8 and 10 give
    // offsets 1 and 9 and need a record of at least 19 bytes.
    for (int en = bloque, desde = 1; en + bloque <= cabecera && tabla[en] != finDeCampos; en += bloque) {
        const CampoDbase campo{tabla[en + 11], desde, uchar(tabla[en + 16]), uchar(tabla[en + 17])};
        desde += campo.ancho;
        if (desde > largo) throw FileError(ruta, "sus campos no caben en el registro");
        // constData() ends the name at its first zero byte. The keys are upper case, so the
        // caller's names have to be too.
        campos.insert(QString::fromLatin1(tabla.mid(en, 11).constData()).toUpper(), campo);
    }

    // Deleted records are passed over: the first one still in use is changed.
    qint64 registro = cabecera;
    while (registro < fin && tabla[registro] == registroBorrado) registro += largo;
    if (registro == fin) throw FileError(ruta, "no tiene ningún registro");
    for (const DatoDbase& dato : datos) {
        const auto campo = campos.constFind(dato.campo);
        if (campo == campos.cend()) throw FileError(ruta, "falta el campo " + dato.campo);
        const auto texto = textoPara(*campo, dato);
        if (!texto || texto->size() != campo->ancho)
            throw FileError(ruta, u"el campo %1 no admite \"%2\""_qs.arg(dato.campo, dato.texto));
        tabla.replace(registro + campo->desde, campo->ancho, toAnsi(*texto));
    }
    const QDate hoy = QDate::currentDate();
    // The year is stored as an offset from 1900: 124 for 2024.
    tabla[1] = char(hoy.year() - 1900);
    tabla[2] = char(hoy.month());
    tabla[3] = char(hoy.day());
    replaceFile(ruta, tabla);
}

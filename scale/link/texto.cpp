/*
 * Converts texts between the program's Unicode and the form the scale keeps, depending on the
 * language and on Linux mode.
 */
#include "scale/link/texto.h"

#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/text/codepage.h"

namespace {

constexpr int idiomaGriego = 6000;

}  // namespace

QString ConvertirTextoBalanza(const QString& texto) {
    const bool griego = Parametros.IdiomaActual == idiomaGriego;
    const QString salida = griego ? QString::fromLatin1(toGreek(texto)) : texto;
    if (!Marcas.ModoLinux) return salida;
    // Every byte of the text becomes a character, whose own bytes are sent one by one.
    QByteArray bytes;
    // The low byte goes first. Under a language other than Greek, "A" (0x41) gives the bytes 41
    // and 00, and these become 41 00 00 00, so four characters leave for one.
    for (const QChar letra : salida)
        for (const ushort byte : {ushort(letra.unicode() & 0xFF), ushort(letra.unicode() >> 8)}) {
            const QByteArray uno(1, char(byte));
            const char16_t medio = (griego ? fromGreek(uno) : fromAnsi(uno)).front().unicode();
            bytes.append(char(medio & 0xFF)).append(char(medio >> 8));
        }
    return fromAnsi(bytes);
}

QString DecodificarPaginaCodigos(const QString& texto) {
    QByteArray bytes;
    for (const QChar letra : texto) {
        const QByteArray ansi = toAnsi(QStringView(&letra, 1));
        // A character that ANSI lacks turns into "?", and then its low byte is taken; for a real
        // question mark both ways give the same byte.
        bytes.append(ansi == "?" ? char(letra.unicode() & 0xFF) : ansi[0]);
    }
    return fromGreek(bytes);
}

Value AdaptarTextoCapturado(const QString& texto) {
    if (Parametros.IdiomaActual != idiomaGriego) return texto;
    // Only under Greek does an empty name become null; elsewhere it stays an empty text.
    return texto.isEmpty() ? Value() : Value(DecodificarPaginaCodigos(texto));
}

QString NombreDeIva(const QString& tipo, const QString& porcentaje) {
    return u"IVA/VAT %1(%2)"_qs.arg(tipo, porcentaje);
}

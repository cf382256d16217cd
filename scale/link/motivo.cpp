#include "scale/link/motivo.h"

#include "core/texts/textos.h"

namespace {

constexpr int claveRechazada = 1045, sinServidorLocal = 2002, sinServidor = 2003;

}  // namespace

QString MotivoSinRespuesta(const QString& balanza) { return LeerTextoIdioma(1521).arg(balanza); }

QString MotivoOtraBalanza(const QString& balanza) { return LeerTextoIdioma(1526).arg(balanza); }

QString Motivo(const ServerError& error) {
    if (error.number == claveRechazada) return LeerTextoIdioma(1522);
    if (error.number == sinServidor || error.number == sinServidorLocal) return LeerTextoIdioma(1523);
    if (error.linkLost()) return LeerTextoIdioma(1524);
    return LeerTextoIdioma(1525).arg(error.description);
}

#include "scale/link/motivo.h"

#include "core/texts/textos.h"

namespace {

constexpr int claveRechazada = 1045, sinServidorLocal = 2002, sinServidor = 2003;

}  // namespace

QString MotivoSinRespuesta(const QString& balanza) { return LeerTextoIdioma(1521).arg(balanza); }

QString MotivoOtraBalanza(const QString& balanza) { return LeerTextoIdioma(1526).arg(balanza); }

QString Motivo(const std::exception& error) {
    const auto* fallo = dynamic_cast<const ServerError*>(&error);
    if (!fallo) return errorText(error);
    if (fallo->number == claveRechazada) return LeerTextoIdioma(1522);
    if (fallo->number == sinServidor || fallo->number == sinServidorLocal) return LeerTextoIdioma(1523);
    if (fallo->linkLost()) return LeerTextoIdioma(1524);
    return LeerTextoIdioma(1525).arg(fallo->description);
}

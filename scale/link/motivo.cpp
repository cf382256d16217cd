/*
 * Chooses the sentence that tells the user why a scale or a file failed, from the kind of
 * exception and the server's error number.
 */
#include "scale/link/motivo.h"

#include "core/texts/textos.h"

namespace {

// MySQL's numbers for a refused login and for a server that can't be reached, by local socket or
// by network.
constexpr int claveRechazada = 1045, sinServidorLocal = 2002, sinServidor = 2003;

}  // namespace

QString MotivoSinRespuesta(const QString& balanza) {
    return LeerTextoIdioma(Txt::BalanzaNoContesta).arg(balanza);
}

QString MotivoOtraBalanza(const QString& balanza) {
    return LeerTextoIdioma(Txt::BalanzaCambiada).arg(balanza);
}

QString Motivo(const std::exception& error) {
    const auto* fallo = dynamic_cast<const ServerError*>(&error);
    if (!fallo) return errorText(error);
    if (fallo->number == claveRechazada) return LeerTextoIdioma(Txt::BalanzaRechazaClave);
    if (fallo->number == sinServidor || fallo->number == sinServidorLocal)
        return LeerTextoIdioma(Txt::BaseBalanzaNoFunciona);
    if (fallo->linkLost()) return LeerTextoIdioma(Txt::BalanzaDejoDeContestar);
    return LeerTextoIdioma(Txt::BalanzaNoPudo).arg(fallo->description);
}

/*
 * Finds out the software version of a scale and remembers it by address, so that a scale that
 * can't be read still gets its last known one. The same preference holds, in a second place, the
 * version noted with the articles for the scale in use.
 */
#include "scale/link/version.h"

#include <QStringList>

#include "core/settings/preferencias.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "platform/link/ping.h"
#include "scale/link/transferencias.h"

namespace {

// Both stand in the preferences: "address=version" for each scale, with blanks between them.
enum Nota { Leida, Enviada };
constexpr char clave[] = "VERSIONES";

QString leer(Nota nota, const QString& balanza) {
    for (const QString& una : LeerPreferencia(clave, nota).split(u' '))
        if (una.section(u'=', 0, 0) == balanza) return una.section(u'=', 1);
    return {};
}

void anotar(Nota nota, const QString& balanza, const QString& version) {
    if (leer(nota, balanza) == version) return;
    QStringList notas = LeerPreferencia(clave, nota).split(u' ', Qt::SkipEmptyParts);
    // The old entry goes first, so the address stands there only once.
    notas.removeIf([&](const QString& una) { return una.section(u'=', 0, 0) == balanza; });
    GuardarPreferencia(clave, nota, (notas << balanza + u'=' + version).join(u' '));
}

QString enUso() { return plainAddress(Parametros.IpVektaQN); }

QString conocida;  // the scale that Estado.VersionBalanza belongs to

}  // namespace

void AveriguarVersion(const QString& balanza) {
    const QString direccion = plainAddress(balanza);
    // Emptied before the reading, so that a text in it afterwards can only come from this scale.
    const QString anterior = std::exchange(Estado.VersionBalanza, {});
    TransferirBalanza(LeerConfiguracion, balanza);
    if (!Estado.VersionBalanza.isEmpty()) {
        anotar(Leida, direccion, Estado.VersionBalanza);
    } else {
        Estado.VersionBalanza = leer(Leida, direccion);
        // The former value serves only for the same scale or when none was asked before: after A,
        // a silent B without a note stays empty.
        const bool deOtra = !conocida.isEmpty() && conocida != direccion;
        if (Estado.VersionBalanza.isEmpty() && !deOtra) Estado.VersionBalanza = anterior;
    }
    conocida = direccion;
}

QString VersionDeArticulos() { return leer(Enviada, enUso()); }

void AnotarVersionDeArticulos(const QString& version) { anotar(Enviada, enUso(), version); }

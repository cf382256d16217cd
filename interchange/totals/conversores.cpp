#include "interchange/totals/conversores.h"

#include <QFileInfo>
#include <optional>
#include <tuple>

#include "core/log/log.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/process/program.h"
#include "platform/text/regional.h"

namespace {

constexpr const char *dovrak1 = "dovrak1.exe", *dovrak2 = "dovrak2.exe";

QString instalado(const char* conversor) { return findProgram(resolvePath(Rutas.RutaTrabajo, conversor)); }

// Whatever writes, replaces or touches the file changes this.
std::optional<std::tuple<QDateTime, QDateTime, qint64>> estadoZlt100() {
    const QFileInfo fichero(resolvePath(Rutas.RutaTrabajo, "zlt100"));
    if (!fichero.isFile()) return {};
    return std::tuple(fichero.metadataChangeTime(), fichero.lastModified(), fichero.size());
}

}  // namespace

bool HayConversorDovrak() { return !instalado(dovrak1).isEmpty() || !instalado(dovrak2).isEmpty(); }
bool HayConversor() { return HayConversorDovrak() || !instalado(ConversorZlt100).isEmpty(); }

Conversion EjecutarConversores(QDate dia) {
    Conversion conversion;
    const auto antes = estadoZlt100();
    for (const char* conversor : {ConversorZlt100, dovrak2, dovrak1}) {
        ProgramCall llamada{instalado(conversor), {}, Rutas.RutaTrabajo};
        if (llamada.program.isEmpty()) continue;
        if (conversor != ConversorZlt100 && dia.isValid()) llamada.arguments << regional().date(dia);
        if (const ProgramResult fin = runProgram(llamada); fin.end == ProgramResult::Exited) {
            conversion.ejecutados << conversor;
        } else {
            EscribirLog("Error en el conversor " + fin.failure);
            conversion.fallidos << conversor;
        }
    }
    const auto despues = estadoZlt100();
    conversion.hayZlt100 = despues && despues != antes;
    return conversion;
}

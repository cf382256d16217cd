/*
 * Runs the installed converters one after the other in the work folder and tells which ran, which
 * failed and whether a new `zlt100` came out. One that isn't installed is skipped and stands in
 * neither list.
 */
#include "interchange/totals/conversores.h"

#include "core/log/log.h"
#include "core/shop/ficheros.h"
#include "core/state/estado.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/process/program.h"
#include "platform/text/regional.h"

namespace {

constexpr const char *dovrak1 = "dovrak1.exe", *dovrak2 = "dovrak2.exe";

QString instalado(const char* conversor) { return findProgram(FicheroTrabajo(conversor)); }

QString zlt100() { return FicheroTrabajo("zlt100"); }

}  // namespace

bool HayConversorDovrak() { return !instalado(dovrak1).isEmpty() || !instalado(dovrak2).isEmpty(); }
bool HayConversor() { return HayConversorDovrak() || !instalado(ConversorZlt100).isEmpty(); }

Conversion EjecutarConversores(QDate dia) {
    Conversion conversion;
    // Taken before the first program starts, or its result couldn't be told from an earlier file.
    const FileStamp antes(zlt100());
    for (const char* conversor : {ConversorZlt100, dovrak2, dovrak1}) {
        ProgramCall llamada{instalado(conversor), {}, Rutas.RutaTrabajo};
        if (llamada.program.isEmpty()) continue;
        if (conversor != ConversorZlt100 && dia.isValid()) llamada.arguments << regional().date(dia);
        // A failure is logged and the next converter still gets its turn.
        if (const ProgramResult fin = runProgram(llamada); fin.end == ProgramResult::Exited) {
            conversion.ejecutados << conversor;
        } else {
            EscribirLog("Error en el conversor " + fin.failure);
            conversion.fallidos << conversor;
        }
    }
    conversion.hayZlt100 = isPlainFile(zlt100()) && FileStamp(zlt100()) != antes;
    return conversion;
}

#include "importcontrol/formats/dispatch.h"

#include "database/master/carpetas.h"
#include "importcontrol/state/texts.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"

namespace {

// Each counter of `plrm.txt` leaves its part of the file in its folder.
void readMerged(ImportRun& run) {
    QStringList parts;
    for (const auto& [counter, folder] : LeerCarpetasMostrador())
        if (!folder.isEmpty()) parts.append(resolvePath(folder, "plrm.asc"));
    if (std::ranges::any_of(parts, isPlainFile)) run.join(parts, besideProgram("plrm.asc"));
    articleFormat.read(run);
}

const ImportFormat mergedFormat{.read = readMerged};

const ImportFormat& formatOf(const QString& name) {
    const auto is = [&](const char* file) {
        return name.compare(QLatin1String(file), Qt::CaseInsensitive) == 0;
    };
    for (const ImportFormat* format :
         {&tareFormat, &beefFormat, &customerFormat, &bandFormat, &familyFormat, &sellerFormat})
        if (is(format->file)) return *format;
    return is("plrm.asc") && hasMarker("plrm.txt") ? mergedFormat : articleFormat;
}

}  // namespace

void importByName(const ImportRequest& request) {
    ImportRequest trimmed = request;
    EstadoImport.Ajustes.Fichero = trimmed.file = trimBlanks(request.file);
    ImportRun run(trimmed);
    EscribirTraza(articleFormat.helpText() + "...:" + trimmed.file);
    if (hasMarker("olmera.txt")) return run.execute(chainFormat);

    const ImportFormat& format = formatOf(run.name());
    if (run.settings.ActivarLog)
        EscribirTraza(spanishOr("Importando Fichero : ", "Importing file : ") +
                      (format.file ? format.inTrace : trimmed.file));
    run.execute(format);
}

void importFormat(const ImportFormat& format) { ImportRun({format.file}).execute(format); }

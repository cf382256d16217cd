/*
 * Carries one import from its request to its result. execute() calls work(), which marks the
 * control as running and calls read(); read() hands the run to the format's own function, and that
 * calls back for the shop, the lines and the storing of each line. An early end travels as a
 * thrown RunEnd, which read() catches before it settles the last group. What may count only once
 * its lines are stored gathers in `unsafe` and reaches EstadoImport or the result log through
 * committed().
 */
#include "importcontrol/runs/run.h"

#include <QScopeGuard>

#include "core/shop/basedatos.h"
#include "core/shop/escritor.h"
#include "core/state/estado.h"
#include "importcontrol/layout/layout.h"
#include "importcontrol/layout/values.h"
#include "importcontrol/state/texts.h"
#include "platform/files/barename.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/lines.h"
#include "platform/text/records.h"

namespace {

// Goes into the reason of a run that a FileError ends, where a database error would give its own
// number.
constexpr int fileErrorNumber = 75;

}  // namespace

// The user sees only the general words for a wrong format; the exact reason travels beside them.
RunEnd badFile(ExitoImport status, const QString& reason) {
    return {status, reason, {TextoImport(TxtImport::ErrorFormato), Icon::Critical}};
}

QString ImportFormat::helpText() const { return spanishOr(help, TextoImport(TxtImport::Espere)); }

// `settings` is declared before `dataPath`, so it is already filled when PathFile is needed here.
// The order of these members must stay.
ImportRun::ImportRun(const ImportRequest& request)
    : background(request.background),
      stopAsked(request.order.Detener),
      commonName(request.order.NombreComun.isEmpty() ? request.file : request.order.NombreComun),
      dataPath(resolvePath(settings.PathFile, request.file)) {
    // Replaces the whole result, so the counts start at 0 and Exito at ImportEnCurso. Clearing
    // Cancelar keeps an earlier cancel from ending this run at its first line.
    EstadoImport.Resultado = {.Leido = request.file};
    EstadoImport.Progreso = {};
    EstadoImport.Cancelar = false;
    if (!request.order.CopiaDe.isEmpty()) remember(request.order.CopiaDe);
}

// The run is over before its message comes up, which may stay all night.
void ImportRun::execute(const ImportFormat& format) {
    const Message message = work(format);
    if (settings.MuestraMensajes && !message.text.isEmpty()) showMessage(message);
}

Message ImportRun::work(const ImportFormat& format) {
    const SistemaOcupado busy;
    EstadoImport.EnCurso = true;
    // Runs on each way out, also when an exception leaves that read() doesn't catch, so EnCurso
    // can't stay true.
    const auto over = qScopeGuard([] {
        EstadoImport.EnCurso = false;
        VentanasImport.MostrarProgreso();
    });
    EstadoImport.Progreso.Ayuda = format.helpText();
    VentanasImport.MostrarProgreso();
    trace.write();
    HacerEventos();

    const RunEnd end = read(format);
    ResultadoImport& result = EstadoImport.Resultado;
    // Other ends, such as a cancel or a missing file, leave their reason in Motivo only.
    if (end.status == ImportDatosErroneos || end.status == ImportFallida) EscribirTraza(end.reason);
    trace.write();
    // False only if three things meet: the name is a bare one, nothing lies at dataPath, and the
    // status is ImportSinFichero or ImportSinFormato. A name with a folder ends with
    // ImportSinFichero too, yet gives true here.
    result.HabiaFichero = !isBareName(result.Leido) || isPlainFile(dataPath) ||
                          (end.status != ImportSinFichero && end.status != ImportSinFormato);
    result.Linea = int(lineNumber);
    result.Motivo = end.reason;
    result.Exito = end.status;
    return end.message;
}

// Works in two guarded steps, the format's reading and the settling of the last group. The second
// is done however the first ended, and then one of the two ends is chosen.
RunEnd ImportRun::read(const ImportFormat& format) {
    // The lines before a failure stay, unless the shop can't take them any more.
    const auto guarded = [&](const auto& work) -> std::optional<RunEnd> {
        try {
            work();
            return {};
        } catch (const RunEnd& end) {
            return end;
        } catch (const DatabaseError& error) {
            return failure(format, error.number, error.description);
        } catch (const FileError& error) {
            return failure(format, fileErrorNumber, QString::fromUtf8(error.what()));
        } catch (const Failure& error) {
            return failure(format, DatabaseError::NotANumber, QString::fromUtf8(error.what()));
        }
    };
    const auto stopped = guarded([&] {
        const QString& file = EstadoImport.Resultado.Leido;
        if (!isBareName(file) || !isBareName(commonName))
            throw RunEnd{ImportSinFichero, u"\"%1\" no es un nombre de fichero sin carpeta"_qs.arg(file)};
        format.read(*this);
        // forEachLine() only notes a cut file and returns, so the format can finish its work on
        // the whole lines before the run ends here.
        if (cut) throw *cut;
    });
    const auto lost = guarded([&] {
        settle();
        // Empty when the run ended before openShop().
        if (repeatedBefore)
            for (const QString& repeated : repeatedBefore->nuevos(shop)) objectTo(repeated);
        if (stopped && stopped->status == ImportDatosErroneos && !resultLog.isEmpty())
            appendTextLine(resultLog, "datos incorrectos en fichero de configuración...");
    });
    // A failure while settling outweighs a cancel or a cut file, since the last lines may not be
    // stored. Only an earlier ImportFallida keeps its own reason.
    if (lost && !(stopped && stopped->status == ImportFallida)) return *lost;
    return stopped.value_or(RunEnd{ImportHecha});
}

// The number and the description go into the reason only. The message names just the file: in the
// format's spelling if it has a fixed name, else by the common name.
RunEnd ImportRun::failure(const ImportFormat& format, int number, const QString& description) const {
    const QString file = format.file ? format.inMessage : commonName;
    return {ImportFallida,
            "Error:" + QString::number(number) + " --> " + where() + ": " + description,
            {spanishOr("Fallo en la lectura del archivo " + file, "ERROR : " + file.toUpper())}};
}

// The line number is 0 until forEachLine() takes the first line; until then the file's name stands
// alone.
QString ImportRun::where() const {
    return lineNumber ? u"%1, línea %2"_qs.arg(fileName(dataPath)).arg(lineNumber) : fileName(dataPath);
}

// Changes the common name too, so a layout or rule that is chosen by name() must be chosen after
// this call.
void ImportRun::readInstead(const QString& path) {
    dataPath = path;
    EstadoImport.Resultado.Leido = commonName = fileName(path);
}

void ImportRun::openShop() {
    shop = AbrirEsperando(settings.PathBase,
                          [](const DatabaseError& error) { return error.number == DatabaseError::InUse; });
    // Built as soon as the shop is open. read() asks the same object at the end, and each entry it
    // then returns counts as refused.
    repeatedBefore.emplace(shop);
}

void ImportRun::needFile() const {
    if (!isPlainFile(dataPath)) throw RunEnd{ImportSinFichero, "No existe:" + dataPath};
}

FileLines ImportRun::readFile(const QString& path, ExitoImport ifBinary) {
    const QString text = readText(path);
    // One NUL character anywhere is enough to take the file for a binary one.
    if (text.contains(QChar(0))) throw badFile(ifBinary, fileName(path) + ": no es un fichero de texto");
    return {splitLines(text), lastLineIsEnded(text)};
}

FileLines ImportRun::readLines(ExitoImport ifBinary) {
    if (watched.empty()) watch(dataPath);
    // The stamp is taken before the text. A write that falls between the two then shows as a
    // difference later, instead of passing for what was read.
    EstadoImport.Resultado.AlLeer = FileStamp(dataPath);
    return readFile(dataPath, ifBinary);
}

// Keeps the files apart in `parts` as well, each with its own `ended`. In the joined text a cut
// last line would look whole as soon as the next file follows it.
void ImportRun::join(const QStringList& files, const QString& target) {
    QStringList all;
    for (const QString& file : files) {
        watch(file);  // also one that isn't there: its writer may just be replacing it
        if (!isPlainFile(file)) continue;
        parts.push_back(readFile(file, ImportDatosErroneos));
        all += parts.back().lines;
    }
    replaceTextLines(target, all);
    // By this stamp readParts() knows whether the file it is to read is still the one made here.
    EstadoImport.Resultado.AlLeer = FileStamp(target);
}

std::vector<FileLines> ImportRun::readParts(ExitoImport ifBinary) {
    // A converter may have made another file of it.
    if (!parts.empty() && EstadoImport.Resultado.AlLeer == FileStamp(dataPath)) return parts;
    return {readLines(ifBinary)};
}

// Only a FileError is turned into an end with a warning. A cancel during the wait leaves as the
// RunEnd of stopIfCancelled(). The stamp is taken after the wait, not before it.
void ImportRun::watch(const QString& path) {
    try {
        EsperarEscritor(path, [this] { stopIfCancelled(); });
    } catch (const FileError& error) {
        const QString reason = QString::fromUtf8(error.what());
        throw RunEnd{ImportFallida, reason, {reason, Icon::Warning}};
    }
    remember(path);
}

void ImportRun::remember(const QString& path) {
    static WatchedFiles known;  // the next run needn't wait for the same file again
    const WatchedFile now{FileStamp(path)};
    // An unchanged file keeps the deadline it got when it was first seen: after 5 seconds nothing
    // is left of its 2000 ms. A new stamp replaces the entry and starts the 2000 ms again.
    WatchedFile& file = known.try_emplace(path, now).first->second;
    if (file.asRead != now.asRead) file = now;
    watched.insert_or_assign(path, file);
}

bool ImportRun::filesStoodStill() {
    settle();  // in a transaction no events would come in
    // The deadlines run side by side, so the waits don't add up: with 800 and 1500 ms left, the
    // second wait has only 700 ms to go. With nothing watched the answer is true at once.
    for (const auto& [path, file] : watched)
        pumpFor(int(file.watchEnd.remainingTime()), [&] { return cancelled(); });
    stopIfCancelled();
    return std::ranges::all_of(watched,
                               [](const auto& file) { return isUntouched(file.first, file.second.asRead); });
}

bool ImportRun::cancelled() const { return EstadoImport.Cancelar || stopAsked(); }

void ImportRun::stopIfCancelled() const {
    if (cancelled()) throw RunEnd{ImportDetenida, where() + ": importación interrumpida"};
}

void ImportRun::forEachLine(const FileLines& file, qsizetype wholeLength, const QString& label,
                            const std::function<void(const QString&)>& each) {
    ProgresoImport& progress = EstadoImport.Progreso;
    qsizetype left = file.lines.size();
    for (const QString& line : file.lines) {
        groups.respirar();
        stopIfCancelled();
        // Runs on from one part to the next: after a part of 10 lines, the third line of the
        // following one is 13. The percentage starts afresh with each part.
        ++lineNumber;
        // With a wholeLength of 80, a last line of 79 characters without its end is left out,
        // while one of 80 is taken. A wholeLength of 0 leaves out none.
        if (--left == 0 && !file.ended && line.size() < wholeLength) {
            EstadoImport.Resultado.Cortado = true;
            // An earlier part may have been cut as well; its reason stays in front.
            const QString before = cut ? cut->reason + "; " : QString();
            cut = badFile(ImportDatosErroneos, before + where() + ": el fichero está cortado: " + line);
            return;
        }
        if (!label.isEmpty()) {
            progress.Texto = label + " : " + QString::number(lineNumber);
            // `left` is already lowered for this line: of 4 lines the first gives 100 - 300 / 4 =
            // 25, the last 100.
            progress.Avance = int(100 - 100 * left / file.lines.size());
        }
        each(line);
    }
}

// Keeps two kinds of trouble apart. A fault in the values comes back as text and the run can go
// on; a DatabaseError is traced and thrown on, which ends the run.
std::optional<QString> ImportRun::tryStore(const std::function<void()>& work) {
    try {
        const Lotes::Respuesta answer = groups.cada([&] {
            work();
            return true;
        });
        return answer.guardada ? std::nullopt : std::optional(answer.motivo);
    } catch (const DatabaseError&) {
        EscribirTraza("Critical error while updating recordset");
        throw;
    }
}

void ImportRun::store(const std::function<void()>& work) {
    if (const auto fault = tryStore(work)) refuse(*fault);
}

void ImportRun::openResultLog() {
    // Only what stands before the first dot is kept: `datos.v2.txt` gives `datos.log`.
    const QString log = EstadoImport.Resultado.Leido.section(u'.', 0, 0) + ".log";
    EscribirTraza("Fichero resultado:" + log);
    resultLog = besideProgram(log);
    replaceFile(resultLog, {});
}

void ImportRun::list(const QString& line) {
    if (!background) unsafe.listed.append(line);
}

// Counts at once, whatever becomes of the open group, whereas countRefused() waits for
// committed().
void ImportRun::refuse(const QString& why) const {
    EscribirTraza(where() + ": " + why);
    ++EstadoImport.Resultado.Rechazadas;
}

void ImportRun::objectTo(const QString& what) const {
    EscribirTraza(fileName(dataPath) + ": " + what);
    ++EstadoImport.Resultado.Rechazadas;
}

void ImportRun::committed() {
    // Emptied first, so an error further down can't make the same lines count again with the next
    // group.
    const auto safe = std::exchange(unsafe, {});
    trace.write();
    EstadoImport.Resultado.Rechazadas += safe.refused;
    EstadoImport.Progreso.Lista += safe.listed;
    VentanasImport.MostrarProgreso();
    if (!resultLog.isEmpty() && !safe.results.isEmpty())
        appendTextLine(resultLog, safe.results.join(u"\r\n"));
}

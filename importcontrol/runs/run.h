#pragma once
#include <QDeadlineTimer>
#include <map>

#include "core/shop/lotes.h"
#include "database/master/repetidos.h"
#include "importcontrol/runs/markers.h"
#include "importcontrol/state/state.h"
#include "importcontrol/state/trace.h"
#include "platform/doors/doors.h"
#include "platform/files/filestamp.h"

// The frame of every import: it opens the shop, stores the lines in groups, shows the progress, stops when it
// is cancelled, and turns whatever happens into a status, a line of the trace and a message.

class ImportRun;

struct ImportFormat {
    const char* file;     // null: any name that has a layout
    const char* inTrace;  // the spellings of its name
    const char* inMessage;
    void (*read)(ImportRun&);
    const char* help = "Importando el Fichero. Puede tardar varios minutos. Por favor, espere";

    QString helpText() const;
};

struct ImportRequest {
    QString file;
    OrdenImport order = {};
    bool background = false;
};

// Ends a run with a status of its own. Any other error ends it with ImportFallida.
struct RunEnd {
    ExitoImport status;
    QString reason = {};
    Message message = {};
};
RunEnd badFile(ExitoImport status, const QString& reason);  // with the message of a wrong format

// What stands in a file. Several may be imported as one.
struct FileLines {
    QStringList lines;
    bool ended = true;  // false: a full disk or a broken transfer may have cut off the last line
};

class ImportRun {
  public:
    explicit ImportRun(const ImportRequest& request);
    void execute(const ImportFormat& format);  // leaves its result in EstadoImport

    const AjustesImport settings = EstadoImport.Ajustes;
    const ImportMarkers markers{settings.PathKRW};
    const bool background;
    Database shop;

    const QString& name() const { return commonName; }  // chooses the layout and the rules
    const QString& path() const { return dataPath; }
    void readInstead(const QString& path);

    void openShop();
    void needFile() const;  // else ImportSinFichero
    FileLines readLines(ExitoImport ifBinary = ImportFallida);
    // `target` becomes those of these files that there are, one behind the other. readParts() still tells
    // them apart.
    void join(const QStringList& files, const QString& target);
    std::vector<FileLines> readParts(ExitoImport ifBinary);
    // For a file of the shop's system of which a copy is imported; waits for its writer. Without a call the
    // first file that readLines() reads is watched.
    void watch(const QString& path);
    // Whether nobody has written into the watched files since, and for two seconds at least. Waits for their
    // end.
    bool filesStoodStill();
    bool cancelled() const;
    void stopIfCancelled() const;  // by a RunEnd

    // A last line without its end that is shorter than `wholeLength`, too, is left out, and the run will end
    // with ImportDatosErroneos. `label` stands before the line's number in the dialog; without one no
    // progress is shown.
    void forEachLine(const FileLines& file, qsizetype wholeLength, const QString& label,
                     const std::function<void(const QString&)>& each);
    // All of the work or nothing. Tells what was wrong where a value doesn't fit its column.
    std::optional<QString> tryStore(const std::function<void()>& work);
    void store(const std::function<void()>& work);  // refuses such a line
    void settle() { groups.terminar(); }            // before another program looks at the shop
    QString where() const;                          // file and line
    void refuse(const QString& why) const;          // a line that is left out: traced and counted
    void objectTo(const QString& what) const;       // the same for something about the whole file

    // These count when their lines are safe in the shop.
    void openResultLog();
    void logResult(const QString& line) { unsafe.results.append(line); }
    void list(const QString& line);
    void countRefused() { ++unsafe.refused; }

  private:
    Message work(const ImportFormat& format);
    RunEnd read(const ImportFormat& format);
    RunEnd failure(const ImportFormat& format, int number, const QString& description) const;
    void committed();
    void remember(const QString& path);
    static FileLines readFile(const QString& path, ExitoImport ifBinary);

    struct WatchedFile {
        FileStamp asRead;
        QDeadlineTimer watchEnd{2000};
    };
    using WatchedFiles = std::map<QString, WatchedFile>;  // by path

    const Hook<bool()> stopAsked;
    QString commonName, dataPath, resultLog;
    qsizetype lineNumber = 0;
    std::optional<RunEnd> cut;
    std::optional<Repetidos> repeatedBefore;
    std::vector<FileLines> parts;  // of the file that join() has made
    WatchedFiles watched;
    struct {
        QStringList results, listed;
        int refused = 0;
    } unsafe;
    GatheredTrace trace;
    Lotes groups{shop, [this] { committed(); }};
};

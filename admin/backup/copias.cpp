/*
 * Makes copies of the shop database, lists them, deletes old ones and puts one back. The file name
 * is the only record of a copy's day and number: firstFreeName writes them, copiesIn sorts by them
 * and dayOf reads the day. Borrar_Copias goes by the list of CopiasDisponibles and counts on its
 * order. A restore is prepared in a temporary file, and the shop database is replaced only after
 * that.
 */
#include "admin/backup/copias.h"

#include <QDir>

#include "core/log/log.h"
#include "core/shop/pendientes.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "database/upgrade/formato.h"
#include "platform/data/filecare.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"
#include "scale/link/monitor.h"
#include "scale/send/enviar.h"

namespace {

constexpr int highestNumber = 9999;

QString backupFolder() { return trimBlanks(Parametros.RutaBackup); }

// From the digits behind "dbase_".
QDate dayOf(const QString& name) { return QDate::fromString("20" + name.mid(6, 6), "yyyyMMdd"); }

// Day and number have a fixed width, so names in reverse order run from newest to oldest:
// dbase_240201_0001 comes before dbase_240131_0002.
QDir copiesIn(const QString& folder) {
    QDir copies(resolvePath(folder), "dbase_??????_????.mdb", QDir::Name | QDir::Reversed, QDir::Files);
    return copies;
}

// Tries 0001, 0002 and so on until a name is free, so a second copy on one day gets 0002. Empty
// when the day's numbers are used up, which makeCopy gives back as SinNumero.
QString firstFreeName(const QString& folder) {
    const QString day = QDate::currentDate().toString("yyMMdd");
    for (int number = 1; number <= highestNumber; ++number) {
        const QString path = folder + u"/dbase_%1_%2.mdb"_qs.arg(day, digits(number, 4));
        if (!QFileInfo::exists(resolvePath(path))) return path;
    }
    return {};
}

ResultadoCopia makeCopy(QString& file) {
    const QString folder = backupFolder();
    if (folder.isEmpty()) return SinCarpeta;
    if (!isFolder(folder)) {
        EscribirLog("Realizar_Backup: no existe la carpeta " + folder);
        return CopiaFallida;
    }
    file = firstFreeName(folder);
    if (file.isEmpty()) return SinNumero;
    const WaitNotice notice(LeerTextoIdioma(Txt::CopiasSeguridad), fileName(file));
    try {
        copyDatabase(Rutas.RutaBaseDatos, file);
        // A copy that can't be used must not stay in the list, so it is deleted at once. The throw
        // lands in the handler below, which logs it like a copy that failed.
        const QString fault = databaseFault(file);
        if (fault.isEmpty()) return CopiaHecha;
        deleteDatabase(file);
        throw DatabaseError(DatabaseError::Damaged, fault);
    } catch (const DatabaseError& error) {
        EscribirLog("Realizar_Backup: " + error.description);
        return CopiaFallida;
    }
}

void tell(ResultadoCopia result, const QString& file, bool withMessage) {
    // Indexed by ResultadoCopia, 0 to 3: a new value needs its text at the same place.
    constexpr TextId texts[] = {Txt::OperacionRealizada, Txt::FaltaCarpetaCopias,
                                Txt::CarpetaCopiasNoUtilizable, Txt::CarpetaCopiasNoUtilizable};
    const QString text = LeerTextoIdioma(texts[result]);
    if (withMessage) {
        const EsperaAlUsuario waiting;
        showMessage(text, result == CopiaHecha ? Icon::Information : Icon::Critical);
    } else {
        MostrarDato(LeerTextoIdioma(Txt::CopiasSeguridad) + " : " +
                    (result == CopiaHecha ? fileName(file) : text));
    }
}

// A database and the side file that its locks need, gone at the end.
struct TemporaryCopy {
    const QString path;
    ~TemporaryCopy() {
        // Runs after an exception too. For a file that isn't there QFile::remove just returns
        // false.
        for (const QString& file : {path, QString(path + ".ldb")}) QFile::remove(resolvePath(file));
    }
};

}  // namespace

ResultadoCopia Realizar_Backup(bool MostrarMsg) {
    const SistemaOcupado busy;
    QString file;
    const ResultadoCopia result = makeCopy(file);
    // After a failure the pending entry stays.
    if (result == CopiaHecha) QuitarPendiente(LeerTextoIdioma(Txt::CopiasSeguridad));
    tell(result, file, MostrarMsg);
    return result;
}

void Borrar_Copias(int dias) {
    const QString folder = backupFolder();
    if (folder.isEmpty() || !QDir(resolvePath(folder)).isReadable()) {
        if (!Parametros.LogSistema) return;
        EscribirLog(Parametros.IdiomaActual == 0
                        ? "Error de Acceso a Ruta de Backup. No se pueden borrar copias antiguas"
                        : "Error Accessing Backup Path. Can't erase old Backups");
        return;
    }
    // With 30 days on 31 March the limit is 1 March: a copy of that day stays, one of the day
    // before goes.
    const QDate oldest = QDate::currentDate().addDays(-dias);
    // The newest stays: after a long pause, or with a wrong clock, all of them are old.
    for (const auto& [file, day] : CopiasDisponibles().mid(1)) {
        if (day >= oldest) continue;
        const QFileInfo copy(file);
        // Caught for each copy, so that one that can't be deleted doesn't keep the others.
        try {
            deleteDatabase(file);
            EscribirLog("Borrar_Copias: borrada " + file);
            QFile::remove(copy.path() + '/' + copy.completeBaseName() + ".ldb");
        } catch (const DatabaseError& error) {
            EscribirLog("Borrar_Copias: " + error.description);
        }
    }
}

QList<CopiaSeguridad> CopiasDisponibles() {
    QList<CopiaSeguridad> copies;
    if (backupFolder().isEmpty()) return copies;
    for (const QFileInfo& copy : copiesIn(backupFolder()).entryInfoList()) {
        // The filter's question marks take any character. A name with no real day, such as
        // dbase_240230_0001.mdb, is left out here, and so Borrar_Copias doesn't delete it either.
        const QDate day = dayOf(copy.fileName());
        if (day.isValid()) copies.append({copy.filePath(), day});
    }
    return copies;
}

void RestaurarCopia(const QString& fichero) {
    const SistemaOcupado busy;
    const WaitNotice notice(LeerTextoIdioma(Txt::Restaurando), fileName(fichero));
    if (const QString fault = databaseFault(fichero); !fault.isEmpty())
        throw DatabaseError(DatabaseError::Damaged, fault);
    // Brought to the present layout beside the shop's, so that only a database that works takes its place.
    const TemporaryCopy made{Rutas.RutaBaseDatos + ".restaurar"};
    copyDatabase(fichero, made.path);
    ActualizarFormato(made.path);
    OlvidarEnviado(made.path);
    // Up to here an exception leaves the shop database as it was, and the destructor of made
    // clears up. The steps above changed the temporary file, not fichero.
    replaceDatabase(made.path, Rutas.RutaBaseDatos, Former::Stays);
    Areas.RefrescarGrafico();
}

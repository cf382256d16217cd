/*
 * Deletes the rows of a span of days from a fixed list of tables, in one transaction.
 * PurgarTotales sets the order: the copy, then the totals file, then deleteRows, so that an
 * exception from the first two comes before the first deletion. Each table brings its own
 * condition, and bounds() gives the same two dates to all of them. BorrarTotales runs the same
 * purge and logs its errors.
 */
#include "admin/purge/purga.h"

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "core/state/areas.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/state/parametros.h"
#include "database/archive/tablas.h"
#include "interchange/totals/totales.h"
#include "platform/data/filecare.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

namespace {

struct DatedTable {
    const char* name;
    const char* period;  // ?1 first day, ?2 the day after the last
};

// By the same columns the archiver finds what it keeps: a row that it can't see isn't deleted either.
constexpr const char* byDate = "fecha>=?1 and fecha<?2";
constexpr const char* byTicketDate = "d_fecha>=?1 and d_fecha<?2";
constexpr const char* byWrittenDate = "cdate(fecha)>=?1 and cdate(fecha)<?2";
// Refused articles have no date. An import takes them off the list, but for those without a code.
constexpr const char* byCode = "codigo=0 or date('now','localtime')<?2";

// With byCode, ?2 is the day after the last: a purge up to yesterday takes only the articles
// without a code, one up to today takes the others too.
constexpr DatedTable tables[] = {
    {"gtsecs", byDate},        {"gtarti", byDate}, {"gtvend", byDate},          {"cabecera", byTicketDate},
    {"tickets", byTicketDate}, {"log", byDate},    {"rechazos", byCode},        {"gtInfVen", byDate},
    {"descuentos", byDate},    {"gthora", byDate}, {"gtvacuno", byWrittenDate},
};

// The end is open, so that rows with a time on the last day count too: up to 31 January means
// before 1 February.
Values bounds(QDate first, QDate last) { return {first, last.addDays(1)}; }

constexpr const char* noticeText = "Eliminando totales antiguos...";

// Shop 7 on 31 January 2024 at 18:05:09 gives 007310124180509dbase.mdb.
void keepCopy() {
    const QString folder = besideProgram("borrados");
    makeFolder(folder);
    const QString moment = QDateTime::currentDateTime().toString("ddMMyyhhmmss");
    copyDatabase(Rutas.RutaBaseDatos, folder + '/' + digits(Estado.NumeroTienda, 3) + moment + "dbase.mdb");
}

bool isArchived(const DatedTable& table) {
    return std::ranges::any_of(TablasHist(true), [&](const TablaHist& moved) {
        return moved.nombre.compare(QLatin1StringView(table.name), Qt::CaseInsensitive) == 0;
    });
}

void deleteRows(const PeticionPurga& peticion) {
    QStringList deleted;
    storeTogether(AbrirBaseDatos(), [&](const Database& base) {
        for (const DatedTable& table : tables) {
            // Compares pointers, not text: the entry in the list must use byWrittenDate itself,
            // not a literal with the same words.
            if (table.period == byWrittenDate && !Parametros.UsarFichasVacuno) continue;
            if (peticion.sinArchivadas && isArchived(table)) continue;
            WaitNotice::tell(noticeText, table.name);
            const int rows = base.execute(u"delete from %1 where %2"_qs.arg(table.name, table.period),
                                          bounds(peticion.desde, peticion.hasta));
            if (rows > 0) deleted += u"%1 %2"_qs.arg(table.name).arg(rows);
        }
    });
    // Logged after the transaction, so that the log doesn't name rows that a failure has brought
    // back.
    if (deleted.isEmpty()) return;
    EscribirLog(u"Totales borrados del %1 al %2. Filas: %3"_qs.arg(
        peticion.desde.toString(u"dd/MM/yyyy"), peticion.hasta.toString(u"dd/MM/yyyy"), deleted.join(", ")));
}

}  // namespace

// Counts by the condition that deleteRows uses for cabecera, so both see the same tickets.
int TiquetsEntre(QDate desde, QDate hasta) {
    return int(Tienda()
                   .value(u"select count(*) from cabecera where "_qs + byTicketDate, bounds(desde, hasta))
                   .whole());
}

QStringList PurgarTotales(const PeticionPurga& peticion) {
    const SistemaOcupado busy;
    std::optional<WaitNotice> notice;
    if (Estado.LineaComandos.isEmpty()) notice.emplace(noticeText);
    if (peticion.copiar) keepCopy();
    const QStringList failed = peticion.acumulado ? EscribirTotalesDat(true, {}, {}).fallidos : QStringList();
    deleteRows(peticion);
    Areas.RefrescarGrafico();
    return failed;
}

void BorrarTotales(const PeticionPurga& peticion) {
    try {
        PurgarTotales(peticion);
    } catch (const FatalError&) {
        // The first handler that fits is taken, so this one has to stand before the general one.
        throw;
    } catch (const std::exception& error) {
        EscribirLog(QString("BorrarTotales: ") + error.what());
    }
}

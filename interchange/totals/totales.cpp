/*
 * Writes one day's records to `totales.dat` and to a dated copy, then lets the converters run on
 * them. EscribirTotalesDat settles from the day, the purge flag and the selection what is to be
 * written. One Lector then reads the rows of the run over a single database connection and
 * remembers which tickets went out. Their marks are set only after the files have been committed,
 * so a run that throws before that leaves its tickets to be found again. DiasSinTotales searches
 * by the same mark for days that still have unwritten tickets.
 */
#include "interchange/totals/totales.h"

#include <QFile>
#include <QScopeGuard>

#include "core/convert/conversiones.h"
#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/ficheros.h"
#include "core/shop/pendientes.h"
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "core/texts/textos.h"
#include "interchange/marks/exportedrows.h"
#include "interchange/templates/seleccion.h"
#include "interchange/totals/conversores.h"
#include "interchange/totals/registros.h"
#include "platform/data/scan.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"

namespace {

// Sales; other types of ticket go into no totals file and never get its mark.
const QString deVenta = " and typtic in ('1','5')";
// The outer parentheses keep the `or` together when other conditions are joined to it with `and`.
const QString sinMarca = "(reserv2<'*' or reserv2>'*')";  // unlike "<>", found by the index

// An empty selection also means all tickets of the day. It differs from "*" only in
// escribirFicheros, which then looks for earlier ones too.
bool soloNuevos(const QString& seleccion) { return !seleccion.isEmpty() && seleccion != u"*"; }

QString delDia(QDate dia, const char* final) { return FicheroTrabajo(dia.toString(u"yyMMdd") + final); }

// The rows of one run, as lines.
class Lector {
  public:
    using Destino = std::function<void(const QString& linea)>;

    Lector(bool purga, QDate dia) : purga(purga), dia(dia) {}

    void totales(const QString& tabla, const Registro& registro, const Destino& destino) {
        // The condition "1" holds for every row, so a purge gets the totals of all days.
        if (purga) return leer(tabla, registro, "1", {}, destino);
        // The range is half open: a row with a time late on `dia` is in, one of the next midnight
        // is out.
        leer(tabla, registro, "fecha>=? and fecha<?", {dia, dia.addDays(1)}, destino);
    }

    void tiquetsDelDia(const Catalogo& de, const Registro& registro, bool soloNuevos,
                       const Destino& destino) {
        Values valores;
        QString condicion = Seleccion::deDias(dia, dia).condicion(de, valores);
        // In a purge neither the type of ticket nor the mark counts, and `leer` notes no row for
        // marking.
        if (!purga) condicion += deVenta + (soloNuevos ? " and reserv2<>'*'" : "");
        leer(de.tabla, registro, condicion, valores, destino, !purga);
    }

    void tiquetsAtrasados(const Catalogo& de, const Registro& registro, const Destino& destino) {
        // Strictly before `dia`: the tickets of the day itself come from tiquetsDelDia and would
        // otherwise be written twice.
        leer(de.tabla, registro, sinMarca + deVenta + " and " + DiaDeFila(de) + "<?", {dia}, destino, true);
    }

    void marcar() { escritas.mark(tienda); }

    const bool purga;
    const QDate dia;

  private:
    void leer(const QString& tabla, Registro registro, const QString& condicion, const Values& valores,
              const Destino& destino, bool conMarca = false) {
        const ExportMark marca{tabla, "reserv2", "*"};
        const int rowId = registro.columna("rowid");
        // By way of the row ids: the condition can use an index, and no whole rows have to be sorted.
        const QString sql =
            u"select %1 from %2 where rowid in (select rowid from %2 where %3) order by rowid"_qs.arg(
                registro.columnas(), tabla, condicion);
        for (const Values& fila : Scan(tienda, sql, valores)) {
            destino(registro.linea(fila));
            // Noted only after the destination has taken the line; the mark itself waits for
            // `marcar`.
            if (conMarca) escritas.add(marca, fila[rowId].whole());
            reloj.step();
        }
    }

    const Database tienda = AbrirBaseDatos();
    ExportedRows escritas;
    PumpClock reloj;
};

// Each line goes to the day's copy and, except in a purge, to `totales.dat` as well. Both commits
// wait until every table has been read.
void escribirDia(Lector& lector, bool soloNuevos, bool conCopia) {
    const QString deEseDia = delDia(lector.dia, "BK.dat");
    FileWriter copia(deEseDia);
    bool vacia = true;
    std::optional<FileWriter> totales;
    if (!lector.purga) totales.emplace(FicheroTrabajo("totales.dat"));
    const auto escribir = [&](const QString& linea) {
        copia.writeLine(linea);
        vacia = false;
        if (totales) totales->writeLine(linea);
    };
    lector.totales("log", RegistroLOG(), escribir);
    lector.tiquetsDelDia(CatalogoCabeceras(), RegistroCTQ(), soloNuevos, escribir);
    lector.tiquetsDelDia(CatalogoLineas(), RegistroLTQ(), soloNuevos, escribir);
    lector.totales("gtsecs", RegistroSEC(), escribir);
    lector.totales("gtarti", RegistroART(), escribir);
    lector.totales("gtvend", RegistroVND(), escribir);
    // A run without a single line must not replace a copy that exists, so `copia` is then left
    // uncommitted. `totales.dat` is committed even when it is empty.
    if (vacia && isPlainFile(deEseDia)) {
        EscribirLog(u"No hay nada que escribir del %1: se conserva %2"_qs.arg(
            lector.dia.toString(u"dd/MM/yyyy"), deEseDia));
    } else if (conCopia) {
        copia.commit();
    }
    if (totales) totales->commit();
}

// False: there are none.
bool escribirAtrasados(Lector& lector, const QString& ruta) {
    // Made with the first line, so without earlier tickets there is no file, and has_value() gives
    // the answer.
    std::optional<FileWriter> fichero;
    const auto escribir = [&](const QString& linea) {
        if (!fichero) fichero.emplace(ruta);
        fichero->writeLine(linea);
    };
    lector.tiquetsAtrasados(CatalogoCabeceras(), RegistroCTQ(), escribir);
    lector.tiquetsAtrasados(CatalogoLineas(), RegistroLTQ(), escribir);
    if (fichero) fichero->commit();
    return fichero.has_value();
}

bool escribirMaj(Lector& lector, QDate hoy) {
    const QString cerrojo = resolvePath(Rutas.RutaMaj, "BAL_VTE.LCK");
    try {
        // Takes the marker away when anything below throws. QFile::remove reports failure by its
        // result, so it can't throw while another exception is under way.
        auto soltar = qScopeGuard([&] { QFile::remove(cerrojo); });
        placeMarker(cerrojo);
        FileWriter ventas(resolvePath(Rutas.RutaMaj, "bal_vte" + SufijoDiaJuliano(hoy)));
        lector.totales("gtarti", RegistroMAJ(), [&](const QString& linea) { ventas.writeLine(linea); });
        ventas.commit();
        soltar.dismiss();
        removeFile(cerrojo);
        return true;
    } catch (const std::exception& error) {
        // A fault in this folder does not stop the run: the caller gets "MAJ" among the failures,
        // and the converters still start.
        EscribirLog("Error en la carpeta MAJ: " + QString::fromUtf8(error.what()));
        return false;
    }
}

// The shop is closed again before a converter starts.
QStringList escribirFicheros(bool purga, QDate dia, const QString& seleccion, QDate hoy, bool conCopia) {
    // Has to come before escribirDia, which replaces `totales.dat`.
    if (const QString anterior = FicheroTrabajo("totales.dat"); isPlainFile(anterior))
        copyFile(anterior, FicheroTrabajo("totales.ant"));
    Lector lector(purga, dia);
    escribirDia(lector, soloNuevos(seleccion), conCopia);
    if (!purga) {
        // The earlier tickets are gathered under the .tmp name and copied to `BK.loc` once
        // complete. When there are none, a leftover .tmp is removed and an existing `BK.loc` stays
        // as it is.
        const QString atrasados = delDia(hoy, "BK.loc.tmp");
        if (seleccion.isEmpty() && escribirAtrasados(lector, atrasados)) {
            copyFile(atrasados, delDia(hoy, "BK.loc"));
        } else {
            removeFile(atrasados);
        }
        lector.marcar();
    }
    return Rutas.ConEnlaceMaj() && !escribirMaj(lector, hoy) ? QStringList("MAJ") : QStringList();
}

}  // namespace

ResultadoTotales EscribirTotalesDat(bool purga, QDate dia, const QString& seleccion, QDate hoy) {
    const SistemaOcupado ocupado;
    if (dia.isNull()) dia = hoy;
    if (!isFolder(Rutas.RutaTrabajo))
        throw FileError(Rutas.RutaTrabajo, "Path de exportación e Totales.dat no válido");
    // Only a past day outside a purge is looked up in the archive. A text that is not empty means
    // that the day is archived, and goes to the log.
    const QString copia = delDia(dia, "BK.dat"),
                  archivadas = purga || dia >= hoy ? QString() : VentasArchivadas(dia, copia);
    const bool archivado = !archivadas.isEmpty();
    ResultadoTotales resultado;
    if (archivado) {
        EscribirLog(archivadas);
        resultado.fallidos << fileName(copia) + " (logtessel.txt)";
    }
    // For "" and "*" an archived day ends here, with its copy listed as failed. Any other
    // selection goes on, but with `conCopia` false.
    if (archivado && !soloNuevos(seleccion)) return resultado;
    resultado.fallidos += escribirFicheros(purga, dia, seleccion, hoy, !archivado);
    if (HayConversor()) {
        Conversion conversion = EjecutarConversores(dia);
        // This converter also counts as failed when it ran and left no file of its own although
        // `totales.dat` has contents. With an empty `totales.dat` that is no failure.
        const bool sinZlt100 = conversion.ejecutados.contains(ConversorZlt100) && !conversion.hayZlt100 &&
                               QFileInfo(FicheroTrabajo("totales.dat")).size() > 0;
        if (sinZlt100) conversion.fallidos << ConversorZlt100;
        resultado.convertido = conversion.fallidos.isEmpty();
        resultado.fallidos << conversion.fallidos;
        if (Parametros.LogSistema && sinZlt100) EscribirLog(LeerTextoIdioma(Txt::ConversionSinFichero));
        if (Parametros.LogSistema && resultado) EscribirLog(LeerTextoIdioma(Txt::ConversionTotalesRealizada));
    }
    // Any failure keeps the day pending, including one of the MAJ folder alone, which leaves
    // `convertido` untouched.
    if (!purga && resultado.fallidos.isEmpty()) QuitarPendiente("totales.dat", dia, dia);
    return resultado;
}

bool AlguienLeeTotales() { return HayConversor() || Rutas.ConEnlaceMaj(); }

// A ticket whose date can't be read has a null `dia` and is grouped by its text. `dia=?` is null
// for those, 0 for other days and 1 for today, and SQLite sorts in just that order: unreadable
// dates, then the days, then today.
QList<DiaSinTotales> DiasSinTotales() {
    const QString sql =
        u"select fecha,%1 as dia from cabecera where %2 group by coalesce(dia,fecha) order by dia=?,dia"_qs
            .arg(DiaDeFila(CatalogoCabeceras()), QString(sinMarca + deVenta));
    QList<DiaSinTotales> dias;
    for (const Values& fila : Scan(AbrirBaseDatos(), sql, {QDate::currentDate()}))
        dias.append({fila[0].text().trimmed(), fila[1].date()});
    return dias;
}

bool RecuperarTotalesDat(QDate dia) {
    // The dated file without an ending is preferred; `BK.dat` serves only when that one is
    // missing.
    for (const char* final : {"", "BK.dat"}) {
        if (!isPlainFile(delDia(dia, final))) continue;
        copyFile(delDia(dia, final), FicheroTrabajo("totales.dat"));
        return true;
    }
    return false;
}

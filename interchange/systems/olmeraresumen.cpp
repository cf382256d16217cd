/*
 * Records one day's export in two places: the dBASE table beside the program, with a copy in the
 * day's folder, and a new row in the database. Both are fed with DatoDbase, which can carry a
 * value as text and as a date or time; the type of the target field picks one. The table goes
 * first, so a failure there adds no row.
 */
#include "core/state/estado.h"
#include "core/state/parametros.h"
#include "interchange/systems/dbase.h"
#include "interchange/systems/olmeracomun.h"
#include "platform/data/database.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/text/regional.h"

namespace {

// The chain's own file says which of the columns are dates.
void anadirResumen(const QList<DatoDbase>& datos) {
    const Database base = Database::open(besideProgram("fich.mdb"));
    QStringList fechas;
    for (const Column& columna : base.columns("Resumen"))
        if (columna.type == ColumnType::DateTime) fechas.append(columna.name);
    // The condition is never true: the query gives addNew() the columns without reading a row.
    Recordset fila = base.query("select * from Resumen where 0");
    fila.addNew();
    for (const DatoDbase& dato : datos)
        fila[dato.campo] =
            fechas.contains(dato.campo, Qt::CaseInsensitive) ? dato.momento : Value(dato.texto);
    fila.update();
}

}  // namespace

void EscribirResumenOlmera(QDate dia, const QString& carpeta) {
    const QDateTime ahora = QDateTime::currentDateTime();
    const QString codigo = trimBlanks(Parametros.NombreEmpresa).left(2);
    // 17 May 2024 is "05/17/24" as text.
    const DatoDbase fecha{"VAR_FEC", dia.toString(u"MM/dd/yy"), dia};
    const DatoDbase hora{"HOR_COP", ahora.toString(u"HH:mm:ss"), ahora.time()};
    const DatoDbase local{"VAR_LOC", codigo};

    const QString plantilla = besideProgram("fichero.dbf");
    // The table beside the program is itself changed, and the copy is made of its new state. With
    // the code "AB", VAR_BAS is "AB1705" on 17 May.
    CambiarPrimerRegistroDbase(plantilla, {fecha,
                                           hora,
                                           local,
                                           {"FEC_COP", regional().date(ahora.date()), ahora.date()},
                                           {"VAR_BAS", codigo + dia.toString(u"ddMM")}});
    copyFile(plantilla, resolvePath(carpeta, "fichero.dbf"));
    anadirResumen({{"Tienda", digits(Estado.NumeroTienda, 3)},
                   fecha,
                   hora,
                   local,
                   {"VAR_FECHA", regional().date(dia), dia}});
}

#include "interchange/templates/seleccion.h"

#include <QDir>

#include "database/archive/historico.h"
#include "interchange/marks/exportedrows.h"
#include "platform/files/paths.h"

QString Seleccion::condicion(const Catalogo& catalogo, Values& valores) const {
    QString sql = "1";
    if (porDias) {
        sql = u"%1>=? and %1<?"_qs.arg(catalogo.columnaDia);
        valores << desde << hasta.addDays(1);
        if (!catalogo.columnaTextoDia.isEmpty()) {
            sql = u"(%1 or %2 is null and cdate(%3) between ? and ?)"_qs.arg(sql, catalogo.columnaDia,
                                                                             catalogo.columnaTextoDia);
            valores << desde << hasta;
        }
    }
    if (pendientes == Todas) return sql;
    // With days, "+" keeps the search on their index: a whole year may be pending.
    const QString marca = porDias ? "+reserv3" : "reserv3";
    sql += pendientes == SinSI ? u" and (%1<'SI' or %1>'SI')"_qs.arg(marca)
                               : u" and %1>='NO' and %1<'NO0'"_qs.arg(marca);
    sql += " and instr(reserv3,?)=0";
    valores << (plantilla.isEmpty() ? "/" : exportNote(plantilla));
    return sql;
}

QString VentasArchivadas(const Seleccion& dias, const QString& fichero) {
    const QString cuales = dias.porDias ? fileName(FicheroDelMes(dias.desde)) : "20????.mdb";
    for (const QFileInfo& mes :
         QDir(CarpetaHistorico()).entryInfoList({cuales}, QDir::Files, QDir::Name | QDir::Reversed)) {
        try {
            Values valores;
            const QString condicion = dias.condicion(CatalogoCabeceras(), valores);
            const Database ventas = Database::open(mes.filePath(), true);
            if (ventas.value("select 1 from cabecera where " + condicion, valores).isNull()) continue;
            if (!dias.porDias)
                return u"%1 no lleva las ventas archivadas, las últimas en %2"_qs.arg(fichero,
                                                                                      mes.filePath());
            return u"Hay ventas del %1 en %2: %3 queda como está. Recupere ese mes en \"Informe historico\" y repita el día"_qs
                .arg(dias.desde.toString(u"dd/MM/yyyy"), mes.filePath(), fichero);
        } catch (const DatabaseError& error) {
            // Such a month takes no late ticket, and must not hold up the days that are still here.
            if (!error.isOneOf({DatabaseError::Damaged, DatabaseError::NoTable})) throw;
        }
    }
    return {};
}

QString DiaDeFila(const Catalogo& catalogo) {
    const QString dia = u"substr(%1,1,10)"_qs.arg(catalogo.columnaDia);
    if (catalogo.columnaTextoDia.isEmpty()) return dia;
    return u"coalesce(%1,cdate(%2))"_qs.arg(dia, catalogo.columnaTextoDia);
}

/*
 * Builds and runs the SQL on the work table `totales`: it fills the table from the shop, offers
 * the values that filters can take, reads rows with their sums, and describes the print.
 * CargarTotales has to run first, since the rest reads the table it makes. A selection goes
 * through filtrosPuestos, whose result feeds both the where clause and the text that names the
 * filters, so the two agree. Filter values are bound as parameters; column names and comparisons
 * go into the SQL text itself.
 */
#include "auxiliary/totals/consulta.h"

#include "auxiliary/start/estado.h"
#include "core/state/mostradorusuario.h"
#include "core/texts/tiposventa.h"

namespace {

constexpr int modoEntrenamiento = 12;

// For kinds other than articles the flag is ignored, so a selection may keep it set.
bool esPorPeriodo(const SeleccionTotales& seleccion) {
    return seleccion.porPeriodo && seleccion.tipo == TipoTotales::Articulos;
}

// The filters that are on, for list and print alike.
QList<std::pair<FiltroTotales, Value>> filtrosPuestos(SeleccionTotales seleccion, bool redYLocal) {
    // `seleccion` is a copy: a bound counter replaces the chosen one here without touching the
    // caller's selection.
    if (MostradorUsuario() != 0) seleccion.filtros[FiltroSeccion] = MostradorUsuario();
    // Both cases add up several sale types, so a chosen one must not narrow the rows.
    if (redYLocal || esPorPeriodo(seleccion)) seleccion.filtros[FiltroModo] = {};
    QList<std::pair<FiltroTotales, Value>> puestos;
    for (const FiltroTotales& filtro : ClaseDe(seleccion.tipo).filtros)
        if (const Value& elegido = seleccion.filtros[size_t(filtro.lugar)]; !elegido.isNull())
            puestos.append({filtro, elegido});
    return puestos;
}

QString textoFiltros(const SeleccionTotales& seleccion, bool redYLocal = false) {
    QStringList textos;
    for (const auto& [filtro, elegido] : filtrosPuestos(seleccion, redYLocal))
        textos.append(filtro.rotulo.text() + ": " + TextoFiltro(filtro.lugar, elegido));
    return textos.join(u"   ");
}

// " from totales where ..."
Consulta filasDe(const SeleccionTotales& seleccion, bool redYLocal = false) {
    // The condition `1` holds for every row. Thus each filter can be appended with ` and `, the
    // first one too.
    Consulta filas{
        " from totales where " + QString(redYLocal ? "modo between 1 and 8" : "1"), {}, Consulta::DeTrabajo};
    for (const auto& [filtro, elegido] : filtrosPuestos(seleccion, redYLocal)) {
        // Placeholder and value are appended in the same pass, which keeps them in the same order.
        // A filter with the field `fecha` and the comparison `>=` would add ` and fecha>=?`.
        filas.sql += u" and %1%2?"_qs.arg(filtro.Campo, filtro.comparacion);
        filas.valores.append(elegido);
    }
    return filas;
}

// ColumnaOrden must be a valid index of a column that has a `campo`; an empty one would leave the
// clause without a term.
QString ordenDe(const SeleccionTotales& seleccion) {
    const ColumnaTotales columna = ClaseDe(seleccion.tipo).columnas.at(seleccion.ColumnaOrden);
    return u" order by %1%2"_qs.arg(columna.campo,
                                    columna.clase == ColumnaTotales::Texto ? " collate nocase" : "");
}

// Rounding removes the residue of binary fractions, as in 0.1 + 0.2. The alias keeps the column's
// own name for the result.
QString sumaDe(const QString& campo) { return u"round(sum(%1),3) as %1"_qs.arg(campo); }

// One row for each article, under the names of its newest day: its columns behind date and counter, and what
// to group them by.
struct PorArticulo {
    QStringList columnas, claves;

    explicit PorArticulo(const ClaseTotales& clase) {
        // Relies on date and counter being the first two columns of the kind. Dato columns are
        // selected and grouped by, Suma columns are summed, and Texto columns are selected bare.
        for (const ColumnaTotales& columna : clase.columnas.mid(2)) {
            columnas.append(columna.clase == ColumnaTotales::Suma ? sumaDe(columna.campo) : columna.campo);
            if (columna.clase == ColumnaTotales::Dato) claves.append(columna.campo);
        }
    }

    // The code alone tells nearly all rows apart: with it in front they are grouped much faster. The engine
    // takes what is neither summed nor a key from the row with the maximum.
    QString agrupar(const QStringList& antes = {}) const {
        // max(totales.fecha) must stay although the keys already settle the order: without it the
        // names could come from any row of the group. The table name in front keeps the print's
        // alias `fecha` from being meant. With `codi_ident` in `antes` and the keys `codigo` and
        // `plu`, the text is `group by codigo,codi_ident,codigo,plu order by
        // codi_ident,codigo,plu,max(totales.fecha)`.
        return u" group by codigo,%1 order by %1,max(totales.fecha)"_qs.arg((antes + claves).join(u','));
    }
};

}  // namespace

// Null stands for no filter, and callers deal with it before they come here.
QString TextoFiltro(int lugar, const Value& elegido) {
    return lugar == FiltroModo ? NombreTipoVenta(elegido.whole()).text() : shownValue(elegido);
}

Database CargarTotales(TipoTotales tipo) {
    const Database trabajo = AbrirBaseTrabajo();
    const ClaseTotales clase = ClaseDe(tipo);
    const QString sql =
        tipo == TipoTotales::Ngt
            ? u"select fecha,codi_ident,%1 from %2 group by fecha,codi_ident"_qs.arg(sumaDe("pesetas"),
                                                                                     clase.tabla)
            : u"select modo,%1 from %2 order by rowid"_qs.arg(clase.campos().join(u','), clase.tabla);
    CopiarATablaTemporal("totales", {sql});
    return trabajo;
}

// The default kind will do, because the counter is the only filter that can be on and has the same
// place in every kind. A bound counter still overrides `seccion` in filasDe.
Values ValoresFiltro(const QString& campo, const Value& seccion) {
    SeleccionTotales seleccion;
    seleccion.filtros[FiltroSeccion] = seccion;
    const Consulta filas = filasDe(seleccion);
    // In one query the engine would sort all rows before it drops the repeated ones.
    const QString sql = u"select * from (select distinct %1%2) order by 1"_qs.arg(campo, filas.sql);
    Values valores;
    for (Recordset& fila : AbrirBaseTrabajo().query(sql, filas.valores))
        if (!fila[0].isNull()) valores.append(fila[0]);
    return valores;
}

// Rows and sums come from two queries with the same where clause and values, so the sums cover
// just what is listed. The first number is copied: changing it later does not renumber this list.
ListaTotales::ListaTotales(const SeleccionTotales& seleccion)
    : filtros(textoFiltros(seleccion)), porPeriodo(esPorPeriodo(seleccion)), primerNgt(Auxiliar.NumeroNgt) {
    const ClaseTotales clase = ClaseDe(seleccion.tipo);
    const Database trabajo = AbrirBaseTrabajo();
    const Consulta filas = filasDe(seleccion);
    const PorArticulo articulo(clase);
    // By period, two nulls take the places of date and counter. Column numbers thus stay those of
    // the kind.
    leidas = trabajo.query(
        porPeriodo
            ? u"select null,null,%1%2%3"_qs.arg(articulo.columnas.join(u','), filas.sql, articulo.agrupar())
            : u"select %1%2%3"_qs.arg(clase.campos().join(u','), filas.sql, ordenDe(seleccion)),
        filas.valores);

    // QMap runs by ascending key, so the selected sums and the keys read back below have the same
    // order. With sums in columns 3 and 5, field 0 goes to sumas[3] and field 1 to sumas[5]. The
    // kind needs at least one Suma column, else the select is empty.
    QMap<int, QString> sumadas;
    for (int i = 0; i < clase.columnas.size(); ++i)
        if (clase.columnas[i].clase == ColumnaTotales::Suma) sumadas[i] = sumaDe(clase.columnas[i].campo);
    Recordset totales = trabajo.query("select " + sumadas.values().join(u',') + filas.sql, filas.valores);
    for (int lugar = 0; const int columna : sumadas.keys()) sumas[columna] = totales[lugar++].number();
}

Value ListaTotales::valor(int fila, int columna) {
    // This column lies behind the fields of the query and is counted, not read: with 120 as the
    // first number, row 3 shows 123.
    if (columna == leidas.columnNames().size()) return qint64(primerNgt) + fila;
    if (fila != filaLeida) {
        // If moveTo throws, the -1 makes the next call move again instead of reading from an
        // unknown row.
        filaLeida = -1;
        leidas.moveTo(fila);
        filaLeida = fila;
    }
    return leidas[columna];
}

QString ListaTotales::celda(int fila, int columna) {
    const Value leido = valor(fila, columna);
    return !leido.isNull() ? shownValue(leido) : porPeriodo ? u"---"_qs : u"0"_qs;
}

Informe ListadoTotales(const SeleccionTotales& seleccion, bool redYLocal) {
    const ClaseTotales clase = ClaseDe(seleccion.tipo);
    Informe informe{.titulo = clase.titulo,
                    .filtros = textoFiltros(seleccion, redYLocal),
                    .grupo = Txt::Seccion,
                    .totalGrupo = Txt::GrandesTotalesSeccion,
                    .totalGeneral = Txt::TotalGeneral};
    QStringList campos;
    for (const ColumnaTotales& columna : clase.columnas) {
        if (columna.anchoImpreso == 0) continue;
        campos.append(columna.campo);
        informe.columnas.append({columna.rotulo, columna.campo, columna.anchoImpreso});
        if (columna.clase == ColumnaTotales::Suma) informe.totales.append({columna.campo});
    }
    const bool entrenamiento = seleccion.filtros[FiltroModo] == Value(modoEntrenamiento);

    if (esPorPeriodo(seleccion)) {
        // The days are ascending, so the first and the last one fill in for an open end in the
        // title. Without days `value` yields null.
        const Values fechas = ValoresFiltro("fecha");
        const Value desde = seleccion.filtros[FiltroDesde], hasta = seleccion.filtros[FiltroHasta];
        informe.titulo += u" Tot. Per. %1-->%2"_qs.arg(
            shownValue(desde.isNull() ? fechas.value(0) : desde),
            shownValue(hasta.isNull() ? fechas.value(fechas.size() - 1) : hasta));
        const PorArticulo articulo(clase);
        informe.consulta = filasDe(seleccion);
        // One row covers many days, hence the fixed text as date. With `codi_ident` leading the
        // groups, an article gets a row for each counter, unlike in the list.
        informe.consulta.sql = u"select codi_ident as agrupador,'Periodo' as fecha,%1%2%3"_qs.arg(
            articulo.columnas.join(u','), informe.consulta.sql, articulo.agrupar({"codi_ident"}));
    } else {
        informe.consulta = filasDe(seleccion, redYLocal);
        // `rowid` decides between rows that are equal in the chosen column, so their order is the
        // table's.
        informe.consulta.sql = u"select codi_ident as agrupador,%1%2%3,rowid"_qs.arg(
            campos.join(u','), informe.consulta.sql, ordenDe(seleccion));
    }
    if (entrenamiento) {
        informe.titulo += " Trainning.";
        informe.totalGeneral += " Trainning";
    }
    return informe;
}

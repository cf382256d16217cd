#include "database/upgrade/formato.h"

#include "core/log/log.h"
#include "core/shop/basedatos.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "core/state/fatalerror.h"
#include "core/texts/textos.h"
#include "database/articles/familiaausente.h"
#include "database/upgrade/nulos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/pump/pump.h"

namespace {

struct Stage {
    const char* caption;
    QStringList tables;
};

const QList<Stage>& stages() {
    static const QList<Stage> all = {
        {"Fichas Vacuno ...", {"fichavacuno", "paises"}},
        {"Ivas ...", {"iva"}},
        {"Textos Libres ...", {"gen_sam", "trade"}},
        {"Clientes ...", {"cliente"}},
        {"Artículos ...",
         {"articulo", "tramos", "text15", "lintxt2040", "nutrition", "vitamins", "seccion", "equipos",
          "vendedor", "teclas", "codbar", "fam_code", "familias", "tipoetiqueta", "log", "rechazos"}},
        {"Subsecciones ...", {"sub_code"}},
        {"Tiques ...", {"cabecera", "tickets", "descuentos", "recibos"}},
        {"Totales ...", {"gtsecs", "gtvend", "gtarti", "gthora", "gtInfVen", "gtvacuno", "gtpend"}},
    };
    return all;
}

// The rows that were there get the first values of the new columns.
void fill(const Database& base, const ShopTable& table, const QList<ShopColumn>& added) {
    QStringList sets;
    for (const ShopColumn& column : added) {
        if (column.first.isEmpty()) continue;
        sets.append(quotedName(column.column.name) + u'=' + column.first);
        if (column.note == ShopColumn::EmptySource) sets.append(column.first + u"=''");
    }
    if (!sets.isEmpty()) base.execute(u"update %1 set %2"_qs.arg(quotedName(table.name), sets.join(u',')));
}

// Puts a table of the present layout in the place of the old one. Columns that only the old one has follow at
// the end.
void remake(const Database& base, const ShopTable& table) {
    QList<Column> columns;
    QStringList kept;
    for (const ShopColumn& column : table.columns) columns.append(column.column);
    for (const Column& old : base.columns(table.name)) {
        kept.append(quotedName(old.name));
        const bool known = std::any_of(columns.begin(), columns.end(), [&](const Column& column) {
            return column.name.compare(old.name, Qt::CaseInsensitive) == 0;
        });
        if (!known) columns.append(old);
    }
    const QString made = table.name + u"_new";
    base.createTable(made, columns);
    base.execute(u"insert into %1(%2) select %2 from %3 order by rowid"_qs.arg(
        quotedName(made), kept.join(u','), quotedName(table.name)));
    base.dropTable(table.name);
    base.execute(u"alter table %1 rename to %2"_qs.arg(quotedName(made), quotedName(table.name)));
}

}  // namespace

void CompletarTabla(const Database& base, const ShopTable& tabla) {
    if (!base.hasTable(tabla.name)) {
        Transaction transaction(base);
        QList<Column> columns;
        for (const ShopColumn& column : tabla.columns) columns.append(column.column);
        CrearTabla(base, tabla, columns);
        transaction.commit();
        EscribirLog(u"crea_" + tabla.name.toLower());
        return;
    }
    QList<ShopColumn> missing;
    QStringList refusing;
    bool old = false;
    const QList<Column> present = base.columns(tabla.name);
    for (const ShopColumn& wanted : tabla.columns) {
        const auto found = std::find_if(present.begin(), present.end(), [&](const Column& column) {
            return column.name.compare(wanted.column.name, Qt::CaseInsensitive) == 0;
        });
        if (found != present.end()) {
            if (wanted.column.allowEmpty && !found->allowEmpty) refusing.append(found->name);
        } else if (wanted.note != ShopColumn::OnlyReplaced) {
            missing.append(wanted);
            old = old || tabla.remadeWithout.contains(wanted.column.name);
        }
    }
    if (!missing.isEmpty() || !refusing.isEmpty()) {
        HacerEventos();
        Transaction transaction(base);
        for (const QString& column : refusing) base.setAllowEmpty(tabla.name, column, true);
        if (old) {
            remake(base, tabla);
        } else {
            for (const ShopColumn& column : missing) base.addColumn(tabla.name, column.column);
        }
        fill(base, tabla, missing);
        transaction.commit();
    }
    for (const QString& index : tabla.indexes) base.createIndex(tabla.name, index.split(u','));
}

namespace {

// Former versions never marked VAT types and texts as sent, and left the flag of what they took over from a
// scale blank. The automatic cycle would send all that at the first start, over what the scales have now. New
// articles from global.dat have a blank flag too and do wait; their tran_en is empty.
void takeAsSent(const Database& base) {
    storeTogether(base, [](const Database& shop) {
        for (const char* sent : {"iva set tran_iva=?", "gen_sam set tran_txt=? where baja=0",
                                 "articulo set tran_plu=? where ifnull(tran_plu,' ')=' '"
                                 " and ifnull(tran_en,' ')=' ' and borrado=0",
                                 "cliente set tran_cli=? where ifnull(tran_cli,' ')=' ' and borrado=0"})
            shop.execute(u"update "_qs + QLatin1String(sent), {Enviado});
    });
}

// Former versions gave a seller a row for each department, and a family one for each counter. The scales have
// the last one.
void keepLastRow(const Database& base, const QString& table, const QString& code, const QString& live) {
    const QString others =
        u"from %1 where %3 and rowid not in (select max(rowid) from %1 where %3 group by %2)"_qs.arg(
            table, code, live);
    if (!base.value("select 1 " + others).isNull()) base.execute("delete " + others);
}

}  // namespace

void ActualizarFormato(const QString& ruta) {
    const Database base = Database::open(ruta);
    if (!base.hasTable("iva"))
        throw DatabaseError(DatabaseError::NoTable, LeerTextoIdioma(Txt::BaseNoValida));
    for (const Stage& stage : stages()) {
        const bool quiet = stage.tables.contains("sub_code") && hasMarker("nover1.txt");
        if (!quiet) WaitNotice::tell("Adapta Tablas...", stage.caption);
        for (const QString& table : stage.tables) {
            try {
                // By this column a former version is known, so a start that breaks off before does it again.
                if (table == u"fam_code" && base.hasTable(table) && !base.hasColumn(table, "tran_fam"))
                    takeAsSent(base);
                CompletarTabla(base, shopTable(table));
                if (table == u"vendedor") keepLastRow(base, table, "ident_vend", "borrado=0");
                if (table == u"fam_code") keepLastRow(base, table, "codi_fam", FamiliasVivas);
            } catch (const DatabaseError& error) {
                // Every other table would wait for the same lock.
                if (error.number == DatabaseError::RowLocked) throw;
                EscribirLog(u"CambiarFormatoBase: %1: %2"_qs.arg(table, error.description));
            }
        }
    }
    WaitNotice::tell("Adapta Tablas...", "Eliminación Nulos ...");
    EscribirLog("corregir nulos");
    if (!hasMarker("upper.txt")) CorregirNulos(ruta);
}

void CambiarFormatoBase() {
    if (!isPlainFile(resolvePath(Rutas.RutaBaseDatos))) return;
    std::optional<WaitNotice> notice;
    if (Estado.LineaComandos.join(u' ').trimmed().isEmpty() && !hasMarker("upper.txt"))
        notice.emplace("Adapta Tablas...");
    try {
        // A backup or another job may hold the file for a moment; a start at night must outlast that.
        const Database base = AbrirEsperando(Rutas.RutaBaseDatos, EstaEnUso);
        ActualizarFormato(base.path());
    } catch (const DatabaseError& error) {
        if (error.number == DatabaseError::NoTable) throw FatalError(error.description);
        EscribirLog(LeerTextoIdioma(Txt::FormatoNoActualizable));
        EscribirLog(error.description);
        throw FatalError(LeerTextoIdioma(Txt::FormatoNoActualizable), {.icon = Icon::None});
    }
}

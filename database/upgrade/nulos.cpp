#include "database/upgrade/nulos.h"

#include "core/log/log.h"
#include "platform/data/convert.h"
#include "platform/pump/pump.h"

namespace {

// As SQL; empty: a null stays.
QString neutralSql(const Column& column) {
    const Value neutral = neutralValue(column);
    return neutral.isText() ? u"'%1'"_qs.arg(neutral.text()) : neutral.text();
}

// Which rows of a table are to be mended, and how.
struct Mending {
    QStringList wrong, sets;
};

Mending mendingOf(const Database& base, const QString& table) {
    Mending mending;
    for (const Column& column : base.columns(table)) {
        const QString neutral = neutralSql(column);
        if (neutral.isEmpty()) continue;
        const QString name = quotedName(column.name);
        mending.wrong.append(name + u" is null");
        mending.sets.append(u"%1=ifnull(%1,%2)"_qs.arg(name, neutral));
    }
    // A ticket has no tax where it has no tax base. Of two values for a column the later one is stored.
    for (int type = 0; type <= 4 && table.toLower() == u"cabecera"; ++type) {
        mending.wrong.append(u"(base%1=0 and imp%1<>0)"_qs.arg(type));
        mending.sets.append(u"imp%1=iif(ifnull(base%1,0)=0,0,ifnull(imp%1,0))"_qs.arg(type));
    }
    return mending;
}

constexpr QStringView indexSuffix = u"_sin_corregir";

// A large table gets an index of just the rows to be mended. The engine keeps it, whoever writes, so a year
// of sales is read once: when the index is made, and again when the table's columns have changed.
QString indexedBy(const Database& base, const QString& table, const QString& condition) {
    constexpr int readInNoTime = 1000;  // rows
    const QString name = table + indexSuffix.toString(), index = quotedName(name);
    const QString wanted = u"CREATE INDEX %1 ON %2((0)) WHERE %3"_qs.arg(index, quotedName(table), condition);
    const Value present = base.value("select sql from sqlite_schema where name=?", {name});
    if (present.isNull() && base.value(u"select max(rowid) from " + quotedName(table)).whole() < readInNoTime)
        return {};
    if (present.text() != wanted) {
        Transaction transaction(base);
        base.execute(u"drop index if exists " + index);
        base.execute(wanted);
        transaction.commit();
    }
    return u" indexed by " + index;
}

void cleanTable(const Database& base, const QString& table) {
    const Mending mending = mendingOf(base, table);
    if (mending.wrong.isEmpty()) return;
    // As one term: the planner would weigh each of a hundred alternatives against each of the index's.
    const QString condition = u"case when %1 then 1 end"_qs.arg(mending.wrong.join(u" or "));
    const QString rows = quotedName(table) + indexedBy(base, table, condition);
    // Most tables hold none: a look takes no lock.
    if (base.value(u"select 1 from %1 where %2 limit 1"_qs.arg(rows, condition)).isNull()) return;
    base.execute(u"update %1 set %2 where %3"_qs.arg(rows, mending.sets.join(u','), condition));
}

// Articles of files in which these columns have other types than today's. An article without its key is none.
void CorregirNulosArticulo(const Database& base) {
    struct Group {
        QStringList columns;
        const char* value;  // none: the row goes
    };
    static const QList<Group> groups = {
        {{"codi_ident", "plu", "codigo", "secc_maqui"}, nullptr},
        {{"codi_sub", "codi_fam", "tipo_iva", "caducidad", "grupo_conserv", "tara", "pref", "fcb", "ning"},
         "0"},
        {{"precio", "euros"}, "1"},
        {{"usatramos", "borrado", "balenv", "prc100g", "etq", "tip_let0", "poid"}, "0"},
        {{"tar1", "tar2", "tar3", "tar4", "tar5", "tar6", "tar7", "tar8", "tar9", "tar10"}, "0"},
    };
    for (const Column& column : base.columns("articulo")) {
        if (!neutralValue(column).isNull()) continue;
        const QString name = quotedName(column.name);
        for (const Group& group : groups) {
            if (!group.columns.contains(column.name, Qt::CaseInsensitive)) continue;
            base.execute(group.value ? u"update articulo set %1=%2 where %1 is null"_qs.arg(name, group.value)
                                     : u"delete from articulo where %1 is null"_qs.arg(name));
        }
    }
}

}  // namespace

void CorregirNulos(const QString& ruta) {
    HacerEventos();
    try {
        const Database base = Database::open(ruta);
        for (const QString& table : base.tables()) {
            const QString name = table.toUpper();
            // A VAT rate without a value has not been entered yet.
            if (!name.startsWith(u"MSYS") && !name.startsWith(u"LOG") && !name.startsWith(u"TECLAS") &&
                name != u"IVA")
                cleanTable(base, table);
        }
        CorregirNulosArticulo(base);
    } catch (const DatabaseError& error) {
        EscribirLog(u"CorregirNulos: " + error.description);
        // A person must still get as far as the backups.
        if (error.number == DatabaseError::Damaged && Estado.TrabajoSinTerminar) throw;
    }
}

void QuitarIndicesNulos(const Database& base) {
    for (const QString& table : base.tables())
        base.execute(u"drop index if exists " + quotedName(table + indexSuffix.toString()));
}

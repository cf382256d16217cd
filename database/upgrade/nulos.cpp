#include "database/upgrade/nulos.h"

#include "core/log/log.h"
#include "database/schema/columnwords.h"
#include "platform/pump/pump.h"

namespace {

// SQL of what a null becomes; empty: it stays.
QString neutralValue(const Column& column) {
    switch (column.type) {
        case ColumnType::Text:
            return "' '";
        case ColumnType::Long:
        case ColumnType::Numeric:
        case ColumnType::Boolean:
        case ColumnType::Double:
        case ColumnType::BigInteger:
            return "0";
        default:
            return {};
    }
}

void cleanTable(const Database& base, const QString& table) {
    QStringList nulls, sets;
    for (const Column& column : base.columns(table)) {
        const QString neutral = neutralValue(column);
        if (neutral.isEmpty()) continue;
        const QString name = quotedName(column.name);
        nulls.append(name + u" is null");
        sets.append(u"%1=ifnull(%1,%2)"_qs.arg(name, neutral));
    }
    if (nulls.isEmpty()) return;
    // Most tables hold none: a look takes no lock.
    const QString where = quotedName(table) + u" where " + nulls.join(u" or ");
    if (base.value(u"select 1 from " + where + u" limit 1").isNull()) return;
    base.execute(
        u"update %1 set %2 where %3"_qs.arg(quotedName(table), sets.join(u','), nulls.join(u" or ")));
}

// A ticket has no tax where it has no tax base.
void cleanTaxes(const Database& base) {
    QStringList wrong, sets;
    for (int type = 0; type <= 4; ++type) {
        wrong.append(u"(base%1=0 and imp%1<>0)"_qs.arg(type));
        sets.append(u"imp%1=iif(base%1=0,0,imp%1)"_qs.arg(type));
    }
    const QString where = wrong.join(u" or ");
    if (base.value(u"select 1 from cabecera where " + where + u" limit 1").isNull()) return;
    base.execute(u"update cabecera set %1 where %2"_qs.arg(sets.join(u','), where));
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
        if (!neutralValue(column).isEmpty()) continue;
        const QString name = quotedName(column.name);
        for (const Group& group : groups) {
            if (!group.columns.contains(column.name, Qt::CaseInsensitive)) continue;
            base.execute(group.value ? u"update articulo set %1=%2 where %1 is null"_qs.arg(name, group.value)
                                     : u"delete from articulo where %1 is null"_qs.arg(name));
        }
    }
}

bool holdsSales(const QString& table) {
    for (const ShopTable& known : ticketTables() + totalsTables())
        if (known.name.compare(table, Qt::CaseInsensitive) == 0) return true;
    return false;
}

void clean(const QString& path, bool withSales) {
    HacerEventos();
    try {
        const Database base = Database::open(path);
        for (const QString& table : base.tables()) {
            const QString name = table.toUpper();
            const bool kept =
                name.startsWith(u"MSYS") || name.startsWith(u"LOG") || name.startsWith(u"TECLAS");
            if (!kept && (withSales || !holdsSales(table))) cleanTable(base, table);
        }
        if (withSales) cleanTaxes(base);
        CorregirNulosArticulo(base);
    } catch (const DatabaseError& error) {
        EscribirLog(u"CorregirNulos: " + error.description);
    }
}

}  // namespace

void CorregirNulos(const QString& ruta) { clean(ruta, true); }
void CorregirNulosBaseMaestra() { clean(Rutas.RutaBaseDatos, false); }

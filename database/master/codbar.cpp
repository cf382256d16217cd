/*
 * Keeps the bar-code formats of counters, single scales and scale models in `codbar`. An owner has
 * up to two live rows there, one for network work with secc_eqp 0 and one for local work with
 * another value, and rowOf finds either. Storing and deleting first work out the owners, which for
 * a counter are all counters of its section, and then treat both rows of each. Rows that are
 * written are marked for every target in sendMarks.
 */
#include "database/master/codbar.h"

#include <algorithm>

#include "core/shop/tienda.h"

namespace {

constexpr int firstModelCode = 1000;
// In the order of the five formats within each set of RegCodBar::formatos, since reading and
// writing pair them by position.
constexpr const char* formatColumns[] = {"cb_vnt", "cb_sup", "cb_mix", "cb_ev1", "cb_ev2"};
constexpr int setSize = int(std::size(formatColumns));
constexpr const char* sendMarks[] = {"tran_bar", "tran_barKD40", "tran_ep", "tran_el", "tran_en"};

// Whose formats they are, as their rows are keyed.
struct Owner {
    // A null numero_eqp stands for a whole counter or a model, and rowOf chooses its condition by
    // that.
    Value codi_ident, secc_maqui, numero_eqp;
};

// The row of one of the owner's two sets.
Recordset rowOf(const Database& shop, const Owner& owner, bool local) {
    const QString set = local ? "select * from codbar where borrado=0 and secc_eqp<>0 and "
                              : "select * from codbar where borrado=0 and secc_eqp=0 and ";
    // A scale is found by its number alone, so codi_ident may be null here; BorrarCodigosBarras
    // relies on that.
    if (!owner.numero_eqp.isNull()) return shop.query(set + u"numero_eqp=?", {owner.numero_eqp});
    if (owner.codi_ident.whole() >= firstModelCode)
        return shop.query(set + u"codi_ident=?", {owner.codi_ident});
    // Rows of single scales carry the codi_ident of their counter as well. This condition keeps
    // them out when the counter's own row is wanted.
    return shop.query(set + u"ifnull(numero_eqp,0)=0 and codi_ident=?", {owner.codi_ident});
}

// All counters of this counter's section; none when there is no such counter.
QList<Owner> countersBeside(const Database& shop, int counter) {
    QList<Owner> owners;
    Recordset rows = shop.query(
        "select codi_ident, secc_maqui from seccion where borrado=0 and secc_maqui="
        "(select secc_maqui from seccion where borrado=0 and codi_ident=?)",
        {counter});
    for (Recordset& row : rows) owners.append({row["codi_ident"], row["secc_maqui"], {}});
    return owners;
}

// The five formats of a set, to be sent to every target.
Columns toSend(const QString* formats) {
    Columns columns;
    for (int i = 0; i < setSize; ++i) columns.append(ColumnValue{formatColumns[i], formats[i]});
    for (const char* mark : sendMarks) columns.append(ColumnValue{mark, NoEnviado});
    return columns;
}

bool hasFormat(Recordset& row) {
    return std::any_of(std::begin(formatColumns), std::end(formatColumns),
                       [&](const char* column) { return !row[column].text().isEmpty(); });
}

// Writes both sets of one owner and tells what became of them. When both are written, the result
// is that of the network set, which comes second.
ResultadoCodBar storeFormats(const Database& shop, const Owner& owner, const QString* formats) {
    auto result = ResultadoCodBar::SinCambios;
    // The local set must come first, because its result decides whether an empty network row is
    // written. With just local formats given and no rows yet, the first pass gives Nuevo, and the
    // second pass, still at Nuevo, adds the network row without formats. With just network formats
    // given, the local pass is skipped and one row is written.
    for (const bool local : {true, false}) {
        // The local formats are the entries 5 to 9 of the ten.
        const QString* set = local ? formats + setSize : formats;
        const bool given =
            std::any_of(set, set + setSize, [](const QString& text) { return !text.isEmpty(); });
        Recordset row = rowOf(shop, owner, local);
        // A set without formats is written where the stored row still has some, which empties
        // them.
        if (given || (!row.eof() && hasFormat(row)))
            result = row.eof() ? ResultadoCodBar::Nuevo : ResultadoCodBar::Cambiado;
        // Beside a local set that was written stands a network set, if only an empty one.
        if (result == ResultadoCodBar::SinCambios) continue;
        storeRow(row, toSend(set) + Columns{{"codi_ident", owner.codi_ident},
                                            {"secc_maqui", owner.secc_maqui},
                                            {"numero_eqp", owner.numero_eqp},
                                            {"secc_eqp", local ? 1 : 0}});
    }
    return result;
}

}  // namespace

bool LeerCodigosBarras(RegCodBar& formatos) {
    const Database shop = Tienda();
    const Owner owner{formatos.codi_ident, {}, formatos.numero_eqp ? Value(formatos.numero_eqp) : Value()};
    bool found = false;
    // Runs on through all ten entries over both passes, network first. A set without a row fills
    // its five with empty texts, so nothing old stays in the caller's struct.
    QString* format = formatos.formatos;
    for (const bool local : {false, true}) {
        Recordset row = rowOf(shop, owner, local);
        found = found || !row.eof();
        for (const char* column : formatColumns)
            *format++ = row.eof() ? QString() : row[column].text().trimmed();
    }
    return found;
}

ResultadoCodBar GuardarCodigosBarras(RegCodBar& formatos) {
    // Checked for all ten before anything is stored: each is either empty or 12 characters long.
    for (const QString& format : formatos.formatos)
        if (!format.isEmpty() && format.size() != 12) return ResultadoCodBar::LargoMalo;

    return storeTogetherOr(ResultadoCodBar::Bloqueado, [&](const Database& shop) {
        QList<Owner> owners;
        // A model needs no row in `seccion`; its code serves as the section too.
        if (formatos.codi_ident >= firstModelCode) {
            owners = {{formatos.codi_ident, formatos.codi_ident, {}}};
        } else if (formatos.numero_eqp == 0) {
            owners = countersBeside(shop, formatos.codi_ident);
            if (owners.isEmpty()) return ResultadoCodBar::SinMostrador;
        } else {
            Recordset scale =
                shop.query("select * from equipos where borrado=0 and numero_eqp=?", {formatos.numero_eqp});
            // This also changes the caller's struct. For an unknown scale the caller's codi_ident
            // stays and is looked up next, so a missing counter is reported before a missing
            // scale.
            if (!scale.eof()) formatos.codi_ident = int(scale["codi_ident"].whole());
            Recordset counter =
                shop.query("select * from seccion where borrado=0 and codi_ident=?", {formatos.codi_ident});
            if (counter.eof()) return ResultadoCodBar::SinMostrador;
            // The scale must exist and belong to the same section as its counter.
            if (scale.eof() || scale["secc_maqui"].whole() != counter["secc_maqui"].whole())
                return ResultadoCodBar::SinEquipo;
            owners = {{formatos.codi_ident, scale["secc_maqui"], formatos.numero_eqp}};
        }
        auto result = ResultadoCodBar::SinCambios;
        for (const Owner& owner : std::as_const(owners))
            result = storeFormats(shop, owner, formatos.formatos);
        return result;
    });
}

ResultadoCodBar BorrarCodigosBarras(const RegCodBar& formatos) {
    return storeTogetherOr(ResultadoCodBar::Bloqueado, [&](const Database& shop) {
        const bool ofScale = formatos.numero_eqp != 0;
        const QList<Owner> owners =
            ofScale ? QList<Owner>{{{}, {}, formatos.numero_eqp}} : countersBeside(shop, formatos.codi_ident);
        auto result = ResultadoCodBar::SinCambios;
        for (const Owner& owner : owners) {
            for (const bool local : {true, false}) {
                Recordset row = rowOf(shop, owner, local);
                if (row.eof()) continue;
                const QString noFormats[setSize];
                // The row is emptied, marked to be sent and marked deleted in one step, so from
                // then on rowOf no longer finds it.
                storeRow(row, toSend(noFormats) + Columns{{"borrado", true}});
                result = ResultadoCodBar::Borrado;
                // Just the loss of a scale's own formats brings the counter's into use. The rows
                // of its section that belong to no single scale are then marked again, for two
                // targets after a local set and for all five after a network set.
                if (!ofScale) continue;
                shop.execute(local
                                 ? "update codbar set tran_bar='', tran_barKD40=''"
                                   " where borrado=0 and ifnull(numero_eqp,0)=0 and secc_maqui=?"
                                 : "update codbar set tran_bar='', tran_barKD40='', tran_ep='', tran_el='',"
                                   " tran_en='' where borrado=0 and ifnull(numero_eqp,0)=0 and secc_maqui=?",
                             {row["secc_maqui"]});
            }
        }
        return result;
    });
}

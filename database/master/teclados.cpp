/*
 * Works out which article each key of a table holds, and moves articles on and off the keys. A
 * `Layout` is made for each call and first looks up its counter and section. Keys come from three
 * sources, the later ones winning: positions in `articulo`, the counter's rows in `teclas`, and a
 * scale's own rows. A change must keep `teclas` in step with `posicion` and `onkey` of the
 * article, so both public changes run inside `storeTogether`.
 */
#include "database/master/teclados.h"

#include "core/shop/tienda.h"
#include "database/articles/articulos.h"

namespace {

constexpr int nameWidth = 25;

// A key table with what its rows are keyed by.
class Layout {
  public:
    // A counter names itself here, a scale the counter it belongs to. A deleted or unknown owner
    // throws, so the other methods can rely on `counter` and `section`.
    Layout(const Database& shop, const Teclado& keyboard) : shop(shop), keyboard(keyboard) {
        Recordset owner =
            shop.query(scale ? "select codi_ident,secc_maqui from equipos where borrado=0 and numero_eqp=?"
                             : "select codi_ident,secc_maqui from seccion where borrado=0 and codi_ident=?",
                       {ownerNumber});
        if (owner.eof()) throw DatabaseError(DatabaseError::NoCurrentRow, "no existe el mostrador o equipo");
        counter = int(owner[0].whole());
        section = int(owner[1].whole());
    }

    // Both bounds are included, and a key without an article is absent from the map.
    QMap<int, ArticuloEnTecla> read(int first, int last) const {
        QMap<int, ArticuloEnTecla> keys;
        // Of several on one key the last one stays.
        const auto take = [&](Recordset rows) {
            for (Recordset& row : rows)
                keys[int(row[0].whole())] = {int(row[1].whole()), int(row[2].whole()),
                                             row[3].text().left(nameWidth).trimmed()};
        };
        if (scale) {
            keys = ofCounter().read(first, last);
            // An article with a key of its own on this scale leaves its counter's key here. With
            // article 20 on the counter's key 3 and the scale's key 7, only 7 shows it.
            keys.removeIf([&](const auto& key) { return isOwn(key.value().codigo); });
        } else {
            take(byPosition(first, last));
        }
        if (keyboard.porPosicion) return keys;
        // Own rows overwrite what was found so far. Where the article is no longer live, the join
        // gives nulls and the PLU and name kept in the key's row are used.
        take(shop.query(
            "select t.codi_tec,t.codigo,ifnull(a.plu,t.plu),ifnull(a.des_plu1,t.desc_plu) from"
            " (select rowid as fila,* from teclas where borrado=0 and codigo<>0 and codi_tec between ? and "
            "?" +
                own() + ") t left join articulo a on a.codigo=t.codigo and a.borrado=0 order by t.fila",
            {first, last, keyboard.tabla, ownerNumber}));
        return keys;
    }

    // Moves the article onto the key: the former holders are taken off, its other keys in this
    // table deleted, and the key's row written last.
    ResultadoTecla place(int key, int number, bool byPlu) const {
        RegArticulo article;
        (byPlu ? article.plu : article.codigo) = number;
        if (byPlu) article.codi_ident = counter;
        if (number == 0 || !LeerArticulo(article)) return ResultadoTecla::SinArticulo;

        // Read before the new position is stored: by then the new article could itself be found on
        // the key by position, and with a lower code it would hide the former one.
        QList<int> former = articlesOn(key);
        former.removeAll(article.codigo);
        // Refuses an unknown article or one of another family. It comes ahead of the other writes
        // because a refusal is returned, not thrown, and must leave nothing half changed.
        const ResultadoTecla result = AsignarPosicionArticulo(record(key, article.codigo), false);
        if (result != ResultadoTecla::Hecho) return result;
        // Has to precede `writeKey`, which reuses the key's live row: once that row names the new
        // article, `takeOff` can't find the former one by it.
        for (const int code : std::as_const(former)) takeOff(code);
        deleteKeysOf(article.codigo);
        writeKey(key, article);
        // Without `onkey` its next change of price would take it off the key.
        shop.execute("update articulo set onkey=-1,tran_plu=? where codigo=? and borrado=0",
                     {PorEnviar, article.codigo});
        return result;
    }

    void empty(int key) const {
        for (const int code : articlesOn(key)) takeOff(code);
    }

  private:
    // Its counter may be deleted: the first scale outlasts it.
    explicit Layout(const Layout* ofScale)
        : shop(ofScale->shop),
          keyboard{{.mostrador = ofScale->counter}, ofScale->keyboard.tabla},
          counter(ofScale->counter),
          section(ofScale->section) {}

    // A scale shows its counter's keys, apart from those articles that have one of its own.
    Layout ofCounter() const { return Layout(this); }

    // Its values: the table and `ownerNumber`.
    QString own() const { return " and tabla=? and " + TeclasPropias(scale != 0); }

    // Only one of `numero_eqp` and `mostrador` is set, since `BorrarTecla` refuses a record with
    // both.
    RegTecla record(int key, int code) const {
        return {.numero_eqp = scale,
                .mostrador = scale ? 0 : counter,
                .tabla = keyboard.tabla,
                .codi_tec = key,
                .codigo = code,
                .grupo = section};
    }

    // The lowest code comes last.
    Recordset byPosition(int first, int last) const {
        // By position, all live counters of the section count, whatever `teclas` holds. Otherwise
        // only this counter's articles do, and one with a live key in any layout is left out.
        const QString whose =
            keyboard.porPosicion
                ? "codi_ident in (select codi_ident from seccion where borrado=0 and secc_maqui=?)"
                : "codi_ident=? and not exists (select 1 from teclas where codigo=a.codigo and borrado=0)";
        // With articles 30 and 12 at position 4, 30 is read first and 12 replaces it. The unary
        // plus keeps SQLite from using an index on `codigo` for the sort, leaving it free to pick
        // one for the positions.
        return shop.query(
            "select posicion,codigo,plu,des_plu1 from articulo a where borrado=0 and posicion between ? and ?"
            " and codi_fam=? and " +
                whose + " order by +codigo desc",
            {first, last, keyboard.tabla, keyboard.porPosicion ? section : counter});
    }

    // Values of `column` in this layout's live rows where `known` equals `value`. Both names go
    // into the SQL text, as columns can't be bound, so pass literals. A duplicate row gives a
    // duplicate number.
    QList<int> numbers(const char* column, const char* known, int value) const {
        QList<int> found;
        for (Recordset& row :
             shop.query(u"select %1 from teclas where borrado=0 and codigo<>0 and %2=?"_qs.arg(
                            QLatin1String(column), QLatin1String(known)) +
                            own(),
                        {value, keyboard.tabla, ownerNumber}))
            found.append(int(row[0].whole()));
        return found;
    }

    // Imports can leave more than one row for a key.
    QList<int> articlesOn(int key) const {
        // Own rows come first; only a key without them falls back, on a scale to its counter's
        // layout, on a counter to the position. This must agree with `read`, or a change would hit
        // another article than the one shown.
        QList<int> codes = keyboard.porPosicion ? QList<int>() : numbers("codigo", "codi_tec", key);
        if (!codes.isEmpty()) return codes;
        if (scale) {
            codes = ofCounter().articlesOn(key);
            codes.removeIf([&](int code) { return isOwn(code); });
            return codes;
        }
        // Each pass replaces the list, so just the lowest code is left, the same one that `read`
        // shows.
        for (Recordset& row : byPosition(key, key)) codes = {int(row["codigo"].whole())};
        return codes;
    }

    void deleteKeysOf(int code) const {
        // `numbers` gives a key once for each of its rows, so two rows for the same key and
        // article get two calls, each marking one.
        for (const int key : numbers("codi_tec", "codigo", code)) BorrarTecla(record(key, code));
    }

    bool isOwn(int code) const { return !numbers("codi_tec", "codigo", code).isEmpty(); }

    void takeOff(int code) const {
        // An article that the scale merely shows from its counter is taken off the counter's
        // layout, and so disappears from the other scales that show it from there.
        if (scale && !isOwn(code)) return ofCounter().takeOff(code);
        deleteKeysOf(code);
        // Runs after the deletion, or it would find the row that is just leaving. If the article
        // was on key 9 of a scale and still has key 3 on a counter, its position becomes 3 and it
        // stays on the keyboard; with no key left, both fields become 0.
        Recordset other = shop.query(
            "select * from teclas where codigo=?1 and borrado=0 and"
            " tabla=(select codi_fam from articulo where codigo=?1 and borrado=0)",
            {code});
        const bool stays = !other.eof();
        shop.execute("update articulo set posicion=?,onkey=?,tran_plu=? where codigo=? and borrado=0",
                     {stays ? int(other["codi_tec"].whole()) : 0, stays, PorEnviar, code});
        if (stays) storeRow(other, {{"tran_tec", PorEnviar}});
    }

    // Live rows sort first, then deleted ones, so a deleted key is revived and a row is added only
    // if the key never had one. For a counter `numero_eqp` is stored as null, which
    // `TeclasPropias` reads as 0.
    void writeKey(int key, const RegArticulo& article) const {
        Recordset row = shop.query("select * from teclas where codi_tec=?" + own() + " order by borrado<>0",
                                   {key, keyboard.tabla, ownerNumber});
        storeRow(row, {{"codi_ident", counter},
                       {"secc_maqui", section},
                       {"numero_eqp", scale ? Value(scale) : Value()},
                       {"tabla", keyboard.tabla},
                       {"codi_tec", key},
                       {"codigo", article.codigo},
                       {"plu", article.plu},
                       {"desc_plu", article.des_plu[0].left(nameWidth)},
                       {"tran_tecKD40", QString::number(section)},
                       {"prog_tec", "VEKTA"},
                       {"secc_eqp", false},
                       {"borrado", false},
                       {"tran_tec", PorEnviar}});
    }

    const Database shop;
    const Teclado keyboard;
    // This and `ownerNumber` are computed from `keyboard` and must stay declared after it, as
    // members are initialised in that order. Zero means a counter's layout.
    const int scale = keyboard.destino.equipo;
    const int ownerNumber = scale ? scale : keyboard.destino.mostrador;
    int counter = 0, section = 0;
};

}  // namespace

QMap<int, ArticuloEnTecla> LeerTeclas(const Teclado& teclado, int primera, int ultima) {
    return Layout(Tienda(), teclado).read(primera, ultima);
}

ResultadoTecla PonerEnTecla(const Teclado& teclado, int tecla, int numero, bool porPlu) {
    return storeTogether(
        [&](const Database& shop) { return Layout(shop, teclado).place(tecla, numero, porPlu); });
}

void VaciarTecla(const Teclado& teclado, int tecla) {
    storeTogether([&](const Database& shop) { Layout(shop, teclado).empty(tecla); });
}

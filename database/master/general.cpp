/*
 * Marks or empties groups of tables by a mode number. Two lists of rules say which tables belong
 * to which mode, and markOrErase() runs the matching ones, passing over tables that the shop
 * lacks. Emptying everything goes another way: a new database is built and takes the place of the
 * old one. After success the first counter is saved through Areas, after a failed replacement the
 * user gets a message.
 */
#include "database/master/general.h"

#include "core/log/log.h"
#include "core/shop/tienda.h"
#include "core/state/areas.h"
#include "core/texts/textos.h"
#include "database/archive/moverows.h"
#include "database/schema/tables.h"
#include "platform/data/filecare.h"
#include "platform/doors/doors.h"

namespace {

// subsec, familia, cabley, publi and textlibre belong to the older format; most shops lack them.

struct Marking {
    // `marks` and `rows` become the SET and WHERE parts of an update; without `rows` it reaches
    // the live rows only.
    QList<int> modes;
    const char* table;
    const char* marks;
    const char* rows = "borrado=0";
};

// Of equipos only the deleted rows are marked, because a live scale must not be marked for sending
// by itself.
const QList<Marking>& markings() {
    static const QList<Marking> list{
        {{0, 1, 4}, "seccion", "tran_sec='', tran_secKD40=''"},
        {{0, 1, 4}, "equipos", "tran_eqp=''", "borrado<>0"},
        {{0, 1, 2}, "subsec", "tran_sub=''"},
        {{0, 1, 2}, "familia", "tran_fam=''"},
        {{0, 1, 2},
         "articulo",
         "tran_plu='', tran_pluKD40='', tran_texto='', tran_textoKD40='',"
         " tran_tx1='', tran_tx1KD40='', tran_cb='', tran_cbKD40=''"},
        {{0, 1, 2}, "tramos", "tran_tramo=''"},
        // The keys of the Weylo scales keep their group in tran_tecKD40: it is no mark there.
        {{0, 1, 2, 24},
         "teclas",
         "tran_tec='', tran_tecKD40=case prog_tec when 'VEKTA' then tran_tecKD40 else '' end"},
    };
    return list;
}

// The default condition "1" is true for every row, so the whole table is emptied.
struct Erasing {
    QList<int> modes;
    const char* table;
    const char* rows = "1";
};

const QList<Erasing>& erasings() {
    // Mode 4 empties equipos, but takes from the other tables only the rows that bear a scale
    // number; rows with 0 stay.
    constexpr const char* ofOneScale = "numero_eqp<>0";
    static const QList<Erasing> list{
        {{1}, "seccion"},
        {{1, 2}, "articulo"},
        {{1, 2}, "tramos"},
        {{1, 2}, "subsec"},
        {{1, 2}, "familia"},
        {{1, 5}, "cabley"},
        {{1, 9}, "codbar"},
        {{1, 5}, "publi"},
        {{1, 3}, "vendedor"},
        {{1, 4}, "equipos"},
        {{1}, "textlibre"},
        {{1, 2, 24}, "teclas"},
        {{2}, "lintxt2040"},
        {{7}, "cabecera"},
        {{7}, "tickets"},
        {{4}, "cabley", ofOneScale},
        {{4}, "codbar", ofOneScale},
        {{4}, "publi", ofOneScale},
        {{4}, "textlibre", ofOneScale},
    };
    return list;
}

// The tickets go on purpose, so the scales may still be rid of them.
void buildEmptyShop(const Database& empty) {
    CrearTablas(empty);
    // A fault while copying is caught here, so that it does not stop buildDatabase(); the new shop
    // then lacks what was not copied.
    try {
        const AttachedFile former(empty, Rutas.RutaBaseDatos, true);
        copyRows(former.file(), former.host(), {{.table = "recibos"}});
        // The scales have these numbers.
        copyRows(former.file(), former.host(),
                 {{.table = "seccion", .where = "borrado=0", .lacking = TableRows::Leave}});
    } catch (const DatabaseError& error) {
        EscribirLog("recibos, seccion: " + error.description);  // a damaged file is replaced all the same
    }
}

bool replaceShop() {
    try {
        // The same path names the database to replace and, in buildEmptyShop(), the source of the
        // copied rows. The old file must therefore stay in place until the new one is filled.
        buildDatabase(Rutas.RutaBaseDatos, buildEmptyShop);
        return true;
    } catch (const DatabaseError& error) {
        EscribirLog(error.description);
        return false;
    }
}

bool markOrErase(int modo, bool borrar, const std::function<void()>& IniciarMonitor) {
    const SistemaOcupado ocupado;
    // Called before any table is touched, for marking too; an empty function would throw here.
    IniciarMonitor();
    // Must be decided first: erasings() has no entry for mode 0, so the loop below would delete
    // nothing.
    if (borrar && modo == 0) return replaceShop();
    return storeTogether([&](const Database& shop) {
        if (borrar) {
            for (const Erasing& part : erasings())
                if (part.modes.contains(modo) && shop.hasTable(part.table))
                    shop.execute(u"delete from %1 where %2"_qs.arg(part.table, part.rows));
        } else {
            for (const Marking& part : markings())
                if (part.modes.contains(modo) && shop.hasTable(part.table))
                    shop.execute(u"update %1 set %2 where %3"_qs.arg(part.table, part.marks, part.rows));
        }
        return true;
    });
}

}  // namespace

bool MarcarOBorrarGeneral(int modo, bool borrar, const std::function<void()>& IniciarMonitor) {
    if (markOrErase(modo, borrar, IniciarMonitor)) {
        Areas.GuardarPrimerMostrador();
        return true;
    }
    showMessage(LeerTextoIdioma(Txt::BaseNoBorrable), Icon::Critical);
    return false;
}

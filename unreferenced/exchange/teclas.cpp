/*
 * Imports key assignments from lines of fixed width into the table `teclas`. ImportarTeclas waits
 * for the file's writer, notes the file's stamp and lets storeLines pass each line through a Lotes
 * object to store, which replaces or retires the row of that key and has the articles concerned
 * sent again. The file is deleted only after the last line went through and if nobody changed it
 * meanwhile.
 */
#include "unreferenced/exchange/teclas.h"

#include <QFileInfo>

#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/shop/lotes.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/articles/filaarticulo.h"
#include "interchange/exchange/procesador.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace {

constexpr int lineSize = 13;
// Each field is a start, counted from 1, and a length. "0102005000123" reads as counter 1, table
// 2, key 5, article 123; the last field ends at 8 + 6 - 1 = 13, the line size.
constexpr Campo counterField{1, 2}, tableField{3, 2}, keyField{5, 3}, articleField{8, 6};

void store(const Database& shop, const QString& line) {
    const int counter = entero(line, counterField), table = entero(line, tableField),
              key = entero(line, keyField), article = entero(line, articleField, 999999);
    const QString group = QString::number(counter);
    const QString ofKey = " from teclas where secc_maqui=? and codi_tec=? and tabla=? and tran_teckd40=?";
    const Values place{counter, key, table, group};
    const QString shown = u"Sec.:%1 Tabla:%2 Tecla:%3"_qs.arg(counter).arg(table).arg(key);
    // The article that the key has now is read before the row is changed or deleted, since
    // afterwards it could not be found for resending.
    const Value former = shop.value("select codigo" + ofKey + " and borrado=0", place);
    // Article 0 means that the key is taken away. Its row stays, marked as deleted, and a key
    // without a row is left alone.
    if (article == 0) {
        Recordset row = shop.query("select *" + ofKey, place);
        if (!row.eof()) storeRow(row, {{"borrado", true}});
        ReenviarConTeclas(shop, former);
        return MostrarLinea(shown + " Baja.");
    }
    // This also removes a row marked as deleted, so the new row is the only one for its place.
    shop.execute("delete" + ofKey, place);
    if (former.whole() != article) ReenviarConTeclas(shop, former);
    Recordset named = ArticuloVivoOBorrado(shop, article);
    const QString name = named.eof() ? "" : named["des_plu1"].text();
    // The condition selects no row; the empty result serves storeRow as the place for a new one.
    Recordset row = shop.query("select * from teclas where 0");
    storeRow(row, {{"codi_ident", counter},
                   {"secc_maqui", counter},
                   {"tran_teckd40", group},
                   {"codigo", article},
                   {"plu", 0},
                   {"desc_plu", name.left(25)},
                   {"secc_eqp", false},
                   {"numero_eqp", 0},
                   {"tabla", table},
                   {"codi_tec", key},
                   {"prog_tec", "VEKTA"},
                   {"tran_tec", NoEnviado},
                   {"borrado", false}});
    MostrarLinea(shown + " Cod.:" + QString::number(article));
}

// The lines up to the first fault.
bool storeLines(const QStringList& lines) {
    const Database shop = Tienda();
    Lotes groups(shop);
    for (const QString& line : lines) {
        if (line.size() != lineSize) {
            // A line of another length does not stop the import, and an empty one is not even
            // logged.
            if (!line.isEmpty()) EscribirLog("Tecla omitida, la línea no tiene 13 caracteres: " + line);
            continue;
        }
        const auto [stored, fault] = groups.cada([&] {
            store(shop, line);
            return true;
        });
        if (stored) continue;
        EscribirLog("Error: " + line + " --> " + fault);
        // The groups are closed on this way out too, so that the lines before the fault stay
        // stored.
        groups.terminar();
        return false;
    }
    groups.terminar();
    return true;
}

}  // namespace

bool ImportarTeclas(const QString& fichero) {
    const QString file = resolvePath(fichero);
    if (!isPlainFile(file) || QFileInfo(file).size() == 0) return true;
    const VentanaGlobalDat window("Leyendo Teclas...");
    MostrarLinea("Leyendo Archivo ...");
    try {
        EsperarEscritor(file);
        // The stamp is taken before reading. Were it taken later, lines written in between would
        // go unnoticed and be deleted unread.
        const FileStamp read(file);
        if (!storeLines(readTextLines(file))) return false;
        if (!isUntouched(file, read)) throw FileError(file, "ha cambiado entretanto");
        removeFile(file);
        return true;
    } catch (const DatabaseError& error) {
        EscribirLog("Error:" + QString::number(error.number) + " --> " + error.description);
    } catch (const FileError& error) {
        EscribirLog(QString("Error: --> ") + error.what());
    }
    return false;
}

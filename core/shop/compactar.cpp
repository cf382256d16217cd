/*
 * Decides whether the shop database is rewritten without its free pages. The refusals that need no
 * database come first, then the share of free pages is measured; a Failure on the way is logged
 * and not passed on.
 */
#include "core/shop/compactar.h"

#include "core/log/log.h"
#include "core/shop/ficheros.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "platform/data/database.h"
#include "platform/data/filecare.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/numbers.h"

namespace {

bool isSwitchedOff() {
    for (const char* name : {"service.exe", "vendrapix.exe", "nocompacta", "tesselserver.exe"})
        if (!findProgram(besideProgram(name)).isEmpty()) return true;
    return false;
}

// Else a job that has deleted a few rows would write a large shop anew, to win nothing.
bool isWorthwhile() {
    // More than one page in 20 must be free: of 1000 pages 50 aren't enough, 51 are.
    constexpr int worthwhilePart = 20;
    const Database shop = Tienda();
    return shop.value("PRAGMA freelist_count").whole() * worthwhilePart >
           shop.value("PRAGMA page_count").whole();
}

// Counts the calls in the shop's folder.
bool isShopsTurn() {
    constexpr int skipped = 10;
    const QString path = CarpetaTienda() + "/compact.txt";
    const double calls = isPlainFile(path) ? roundHalfEven(leadingNumber(readTextLines(path).value(0))) : 0;
    // From a missing file ten calls write 1 to 10 and answer False; the eleventh reads 10, writes
    // 0 and answers True.
    const bool turn = calls >= skipped;
    replaceTextLines(path, {turn ? "0" : plainNumber(calls + 1)});
    return turn;
}

}  // namespace

void CompactarBaseDatos() {
    if (Rutas.RutaBaseDatos.isEmpty() || isSwitchedOff()) return;
    const SistemaOcupado busy;
    try {
        // The turn is used up even when the next test finds nothing worth doing.
        if (Estado.ModoMultitienda && !isShopsTurn()) return;
        if (isWorthwhile()) compactDatabase(Rutas.RutaBaseDatos);
    } catch (const Failure& error) {
        EscribirLog("CompactarBaseDatos: " + QString::fromUtf8(error.what()));
    }
}

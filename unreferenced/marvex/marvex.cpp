/*
 * Exports one day's sales to a file for each shop and records the end with a marker file.
 * ExportarMarvex removes the old marker, exportShops goes through the shops with one running file
 * number, and exportShop writes header and details. A shop that fails is logged by attempt and
 * does not keep the others from their turn, but the marker is then not placed.
 */
#include "unreferenced/marvex/marvex.h"

#include "core/log/log.h"
#include "core/shop/grupos.h"
#include "platform/data/scan.h"
#include "platform/files/filewriter.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/records.h"
#include "platform/text/regional.h"
#include "unreferenced/marvex/registros.h"

namespace {

constexpr const char *counterFile = "marvexnum.txt", *folderFile = "marvexpath.txt", *endMarker = "marvexfin";

QString firstLine(const char* name) { return trimBlanks(readTextLines(besideProgram(name)).value(0)); }

QString outputFolder() {
    // Both a missing file and a blank first line lead to the program's own folder.
    const QString named = hasMarker(folderFile) ? firstLine(folderFile) : QString();
    return named.isEmpty() ? programFolder() : named;
}

// Read once, so that the header's total is that of the details, whoever collects meanwhile.
QList<VentaMarvex> salesOf(const TiendaGrupo& shop, QDate day) {
    QList<VentaMarvex> sales;
    for (const Values& row :
         Scan(Database::open(shop.baseDatos(), true),
              "select codigo, peso, unidades, pesetas, tipo_iva from gtarti where fecha=? order by codigo",
              {day}))
        sales.append({row[0].number(), row[1].number(), row[2].number(), row[3].number(), row[4].number()});
    return sales;
}

// True: it had sales. Without any its file is left empty.
bool exportShop(const TiendaGrupo& shop, QDate day, const QString& folder, double number,
                const AvanceMarvex& progress) {
    const QString base = resolvePath(folder, "datos3" + QString::number(shop.tienda));
    progress.tienda(shop.tienda);
    EscribirLog(base + " Tienda:" + QString::number(shop.tienda));

    const QList<VentaMarvex> sales = salesOf(shop, day);
    double total = 0;
    for (const VentaMarvex& sale : sales) total += sale.pesetas;
    total = roundHalfUp(total, 6);  // sales and returns that cancel out leave a trace in a double

    const QString name = base + ".dat";
    FileWriter file(name);
    // The header carries the total, which is why all sales are summed before the first line is
    // written.
    if (total != 0) {
        const RegistrosMarvex records{shop.tienda, number, hasMarker("080418.txt")};
        file.writeLine(records.cabecera(day, QTime::currentTime(), total));
        PumpClock clock;
        for (int written = 0; const VentaMarvex& sale : sales) {
            file.writeLine(records.detalle(sale));
            progress.registros(++written);
            clock.step();
        }
    }
    file.flush();
    // Copied before the commit, the .bak holds the preceding .dat and not the one just written.
    if (isPlainFile(name)) copyFile(name, base + ".bak");
    file.commit();
    return total != 0;
}

bool attempt(const QString& what, const std::function<void()>& work) {
    try {
        work();
        return true;
    } catch (const std::exception& error) {
        EscribirLog(what + ": " + error.what());
        return false;
    }
}

// False: a shop failed.
bool exportShops(QDate day, const AvanceMarvex& progress) {
    const QString folder = outputFolder();
    const bool numberForEach = hasMarker("marvexincre.txt");
    double number = leadingNumber(firstLine(counterFile));
    bool anySales = false, allWritten = true;
    for (const TiendaGrupo& shop : LeerGrupos()) {
        if (shop.tienda == 0 || !isPlainFile(shop.baseDatos())) continue;
        // The &= runs attempt for each shop; a short-circuiting && would skip all shops after the
        // first failure.
        allWritten &= attempt("Marvex, tienda " + QString::number(shop.tienda), [&] {
            anySales |= exportShop(shop, day, folder, number, progress);
            // Reached only when the shop's export did not throw, so a failed shop's number goes to
            // the next one.
            if (numberForEach) ++number;
        });
    }
    // Starting at 7 with three successful shops, a number for each gives 7, 8 and 9 and stores 10;
    // one number for all gives 7 and stores 8. Without sales in any shop the stored number stays.
    if (anySales)
        replaceTextLines(besideProgram(counterFile),
                         {NumeroFicheroMarvex(numberForEach ? number : number + 1)});
    return allWritten;
}

}  // namespace

void ExportarMarvex(const AvanceMarvex& avance) {
    const std::optional<QDate> day = regional().readDate(FechaMarvex);
    // A date that cannot be read ends the run before the old end marker is touched.
    if (!day) return EscribirLog(u"Marvex: fecha no válida \"%1\""_qs.arg(FechaMarvex));
    attempt("Marvex", [&] {
        removeFile(besideProgram(endMarker));
        const bool configured = hasMarker(counterFile) && hasMarker("tiendas.mdb");
        // Without the counter file or the shop database there is nothing to export, and the marker
        // is placed at once.
        if (!configured || exportShops(*day, avance)) placeMarker(besideProgram(endMarker));
    });
}

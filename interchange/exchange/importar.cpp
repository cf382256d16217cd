/*
 * Reads `global.dat` into the shop in use. Each line is classified first: family lines are stored
 * at once, the others wait in lists until the whole file is sorted and then go to
 * ProcesarGlobalDat. Lines that can't be used are counted and handed to RechazarLinea, and the
 * import goes on. Errors of the database or of the file end it as Interrumpido, and so does a file
 * that changed while it was being read and stored.
 */
#include "core/log/log.h"
#include "core/shop/escritor.h"
#include "core/shop/lotes.h"
#include "core/shop/plu.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/master/familias.h"
#include "database/upgrade/nulos.h"
#include "importcontrol/formats/dispatch.h"
#include "interchange/exchange/familia.h"
#include "interchange/exchange/formato.h"
#include "platform/files/filestamp.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/lines.h"
#include "platform/text/utf8.h"

namespace {

// Other lines are known by their length. A tariff's price may be cut off, a customer, and the number of a
// seller who goes.
bool mayBeCut(const QStringList& lines) {
    // The list must not be empty; read() checks that before it asks.
    const QString& line = lines.last();
    QStringList customers;
    for (const QString& other : lines)
        if (other.startsWith(u'C')) customers.append(other.mid(2));
    // If the last line is a customer, it is also the last entry of `customers`, so it is measured
    // against the length that all customers of this file suggest. An X line counts as possibly cut
    // below 16 characters. G1 and H1 lines have no length to go by and always count as possibly
    // cut.
    return (line.startsWith(u'X') && line.size() < 16) || line.startsWith(u"G1") || line.startsWith(u"H1") ||
           (line.startsWith(u'C') && customers.last().size() < wholeCustomer(customers));
}

class Import {
  public:
    explicit Import(const ArticulosFueraDeLinea& fueraDeLinea) : lists{.fueraDeLinea = fueraDeLinea} {}

    int refused = 0;

    void read(const QString& text) {
        VaciarRechazos();
        QStringList lines = splitLines(text);
        // The doubtful line leaves the list before the sorting, so that half a price or half a
        // customer is never stored. A last line of another kind goes on to sort() even without its
        // line end.
        if (!lastLineIsEnded(text) && !lines.isEmpty() && mayBeCut(lines))
            refuse(lines.takeLast().mid(1), "el fichero está cortado, o a su última línea le falta el fin");
        for (const QString& line : lines) sort(line);
        // The groups of the family lines end here, before ProcesarGlobalDat opens groups of its
        // own on the shop.
        groups.terminar();
        refused += ProcesarGlobalDat(lists);
    }

  private:
    void sort(const QString& line) {
        const ClaseLinea kind = ClasificarLinea(line);
        // A line of one character stays whole, as without its letter nothing would be left to show
        // or refuse.
        const QString rest = line.size() < 2 ? line : line.mid(1);
        // Lines that lead to nothing are passed over silently, even in UTF-8; of the others, one
        // in UTF-8 is refused before it reaches a list or a family.
        if (kind.destino != DestinoLinea::Nada && isUtf8(line)) return refuse(rest, utf8Refusal);
        switch (kind.destino) {
            case DestinoLinea::Lista:
                lists.lineas[kind.lista].append(line);
                break;
            case DestinoLinea::Nada:
                break;
            case DestinoLinea::Familia:
            case DestinoLinea::FamiliaAntigua:
                family(line, kind.destino);
                break;
            // Such a line is shown in the window and then refused like an unknown one, which is
            // only refused.
            case DestinoLinea::SinAccion:
                MostrarLinea("NOK --> " + rest);
                [[fallthrough]];
            case DestinoLinea::Desconocida:
                refuse(rest);
        }
    }

    void family(const QString& line, DestinoLinea kind) {
        const bool older = kind == DestinoLinea::FamiliaAntigua;
        // The function given to cada() always returns true, so a refusal here can only come from
        // cada() itself, together with its reason.
        const auto [done, reason] = groups.cada([&] {
            older ? ImportarFamiliaAntigua(line) : ImportarFamilia(line);
            return true;
        });
        if (!done) return refuse(line.mid(1), reason);
        // Families in the older form are stored without a note in the refused lines and without a
        // line in the window.
        if (older) return;
        // The file of refused lines also tells which families were handled.
        AnotarRechazo(line);
        MostrarLinea("FAM." + QString(12, u' ') + line.mid(1));
    }

    void refuse(const QString& text, const QString& reason = {}) {
        ++refused;
        RechazarLinea(text, reason);
    }

    // Must stand before `groups`, which is built from it: members are initialised in the order of
    // their declaration.
    const Database shop = Tienda();
    Lotes groups{shop};
    ListasGlobalDat lists;
};

ResultadoGlobalDat import(const ArticulosFueraDeLinea& fueraDeLinea) {
    const QString file = besideProgram("global.dat");
    if (!isPlainFile(file)) {
        MostrarLinea("No se encontró el archivo");
        return ResultadoGlobalDat::SinFichero;
    }
    // Both the log and the window get the text, and the caller only has to return the result.
    const auto interrupted = [](int number, const QString& description) {
        const QString text = "Error:" + QString::number(number) + " --> " + description;
        EscribirLog(text);
        MostrarLinea(text);
        return ResultadoGlobalDat::Interrumpido;
    };
    try {
        // The wait comes before the stamp, and the stamp before the reading. Any change after the
        // stamp is then noticed below, even one that happens while the file is read.
        EsperarEscritor(file);
        const FileStamp before(file);
        Import run(fueraDeLinea);
        run.read(readText(file));
        // The records read have been processed by now and are not taken back. The result only
        // tells the caller to keep the file, so that a second import brings in the newer contents.
        if (!isUntouched(file, before)) return interrupted(ErrorFichero, "global.dat ha cambiado entretanto");
        return run.refused ? ResultadoGlobalDat::ConRechazos : ResultadoGlobalDat::Hecho;
    } catch (const DatabaseError& error) {
        return interrupted(error.number, error.description);
    } catch (const FileError& error) {
        return interrupted(ErrorFichero, QString::fromUtf8(error.what()));
    }
}

}  // namespace

// `busy` and the window last until the function returns, so they also cover the work after the
// import. That work is done after every result, even without a file or after an interruption,
// because import() turns database and file errors into a result. With ModoUpper no window is
// opened.
ResultadoGlobalDat ImportarGlobalDat(const ArticulosFueraDeLinea& fueraDeLinea) {
    const SistemaOcupado busy;
    std::optional<VentanaGlobalDat> window;
    if (!Marcas.ModoUpper) {
        window.emplace("GLOBAL.DAT");
        MostrarLinea("Leyendo Archivo ...");
    }
    const ResultadoGlobalDat result = import(fueraDeLinea);
    CorregirNulos();
    if (hasMarker("asign.tst")) AsignarPosicionesFamilias();
    return result;
}

/*
 * Imports the article file and its relatives, the additional file and the two key files.
 * ImportarFicheroArticulos() prepares the run, reads layout and data, and ends the run with a
 * status of its own if either can't be used. ArticleFile then takes line after line as a wipe, a
 * key, a removal or an article, and gathers the codes it has seen. If the file replaces the whole
 * stock, the articles that it didn't name are removed at the end, which is why the gathered codes
 * must be complete.
 */
#include "importcontrol/formats/articlefile.h"

#include "database/articles/filaarticulo.h"
#include "importcontrol/articles/articles.h"
#include "importcontrol/formats/converters.h"
#include "importcontrol/formats/dispatch.h"
#include "importcontrol/formats/layoutline.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

using enum CampoImport;

namespace {

constexpr int wipeCounter = 999, wipeCode = 999999;
// It goes into the set of given codes when a line names no article, and removeOthers() stops at
// it.
constexpr int unreadable = std::numeric_limits<int>::min();  // in place of a code

class ArticleFile {
  public:
    ArticleFile(ImportRun& run, const Layout& layout) : run(run), reader(run, layout, {true, additional}) {}

    void takeAll(const std::vector<FileLines>& parts, const std::optional<QSet<int>>& replacesAllBut) {
        // An empty set also means replacing, with no article spared; only a missing one means that
        // the file just adds and changes.
        wipes = replacesAllBut.has_value();
        // Found out before the first line is taken, because store() already needs it to decide
        // what is stored afresh.
        isWhole = std::ranges::all_of(parts, [&](const FileLines& part) { return reader.isComplete(part); });
        takeLines(parts);
        if (wipes) removeOthers(given + givenBefore + replacesAllBut.value_or(QSet<int>()));
    }

  private:
    void takeLines(const std::vector<FileLines>& parts) {
        const QString label = run.background ? QString() : TextoImport(TxtImport::Linea);
        for (const FileLines& part : parts) {
            // Codes of earlier parts are put aside, where a wipe line can't clear them. If part 1
            // gives 7 and part 2 wipes and then gives 8, both 7 and 8 stay.
            givenBefore += std::exchange(given, {});
            run.forEachLine(part, wholeLength(part), label, [&](const QString& line) { take(line); });
        }
    }

    int wholeLength(const FileLines& part) const {
        // 0 where the part has its end mark or no lines. Otherwise the last line may be cut off,
        // and the length it should have depends on its kind, as a removal has a length of its own.
        if (part.ended || part.lines.isEmpty()) return 0;
        const bool deletes = deletesArticle(reader.read(part.lines.last()));
        return deletes ? reader.deletionLength() : reader.wholeLength(part.lines);
    }

    void take(const QString& line) {
        if (isBlank(line)) return;
        RegArticuloImport record = reader.read(line);
        if (!record.named) given.insert(unreadable);
        if (record.whole(MOS) == wipeCounter && record.whole(COD) == wipeCode) {
            runWipeConverter(run);
            wipes = true;
            // Codes given before the wipe line in this part no longer protect their articles; they
            // have to come again after it.
            given.clear();
        } else if (keyFile || keyOrderFile) {
            bool taken = true;
            // A line that fails in here leaves `taken` true, so that it isn't counted once more
            // below.
            run.store([&] {
                if (!record.fault.isEmpty()) throw LineaErronea(record.fault);
                taken = keyFile ? storeKeyLine(record) : storeKeyOfArticle(record);
            });
            if (!taken) run.countRefused();
        } else if (deletesArticle(record)) {
            remove(line, record);
        } else {
            store(line, record);
        }
    }

    // A removal is either marked with 2 or has neither price nor text. The second form needs a
    // line without a fault, or a misread price could take an article off sale. Additional and key
    // files remove nothing.
    bool deletesArticle(const RegArticuloImport& record) const {
        if (additional || keyFile || keyOrderFile || !record.named) return false;
        if (record.whole(BAJA) == 2) return true;
        return record.fault.isEmpty() && record.number(PRC) == 0 && isBlank(record.text(TXT));
    }

    // Not before the whole file is there: what a growing one lacks stays on sale.
    void removeOthers(const QSet<int>& staying) {
        if (!isWhole) return run.objectTo(mayLackLines);
        // The line without a code may have meant any article, so none can be said to be missing.
        if (staying.contains(unreadable))
            return run.objectTo("hay líneas sin código de artículo: no se quita ninguno");
        if (!run.filesStoodStill()) return run.objectTo("ha cambiado: no se quita ningún artículo");
        QStringList gone;
        // The removed articles are listed only after the step that removes them is through.
        run.store([&] { gone = DarDeBajaLosDemas(run.shop, staying); });
        for (const QString& line : gone) run.list(line);
    }

    void remove(const QString& line, RegArticuloImport& record) {
        bool found = false;
        run.store([&] { found = DarDeBajaArticulo(run, record); });
        run.logResult(line + " --> 99");
        // No match while the code is live means that the line named another counter, and it is
        // refused. If the article isn't live there was nothing to take away, and that is no fault.
        if (found)
            run.list(listLine(record.whole(COD), record.whole(PLU), "BAJA"));
        else if (!ArticuloVivo(run.shop, record.whole(COD)).eof())
            run.refuse(u"baja sin efecto: no existe el mostrador %1"_qs.arg(record.whole(MOS)));
    }

    void store(const QString& line, RegArticuloImport& record) {
        ArticleLine article(run, record, additional);
        // Holds for the first line of an article in a whole file that wipes. A second line with
        // the same code finds it among the given ones and changes the article like any other.
        article.afresh =
            wipes && isWhole && !given.contains(article.code()) && !givenBefore.contains(article.code());
        bool keyTaken = true;
        const auto fault = run.tryStore([&] {
            if (!record.fault.isEmpty()) throw LineaErronea(record.fault);
            GrabarArticuloImportado(article);
            if (!record.given(TLarge)) GrabarLineasTexto2040(article);
            // The key comes last, since AsignarTecla() reads the article that was just saved. A
            // refused article doesn't lose its other keys.
            keyTaken = storeKeyOfArticle(record, article.afresh && !article.refused());
        });
        if (fault) {
            EscribirTraza(run.where() + ": " + *fault);
            // The row for the report may not hold that number either.
            run.tryStore([&] { refuseAsBadData(article); });
        }
        // Also after a fault or a refusal: the file did name the article, and removeOthers() must
        // not take it away for a bad line.
        given.insert(article.code());
        logOutcome(line, article.outcome);
        // An additional file may be the same for all shops of a chain.
        if (article.outcome == Outcome::NotStored) return;
        run.list(listLine(record.whole(COD), record.whole(PLU), article.listWord()));
        // A line counts once, even if both article and key were refused.
        if (article.refused() || !keyTaken) run.countRefused();
    }

    void logOutcome(const QString& line, Outcome outcome) {
        run.logResult(line + " --> " + QString::number(int(outcome)) + u' ' + outcomeText(outcome));
    }

    // These two tell whether the key was taken.
    bool storeKeyLine(const RegArticuloImport& record) {
        const int counter = record.whole(MOS);
        const RegTeclaImport key{counter,
                                 std::max(record.whole(GPC), 0),
                                 std::max(record.whole(JTEC), 0),
                                 record.whole(TEC),
                                 record.whole(COD),
                                 record.whole(PLU),
                                 counter};
        // A key above 0 is assigned, 0 takes the keys away, and a negative one asks for nothing
        // and counts as taken.
        if (key.key < 0) return true;
        return taken(key, key.key > 0 ? AsignarTecla(key, run.shop) : QuitarTeclas(key, run.shop));
    }

    bool storeKeyOfArticle(const RegArticuloImport& record, bool afresh = false) {
        const RegTeclaImport key{record.whole(MOS), 0, record.whole(JTEC), record.whole(TEC),
                                 record.whole(COD)};
        // Key 5 on table 0 assigns; key 0 on table 0 takes away, unless the keys are to be kept.
        // Other pairs, such as key 0 on table 2, leave the keys alone and count as taken.
        const bool assigns = key.key > 0 && key.table >= 0;
        const bool takesAway = key.key == 0 && key.table == 0 && !run.markers.keepsKeys;
        // Old keys go first. If that leaves none for QuitarTeclas(), its NoSuchKey is no refusal.
        if (afresh && (assigns || takesAway)) QuitarOtrasTeclas(key, run.shop);
        if (assigns) return taken(key, AsignarTecla(key, run.shop));
        return !takesAway || taken(key, QuitarTeclas(key, run.shop));
    }

    bool taken(const RegTeclaImport& key, KeyResult result) const {
        const QString refusal = keyRefusal(key, result);
        if (!refusal.isEmpty()) EscribirTraza(run.where() + ": tecla rechazada: " + refusal);
        return refusal.isEmpty();
    }

    ImportRun& run;
    // Members are built in this order: `run` must stand before the names asked of it, and
    // `additional` before `reader`, which is built with it.
    const bool additional = run.name().compare(u"adicional.dat", Qt::CaseInsensitive) == 0;
    const bool keyFile = run.name() == u"tec.dat", keyOrderFile = run.name() == u"ordtec.dat";
    const LineReader reader;
    // A line that wipes marks all articles: what the file doesn't give again leaves at its end.
    // One that may lack its end takes no article away and changes prices like any other.
    bool wipes = false, isWhole = true;
    QSet<int> given, givenBefore;  // codes: of this part since such a line, and of the parts before
};

// Turns a file that can't be read into the end of the run, with the status that the host will see.
// Other exceptions pass through.
template <class Read>
auto readOrEnd(Read read, const char* trace, ExitoImport status) {
    try {
        return read();
    } catch (const FileError& error) {
        EscribirTraza(trace);
        throw RunEnd{status, QString::fromUtf8(error.what())};
    }
}

}  // namespace

void ImportarFicheroArticulos(ImportRun& run, const std::optional<QSet<int>>& replacesAllBut) {
    const QString& home = run.settings.PathKRW;
    if (isPlainFile(resolvePath(home, "tolvano.tlv"))) placeMarker(resolvePath(home, "_articus.tmp"));
    runConverters(run);
    run.openShop();

    const QString layoutFile = layoutPath(home, run.name());
    const Layout layout =
        readOrEnd([&] { return readLayout(layoutFile); }, "Salida por NoExiste1.", ImportSinFormato);
    EscribirTraza(run.background ? "Estado de Back:True" : "Estado de Back:False");
    EscribirTraza("Fichero a importar:" + run.path());
    // Also a file that is refused whole replaces the answer to the last one.
    if (!run.markers.vendrapix && isPlainFile(run.path())) run.openResultLog();
    const std::vector<FileLines> parts = readOrEnd([&] { return run.readParts(ImportDatosErroneos); },
                                                   "Salida por NoExiste2.", ImportSinFichero);
    // Checked only after the data was read, so a missing file is reported as such even when the
    // layout is faulty too.
    if (const QString fault = layoutFault(layout, layoutFile); !fault.isEmpty())
        throw RunEnd{ImportDatosErroneos,
                     fault,
                     {TextoImport(TxtImport::ErrorFormato) + u'\n' + fault, Icon::Critical}};

    const auto gives = [&](const char* code) {
        return std::ranges::count(layout.fields, QLatin1String(code), &LayoutField::code) > 0;
    };
    if (gives("TLarge") && gives("TXT"))
        EscribirTraza(fileName(layoutFile) +
                      ": con TLarge, de los TXT sólo se guarda el nombre de un artículo nuevo");
    ArticleFile(run, layout).takeAll(parts, replacesAllBut);
}

const ImportFormat articleFormat{.read = [](ImportRun& run) { ImportarFicheroArticulos(run); }};

/*
 * Stores the sorted lines of an exchange file. For each processor, in a fixed order, its passes go
 * over its list, and each line runs through the processor's own function inside the groups of
 * Lotes. A refused line is counted and noted, and the next one follows. At the end the shop is
 * compared with its state before the run, and what is newly shared counts as refused too.
 */
#include "core/shop/lotes.h"
#include "core/shop/tienda.h"
#include "core/state/estado.h"
#include "database/master/repetidos.h"
#include "interchange/exchange/procesador.h"

namespace {

// The order matters: text lines look up their article and are refused without one, so the articles
// must be stored before them. The numbers of the lists in the enumeration play no part.
const Procesador* const inOrder[] = {
    &ImportarGlobalDatSecciones,    &ImportarGlobalDatEquipos,    &ImportarGlobalDatCodBar,
    &ImportarGlobalDatVendedores,   &ImportarGlobalDatArticulos,  &ImportarGlobalDatEAN,
    &ImportarGlobalDatTextos,       &ImportarGlobalDatTeclas,     &ImportarGlobalDatImagenes,
    &ImportarGlobalDatEtiquetas,    &ImportarGlobalDatTexto15,    &ImportarGlobalDatPaises,
    &ImportarGlobalDatFichasVacuno, &ImportarGlobalDatTarifas,    &ImportarGlobalDatNutricion,
    &ImportarGlobalDatVitaminas,    &ImportarGlobalDatPosiciones, &ImportarGlobalDatClientes,
};

class Run {
  public:
    // Only a reference is kept, so the caller's lists must outlive the run.
    explicit Run(const ArticulosFueraDeLinea& fueraDeLinea) : fueraDeLinea(fueraDeLinea) {}

    int refused = 0;

    void pass(const QStringList& lines, const Procesador& processor, const Pasada& pass) {
        const QLatin1String actions(pass.acciones);
        for (const QString& line : lines) {
            // A pass with actions looks at the second character, so its lines need at least two. A
            // line whose character is in no pass is neither stored nor refused.
            if (actions.isEmpty() || actions.contains(line[1])) store(line, processor, pass);
        }
    }
    void finish() {
        groups.terminar();
        // Not before all are stored and deleted.
        for (const QString& shared : before.nuevos(shop)) {
            ++refused;
            RechazarLinea("* " + shared);  // as a comment
        }
    }

  private:
    void store(const QString& line, const Procesador& processor, const Pasada& pass) {
        // The window text starts as the line without its letter; the storing function may replace
        // it, or set it to null to show nothing.
        LineaEntrada entry{shop, line, gathered, line.mid(1), fueraDeLinea};
        const auto [stored, reason] = groups.cada([&] { return pass.guardar(entry); });
        if (!stored) {
            ++refused;
            RechazarLinea(asRefused(line, processor.letraRechazo), reason);
        }
        if (entry.dato.isNull()) return;
        MostrarLinea((stored ? QString("OK -->") + pass.bien : QString("NOK -->") + pass.mal) + entry.dato);
    }

    static QString asRefused(const QString& line, char letter) {
        // A line "X123" is noted as "X123" with LetraPropia, as "123" with SinLetra and as "K123"
        // with the letter K.
        if (letter == LetraPropia) return line;
        return letter == SinLetra ? line.mid(1) : QChar(letter) + line.mid(1);
    }

    const ArticulosFueraDeLinea& fueraDeLinea;
    // Declared before `groups` and `before`, which are both built from it.
    const Database shop = Tienda();
    Lotes groups{shop};
    // Outlives the single line, as a long text is spread over several of them.
    TextoLargo gathered;
    // Built with the Run, before the first line is stored, so that finish() reports only what this
    // run has brought about.
    const Repetidos before{shop};
};

}  // namespace

int ProcesarGlobalDat(const ListasGlobalDat& listas) {
    Run run(listas.fueraDeLinea);
    // A processor may fill fewer than three passes; the rest have no function and are skipped.
    for (const Procesador* processor : inOrder)
        for (const Pasada& pass : processor->pasadas)
            if (pass.guardar) run.pass(listas.lineas[processor->lista], *processor, pass);
    run.finish();
    return run.refused;
}

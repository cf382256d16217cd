/*
 * Shows which type of bar code is active for a target, and makes another one active by copying all
 * its masks over the general ones. The type shown is worked out from the first general mask that
 * isn't empty. Only EAN types that have masks of their own can be picked; Code 128 can be shown as
 * active but stays disabled, so it is never stored from here.
 */
#include "ui/masterdata/barcodes/activetype.h"

#include "database/master/gensam.h"
#include "database/master/mascaras.h"
#include "langqn/txt/keys.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int ean8 = int(TipoBarras::Ean8), ean13 = int(TipoBarras::Ean13),
              code128 = int(TipoBarras::Code128);

Control types() {
    return frame("Frame2", {},
                 row({option({"OptTipo", ean13}, "EAN 13"), option({"OptTipo", ean8}, "EAN 8"),
                      option({"OptTipo", code128}, "Code 128")}));
}

QStringList masksOf(const char* type, Destino target) {
    return LeerGenSam(type, target, NumeroMascaras).value_or(QStringList());
}

QStringList eanMasks(int type, Destino target) {
    return masksOf(type == ean8 ? MascarasEan8 : MascarasEan13, target);
}

// Empty: there is none.
QString firstMask(QStringList masks) {
    masks.removeAll(QString());
    return masks.value(0);
}

}  // namespace

FrmSelBarras::FrmSelBarras()
    : BarcodeEditor("FrmSelBarras", "", types(), {{"OptTipo", ean13}, {"OptTipo", ean8}}) {
    onlyChooses();
}

void FrmSelBarras::clearValues() {
    options.choose(-1);
    for (auto [type, choice] : options) choice.setEnabled(false);
}

bool FrmSelBarras::showValues(Destino target) {
    for (const int type : {ean8, ean13})
        options[type].setEnabled(!firstMask(eanMasks(type, target)).isEmpty());
    const QString active = firstMask(masksOf(MascarasGenerales, target));
    // The general masks may be of any type, so the mask itself has to tell it.
    if (!active.isEmpty()) options.choose(int(FormatoDeMascara(active).tipo));
    return !active.isEmpty();
}

Caption FrmSelBarras::storeValues(Destino target) {
    const int type = options.chosen();
    // A disabled option may still be the chosen one, as it shows the active type.
    if (type < 0 || !options[type].isEnabled()) return {};
    const QStringList chosen = eanMasks(type, target), active = masksOf(MascarasGenerales, target);
    // Asks only if there are masks to lose: none before, or the same list, is stored without a
    // question.
    const bool replaces = !firstMask(active).isEmpty() && active != chosen;
    if (chosen.isEmpty() ||
        (replaces && !askYesNo(LeerTextoIdioma(Txt::SustituirMascaras), Icon::Question, false))) {
        // Puts the option back to the type that is really active.
        CargarDatos();
        return {};
    }
    GuardarGenSam(MascarasGenerales, target, chosen);
    return outcomeOf(false);
}

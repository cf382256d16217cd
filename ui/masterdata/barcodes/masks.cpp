/*
 * Edits the masks of a target in two sets of five, the first for the network and the second for
 * local use. A box's index is also the mask's place in the stored list, so empty boxes are kept as
 * empty strings. `MaskEditor` checks the lengths and uses `gen_sam` under its type; `FrmCodBar2`
 * overrides reading, storing and deleting to use `codbar` instead.
 */
#include "ui/masterdata/barcodes/masks.h"

#include "core/state/parametros.h"
#include "database/master/codbar.h"
#include "database/master/gensam.h"
#include "database/master/mascaras.h"
#include "langqn/txt/keys.h"
#include "platform/data/error.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int setSize = NumeroMascaras / 2;

bool inEanMasks(QChar sign) { return u"0123456789SWZITPCVALFMXDNYQJUKB"_qs.contains(sign); }

// Masks of the Code 128 length take any sign; the others refuse what `inEanMasks()` doesn't know.
EntryRules rulesFor(int length) {
    EntryRules rules{.limit = length, .turn = [](QChar key) { return key.toUpper(); }};
    if (length != LargoCode128) rules.refuse = [](QChar key, const QString&) { return !inEanMasks(key); };
    return rules;
}

Control maskSet(int first, int length) {
    const Caption uses[setSize] = {Txt::ModoVenta, Txt::ModoSuper, Txt::ModoMixto, Txt::Envasado + "1",
                                   Txt::Envasado + "2"};
    // Both sets share the captions, counted from their first box: with `first` 5, box 7 gets the
    // third one. A length of 8 gives a width of 18, a length of 13 gives 19.
    return grid(each(first, first + setSize - 1, [&](int box) {
        // Masks are capitals, which are wider than the average letter.
        return Row{label({"Label1", box}, uses[box - first]),
                   text({"TxtMascara", box}, {.characters = qMax(length + 6, 18), .rules = rulesFor(length)})
                       .grows()};
    }));
}

Control masks(int length) {
    return row({frame("FrameRed", Txt::Red, maskSet(0, length)).grows(),
                frame("FrameLocal", Txt::MascarasLocales, maskSet(setSize, length)).grows()});
}

RegCodBar recordOf(Destino target) { return {.codi_ident = target.mostrador, .numero_eqp = target.equipo}; }

// Told as any other store that fails, with the boxes as they are.
ResultadoCodBar unlessBlocked(ResultadoCodBar result) {
    if (result == ResultadoCodBar::Bloqueado)
        throw DatabaseError(DatabaseError::RowLocked, LeerTextoIdioma(Txt::BaseEnUso));
    return result;
}

}  // namespace

// `type` is kept as a pointer, so it has to be a constant that outlives the window. The base is
// built before the members, which is why `masks()` gets the parameter.
MaskEditor::MaskEditor(const char* name, const char* titleEnd, const char* type, int length)
    : BarcodeEditor(name, titleEnd, masks(length),
                    each(0, NumeroMascaras - 1, [](int box) { return Name("TxtMascara", box); })),
      type(type),
      length(length) {}

void MaskEditor::clearValues() {
    for (auto [index, box] : boxes) box.clear();
}

bool MaskEditor::showValues(Destino target) {
    const std::optional<QStringList> stored = readMasks(target);
    if (!stored) return false;
    // Needs a list with a place for each box. If nothing is stored, the boxes stay as
    // `clearValues()` left them.
    for (auto [index, box] : boxes) box.setText(stored->at(index));
    return true;
}

Caption MaskEditor::storeValues(Destino target) {
    QStringList typed;
    for (auto [index, box] : boxes) {
        const QString mask = box.text().trimmed();
        // An EAN mask is either empty or exactly as long as the code: with a length of 8, seven
        // signs are refused. The first wrong box ends it before anything is stored.
        if (length != LargoCode128 && !mask.isEmpty() && mask.size() != length) {
            showMessage(LeerTextoIdioma(Txt::CodigoBarrasIncorrecto), Icon::Warning);
            goTo(box);
            return {};
        }
        typed.append(mask);
    }
    return storeMasks(target, typed);
}

std::optional<QStringList> MaskEditor::readMasks(Destino target) const {
    return LeerGenSam(type, target, NumeroMascaras);
}

// Adds to the outcome the formats of the masks in the places listed by `MascarasEnBalanza`. Empty
// ones are left out and equal ones are told once; if none is left, the colon goes too.
Caption MaskEditor::storeMasks(Destino target, const QStringList& masks) {
    QStringList codes;
    for (const int box : MascarasEnBalanza) {
        const FormatoBarras code = FormatoDeMascara(masks[box]);
        if (!code.mascara.isEmpty()) codes += code.nombre + (u' ' + code.mascara);
    }
    codes.removeDuplicates();
    return outcomeOf(GuardarGenSam(type, target, masks)) + (codes.isEmpty() ? "" : ": ") + codes.join(u", ");
}

bool MaskEditor::deleteValues(Destino target) { return BorrarGenSam(type, target); }

// Works on the general masks themselves, the ones that `FrmSelBarras` replaces with an EAN set.
FrmCodBar128::FrmCodBar128() : MaskEditor("FrmCodBar128", " (Code 128)", MascarasGenerales, LargoCode128) {}
FrmCodBar14::FrmCodBar14() : MaskEditor("FrmCodBar14", " (Ean13)", MascarasEan13, LargoEan13) {}
FrmCodBar8::FrmCodBar8() : MaskEditor("FrmCodBar8", " (Ean8)", MascarasEan8, LargoEan8) {}

// The type isn't used, since the three methods that pass it on are overridden.
FrmCodBar2::FrmCodBar2() : MaskEditor("FrmCodBar2", "", "", LargoEan13) {
    // Counts the systems in use. A model is chosen at load only if its system is the sole one;
    // with two in use the window opens with the first kind, the counters.
    const int systems = Parametros.UsarWeylo + Parametros.UsarKD40 + Parametros.UsarZemoNet +
                        Parametros.UsarOrbelBX + Parametros.UsarLQ7;
    if (Parametros.UsarZemoNet) offerModel("N-20", 1000, systems == 1);
    if (Parametros.UsarOrbelBX) offerModel("ZemoLabel/Net", 1001, systems == 1);
}

std::optional<QStringList> FrmCodBar2::readMasks(Destino target) const {
    RegCodBar record = recordOf(target);
    if (!LeerCodigosBarras(record)) return {};
    return QStringList(std::begin(record.formatos), std::end(record.formatos));
}

Caption FrmCodBar2::storeMasks(Destino target, const QStringList& masks) {
    RegCodBar record = recordOf(target);
    // `formatos` must have room for every mask, as the copy doesn't check it.
    std::ranges::copy(masks, record.formatos);
    const ResultadoCodBar result = unlessBlocked(GuardarCodigosBarras(record));
    const bool added = result == ResultadoCodBar::Nuevo;
    // Any other result gives an empty caption, which `accept()` takes as nothing stored.
    return added || result == ResultadoCodBar::Cambiado ? outcomeOf(added) : Caption();
}

bool FrmCodBar2::deleteValues(Destino target) {
    return unlessBlocked(BorrarCodigosBarras(recordOf(target))) == ResultadoCodBar::Borrado;
}

/*
 * Edits what bar codes carry: a set of ticked identifiers in one kind of window, a single mask
 * text in the other. Both fill in the base editor's steps of clearing, showing, storing and
 * deleting, and pass them on to the GenSam functions with a type and the target. Values travel as
 * a list of strings in which only the position tells what each one means.
 */
#include "unreferenced/barcodes/identifiers.h"

#include <QGridLayout>

#include "database/master/gensam.h"
#include "database/master/mascaras.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

// In the order of their columns.
constexpr const char* identifiers[] = {"00",  "01",  "02",   "10",   "11",   "13",  "15",  "17",
                                       "21",  "251", "30",   "310",  "330",  "400", "414", "422",
                                       "423", "426", "7030", "7031", "8005", "950", "3922"};
// The boxes, their names for the base class and the number of values read all follow from this
// count, so a new identifier needs only its entry in the list.
constexpr int identifierCount = int(std::size(identifiers));

Control identifierBoxes() {
    const Row boxes = each(0, identifierCount - 1, [](int box) {
        // The box index is the list index: box 3 gets the caption "IA 10".
        return check({"CheckIA", box}, Caption("IA ") + identifiers[box]);
    });
    return frame("Frame2", " IA's ", column(boxes));
}

Control maskBox() { return text("Text1", {.characters = 40, .rules = {.limit = LargoCode128}}); }

}  // namespace

IdentifierEditor::IdentifierEditor(const char* name, const char* titleEnd, const char* type)
    : BarcodeEditor(name, titleEnd, identifierBoxes(),
                    each(0, identifierCount - 1, [](int box) { return Name("CheckIA", box); })),
      type(type) {
    // Else the column is higher than a small screen.
    QWidget& frame = get<QWidget>("Frame2");
    for (auto* lines : frame.findChildren<QGridLayout*>()) lines->setVerticalSpacing(0);
    frame.updateGeometry();
}

void IdentifierEditor::clearValues() { boxes.choose(-1); }

bool IdentifierEditor::showValues(Destino target) {
    const std::optional<QStringList> stored = LeerGenSam(type, target, identifierCount);
    // With nothing stored the boxes stay as they are, and the caller learns it from the result.
    if (!stored) return false;
    // A value that is empty or no number converts to 0 and leaves its box unticked.
    for (auto [index, box] : boxes) box.setChecked(stored->at(index).toInt() != 0);
    return true;
}

Caption IdentifierEditor::storeValues(Destino target) {
    QStringList ticks;
    // The ticks must be appended by ascending box index, because showValues finds them again by
    // position alone.
    for (auto [index, box] : boxes) ticks.append(box.isChecked() ? "1" : "0");
    return outcomeOf(GuardarGenSam(type, target, ticks));
}

bool IdentifierEditor::deleteValues(Destino target) { return BorrarGenSam(type, target); }

FrmEanCodNO::FrmEanCodNO() : BarcodeEditor("FrmEanCodNO", " (Code 128)", maskBox(), {"Text1"}) {
    get<QWidget>("Frame1").hide();
}

void FrmEanCodNO::clearValues() { box.clear(); }

bool FrmEanCodNO::showValues(Destino target) {
    // One value is asked for and one is stored, so the first is the whole mask.
    const std::optional<QStringList> stored = LeerGenSam(MascarasGenerales, target, 1);
    if (stored) box.setText(stored->first());
    return stored.has_value();
}

Caption FrmEanCodNO::storeValues(Destino target) {
    return outcomeOf(GuardarGenSam(MascarasGenerales, target, {box.text()}));
}

bool FrmEanCodNO::deleteValues(Destino target) { return BorrarGenSam(MascarasGenerales, target); }

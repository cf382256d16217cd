#include "ui/settings/markers.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace settings {

namespace {

// A box that has no sense while `excluded`.
void exclude(CheckBox& box, bool excluded) {
    if (excluded) box.setChecked(false);
    box.setEnabled(!excluded);
}

}  // namespace

Markers::Markers(Window& window) : window(window) {
    // Of several orders the first one stays: it is shown last.
    for (qsizetype order = orders.size(); order > 0; --order)
        markers.append({orders[order - 1], u"asign%1.tst"_qs.arg(order), nullptr});
    static constexpr struct {
        const char *control, *file, *line = nullptr;
        void (Markers::*chain)(bool) = nullptr;
    } boxes[] = {
        {"ChkPosFam", "test.tst", nullptr, &Markers::usePositions},
        {"ChkSHname", "shname.txt", "shname"},
        {"ChkAsignTec", "asign.tst", nullptr, &Markers::assignPositions},
        {"ChkNoLabel", "nolabel.txt", nullptr, &Markers::skipLabels},
        {"ChkNoPack", "nopack.txt", nullptr, &Markers::skipSelfService},
        {"ChkNoPre", "nopre.txt", nullptr, &Markers::skipPacking},
        {"ChkAcuSS", "acumulass"},
        {"ChkAcuET", "acumulaet"},
        {"ChkParked", "nopark"},
    };
    for (const auto& [control, file, line, chain] : boxes) {
        CheckBox& box = window.check(control);
        markers.append({&box, file, line});
        if (chain) window.on(box, [this, &box, chain = chain] { (this->*chain)(box.isChecked()); });
    }
}

// What one file brings with it is put in order at once.
void Markers::show() {
    for (const Marker& one : std::as_const(markers))
        if (hasMarker(one.file)) one.box->setChecked(true);
    window.attempt([this] { store(); });
    if (!Marcas.ExportaFinTbal) return;
    window.check("ChkPosFam").setEnabled(false);
    assign.setEnabled(false);
    for (OptionButton* order : orders) order->setEnabled(false);
}

void Markers::store() const {
    for (const auto& [box, file, line] : markers) {
        if (box->isChecked() == hasMarker(file)) continue;
        const QString path = besideProgram(file);
        if (!box->isChecked()) {
            removeFile(path);
        } else {
            line ? replaceTextLines(path, {line}) : placeMarker(path);
        }
    }
}

void Markers::skipLabels(bool on) {
    for (CheckBox* kind : {&noSelfService, &noPacking}) {
        if (on) kind->setChecked(true);
        kind->setEnabled(!on);
    }
    if (!on) return;
    exclude(sumSelfService, true);
    exclude(sumPacking, true);
}

void Markers::skipSelfService(bool on) { exclude(sumSelfService, on); }
void Markers::skipPacking(bool on) { exclude(sumPacking, on); }
void Markers::usePositions(bool on) { exclude(assign, !on); }

void Markers::assignPositions(bool on) {
    const bool chosen = std::ranges::any_of(orders, &OptionButton::isChecked);
    for (OptionButton* order : orders) {
        if (!on) order->setChecked(false);
        order->setEnabled(on);
    }
    if (on && !chosen) orders[0]->setChecked(true);
}

}  // namespace settings

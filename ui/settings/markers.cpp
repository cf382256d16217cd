#include "ui/settings/markers.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace settings {

Markers::Markers(Window& window) : window(window) {
    // Of several orders the first one stays: it is shown last.
    for (qsizetype order = orders.size(); order > 0; --order)
        markers.append({orders[order - 1], u"asign%1.tst"_qs.arg(order), nullptr});
    const struct {
        const char *control, *file, *line = nullptr;
        std::function<void(bool on)> chain = {};
    } boxes[] = {
        {"ChkPosFam", "test.tst", nullptr, [this](bool on) { offer(assign, on); }},
        {"ChkSHname", "shname.txt", "shname"},
        {"ChkAsignTec", "asign.tst", nullptr, [this](bool on) { assignPositions(on); }},
        {"ChkNoLabel", "nolabel.txt", nullptr, [this](bool on) { skipLabels(on); }},
        {"ChkNoPack", "nopack.txt", nullptr, [this](bool on) { offer(sumSelfService, !on); }},
        {"ChkNoPre", "nopre.txt", nullptr, [this](bool on) { offer(sumPacking, !on); }},
        {"ChkAcuSS", "acumulass"},
        {"ChkAcuET", "acumulaet"},
        {"ChkParked", "nopark"},
    };
    for (const auto& [control, file, line, chain] : boxes) {
        CheckBox& box = window.check(control);
        markers.append({&box, file, line});
        if (chain) window.on(box, [&box, chain = chain] { chain(box.isChecked()); });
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
    offer(sumSelfService, false);
    offer(sumPacking, false);
}

void Markers::assignPositions(bool on) {
    const bool chosen = std::ranges::any_of(orders, &OptionButton::isChecked);
    for (OptionButton* order : orders) offer(*order, on);
    if (on && !chosen) orders[0]->setChecked(true);
}

}  // namespace settings

#include "ui/settings/markers.h"

#include <QScopedValueRollback>

#include "core/shop/plu.h"
#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"

namespace settings {

namespace {

QString orderFile(int order) { return u"asign%1.tst"_qs.arg(order + 1); }

void setMarker(const QString& file, bool present, const char* line = nullptr) {
    if (!present) return removeFile(besideProgram(file));
    line ? replaceTextLines(besideProgram(file), {line}) : placeMarker(besideProgram(file));
}

// A box that has no sense while `excluded`.
void exclude(CheckBox& box, bool excluded) {
    if (excluded) box.setChecked(false);
    box.setEnabled(!excluded);
}

}  // namespace

void putBack(QAbstractButton& box, bool checked) {
    const QSignalBlocker quiet(box);
    box.setChecked(checked);
}

Markers::Markers(Window& window) : window(window) {
    struct Marker {
        const char *control, *file, *line = nullptr;
        void (Markers::*chain)(bool) = nullptr;
    };
    static constexpr Marker markers[] = {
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
    for (const auto& [control, file, line, chain] : markers) watch(window.check(control), file, line, chain);
    for (int order = 0; order < orders.size(); ++order) {
        files.append({orders[order], orderFile(order)});
        window.on(*orders[order], [this, order] { chooseOrder(order); });
    }
}

void Markers::watch(CheckBox& box, const char* file, const char* line, void (Markers::*chain)(bool)) {
    files.append({&box, file});
    window.on(box, [=, this, &box] {
        const bool on = box.isChecked();
        if (!window.attempt([&] { setMarker(file, on, line); }) && hasMarker(file) != on)
            return putBack(box, !on);
        if (chain) (this->*chain)(on);
    });
}

// Each file is looked up after the chains of those before it: of several orders the first stays.
void Markers::show() {
    const QScopedValueRollback loading(showing, true);
    for (const auto& [box, file] : std::as_const(files)) box->setChecked(hasMarker(file));
    if (!Marcas.ExportaFinTbal) return;
    window.check("ChkPosFam").setEnabled(false);
    assign.setEnabled(false);
    for (OptionButton* order : orders) order->setEnabled(false);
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
    if (!on) return LimpiarOrdenFamilias();
    for (OptionButton* order : orders) order->setEnabled(true);
    if (orderInFolder() < 0) orders[0]->setChecked(true);
    if (!showing && isPlainFile(Rutas.RutaBaseDatos)) AsignarPosicionesFamilias();
}

void Markers::chooseOrder(int order) {
    const bool done = window.attempt([&] {
        setMarker(orderFile(order), true);
        for (int other = 0; other < orders.size(); ++other)
            if (other != order) setMarker(orderFile(other), false);
    });
    if (done) return;
    const int inForce = orderInFolder();
    for (int one = 0; one < orders.size(); ++one) putBack(*orders[one], one == inForce);
}

void Markers::LimpiarOrdenFamilias() {
    for (int order = 0; order < orders.size(); ++order) {
        setMarker(orderFile(order), false);
        orders[order]->setChecked(false);
        orders[order]->setEnabled(false);
    }
}

// As the scales are told: the highest counts. -1: none.
int Markers::orderInFolder() const {
    int order = int(orders.size()) - 1;
    while (order >= 0 && !hasMarker(orderFile(order))) --order;
    return order;
}

}  // namespace settings

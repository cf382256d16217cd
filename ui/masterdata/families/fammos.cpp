/*
 * Shows on which counters a family has a place, and in a tree the families placed on one counter.
 * Picking or typing a family runs showFamily, which notes its code and name and rebuilds the
 * counter list. Choosing a counter redraws the tree and, if the family has a place there, hands
 * its name over to that counter; store does this for the chosen, ticked line and then rebuilds the
 * list. The counters list runs parallel to the lines on screen, so the two must be filled and
 * cleared together.
 */
#include "ui/masterdata/families/fammos.h"

#include <QShortcut>
#include <QTreeWidget>

#include "core/texts/textos.h"
#include "database/master/familias.h"
#include "database/master/mostradores.h"
#include "platform/doors/doors.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmFamMos",
        .title = "Asociación de Familias a Mostradores",
        .body = row({
            grid({
                {label("Label1", Txt::Familia),
                 editCombo("CmbFamilias", {.characters = 9, .rules = EntryRules::digits(9)})},
                {label("Label2", Txt::Texto), text("Text1").disabled()},
                {label("Label3", Txt::MostradorDosPuntos), list("List1", {.characters = 36, .lines = 10})},
                {skip(), row({button({"Command4", 0}, Txt::Todos), button({"Command4", 1}, Txt::Limpiar)})},
                {label("Label4", Txt::Posicion),
                 text("TxtOrden", {.characters = 5, .rules = EntryRules::digits(3)})},
                {note("Label5", Txt::PulseIntroParaAsignar + "/ 0=No Pos.")},
                {row({note("LblInfo"), button("Command1", Txt::Aceptar), button("Command2", Txt::Salir),
                      button("Command3").disabled()})
                     .hidden()},
            }),
            widget<QTreeWidget>("Arbol", {.characters = 28, .lines = 10}),
        }),
    };
}

}  // namespace

FrmFamMos::FrmFamMos() : Editor(table()), tree(get<QTreeWidget>("Arbol")) {
    tree.setHeaderHidden(true);
    on(family, &ComboBox::picked, [this] { showFamily(); });
    // The name that is handed over must be this family's.
    on(family, &ComboBox::left, [this] {
        if (family.text() != shownFamily) showFamily();
    });
    on(counterList, [this] { chooseCounter(); });
    // Button 0 ticks all lines and button 1 clears them; the ticks change on screen only, nothing
    // is stored here.
    on(array<Button>("Command4"), [this](int clears) {
        for (int line = 0; line < counterList.count(); ++line) counterList.setTicked(line, !clears);
    });
    on(button("Command1"), [this] { store(); });
    button("Command2").cancels = true;
    on(button("Command2"), [this] { unload(); });
    // Enter in the position box presses the hidden accept button, so both ways end in store.
    positionBox.enter = [&accept = button("Command1")] { accept.click(); };
    const auto arrow = [this](Qt::Key key, const Handler& move) {
        on(*new QShortcut(key, &familyName, nullptr, nullptr, Qt::WidgetShortcut), &QShortcut::activated,
           move);
    };
    arrow(Qt::Key_Up, [this] { moveFocus(family); });
    arrow(Qt::Key_Down, [this] {
        if (counterList.count() > 0) moveFocus(counterList);
    });
}

void FrmFamMos::showBeside(const QWidget& editor) {
    // Changing the window flags hides a Qt window, so this has to come before show. The window is
    // then moved to the top right corner of the editor, frame included.
    setWindowFlags(Qt::Tool | Qt::FramelessWindowHint);
    show();
    move(editor.frameGeometry().topRight());
}

void FrmFamMos::load() {
    attempt([this] {
        // The codes must be in the box before the first can be selected and its family shown.
        Refresca_Familias();
        family.setCurrentIndex(0);
        showFamily();
    });
}

void FrmFamMos::Refresca_Familias() {
    QStringList codes;
    for (const int code : CodigosFamilias()) codes.append(QString::number(code));
    family.fill(codes);
}

void FrmFamMos::showFamily() {
    // An unknown code gives an empty name. The code is noted as text together with the name, so
    // that handOver sends a pair that belongs together.
    familyName.setText(LeerFamilia(family.text().toInt()).value_or(RegFamilia()).txt_fam);
    shownFamily = family.text();
    listCounters();
}

void FrmFamMos::listCounters() {
    counterList.clear();
    counters.clear();
    // With no family code the list stays empty, as both lists have just been cleared.
    if (family.text().isEmpty()) return;
    const QList<PuestoFamilia> places = PuestosDeFamilia(family.text().toInt());
    for (const int number : NumerosMostradores()) {
        // Position 0 means that the family has no place on this counter. If it has several there,
        // the last one read counts.
        Counter counter{number, 0};
        for (const PuestoFamilia& place : places) {
            if (place.mostrador != number) continue;
            counter.position = place.posicion;
            positionBox.setText(QString::number(place.posicion));
        }
        // Counter 3 at position 12 reads as its number padded to four characters, a dash, the name
        // and Pos.:0012. Without a place the last part is left out.
        QString line = QString::number(number).leftJustified(4) + " - " +
                       LeerMostrador(number).value_or(MostradorLeido()).nombre;
        if (counter.position != 0) line += QString::asprintf(" Pos.:%04d", counter.position);
        counters.append(counter);
        counterList.addItem(line);
        counterList.setTicked(counterList.count() - 1, counter.position != 0);
    }
}

void FrmFamMos::chooseCounter() {
    const int line = counterList.currentRow();
    if (line < 0) return;
    const Counter counter = counters[line];
    Refresca_Arbol(counter.number);
    // An unticked line counts as having no place: the box shows 0 and nothing is handed over.
    const int position = counterList.isTicked(line) ? counter.position : 0;
    positionBox.setText(QString::number(position));
    if (position != 0) handOver(counter);
}

void FrmFamMos::store() {
    if (family.text().isEmpty())
        return showMessage(LeerTextoIdioma(Txt::IndiqueCodigoFamilia), Icon::Critical);
    const int line = counterList.currentRow();
    if (line < 0 || !counterList.isTicked(line)) return;
    // A copy, because listCounters empties counters before the number is used again for the tree.
    const Counter counter = counters[line];
    if (handOver(counter)) listCounters();
    Refresca_Arbol(counter.number);
}

// Sends the family last shown rather than the text now in the box, which may have been typed over.
// True means the update was done.
bool FrmFamMos::handOver(const Counter& counter) {
    return ActualizarFamiliaMostrador(shownFamily.toInt(), familyName.text(), counter.number, false) ==
           ResultadoFamilia::Hecho;
}

void FrmFamMos::Refresca_Arbol(int mostrador) {
    // Clearing deletes the old items. The new ones belong to the tree through their parent, so
    // nothing here has to delete them.
    tree.clear();
    auto* root = new QTreeWidgetItem(&tree, {u"%1:%2"_qs.arg(LeerTextoIdioma(Txt::Seccion)).arg(mostrador)});
    for (const PuestoFamilia& place : PuestosEnSeccion(mostrador))
        new QTreeWidgetItem(
            root,
            {u"%1:%2  Pos.:%3"_qs.arg(LeerTextoIdioma(Txt::Familia)).arg(place.familia).arg(place.posicion)});
    root->setExpanded(true);
}

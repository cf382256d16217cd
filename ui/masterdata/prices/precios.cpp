/*
 * Lists the articles of a counter and lets prices and labels be entered line by line. fill() reads
 * the list into lines, the list draws itself through cell(), and showLine() copies the chosen line
 * into the boxes and notes it in shownRow. The set typed tells entered boxes from filled ones, and
 * it is emptied with each line shown. Moving to another line goes through letsGo() first if
 * something is unstored. search() finds a typed code or PLU, and may change the counter or drop
 * the filter to reach it.
 */
#include "ui/masterdata/prices/precios.h"

#include "core/convert/conversiones.h"
#include "core/settings/preferencias.h"
#include "core/state/mostradorusuario.h"
#include "core/texts/textos.h"
#include "database/schema/largos.h"
#include "interchange/systems/olmera.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"
#include "platform/forms/rowsbox.h"
#include "ui/masterdata/articlelist/habits.h"

namespace {

using namespace notation;

// The order matters beyond the list. Columns up to Price are cast to OrdenPrecios, Code and Plu
// are also the indexes of the order options, and headings() builds its captions in this sequence.
enum Column { Code, Plu, Description, Price, NewPrice, FirstLabel, SecondLabel, Family };

const char* const advancePreference = "CHGPRECIO2";

// `marked` is the column that was clicked; none before the first click.
QList<RowsBox::Column> headings(std::optional<int> marked) {
    QList<RowsBox::Column> all{
        {Txt::Codigo, 1000, Qt::AlignRight},
        {Txt::Plu, 800, Qt::AlignRight},
        {Txt::Descriptivo},
        {marked ? Caption(Txt::PrecioActual) : "P.Actual", 1100, Qt::AlignRight},
        {"P.Nuevo", 1100, Qt::AlignRight},
        {"Etiqueta 1", 2000},
        {"Etiqueta 2", 2000},
        {Txt::Familia, 1},
    };
    // Only columns up to Price can be sorted by, so the others never carry the mark.
    if (marked && *marked <= Price) all[*marked].caption = sortedHeading(all[*marked].caption);
    return all;
}

void warn(QWidget& label) { label.setStyleSheet("color: #8b0000; background: #ffffc0; padding: 0 6px"); }

Control labelBox(int index, const char* column) {
    // The limit is the length of the database column.
    return text({"TxtNuevoPrecio", index}, {.rules = {.limit = LargoColumna("articulo", column)}}).grows();
}

WindowTable table() {
    const TextOptions price{
        .characters = 10, .rules = EntryRules::decimal(7, DecimalesPrecio()), .right = true};
    return {
        .name = "FrmCambiosPrecio",
        .title = Txt::CambiosPrecio + "/Label",
        .width = 13200,
        .height = 9600,
        .resizable = true,
        .body = column({
            row({label("Label1", Txt::RotuloMostrador), combo("Combo1", {.characters = 4}),
                 label("Label4", "Filtro Descriptivo"), text("Text1", {.characters = 10}).grows()}),
            row({option({"Option1", 0}, Txt::OrdenarPorCodigo), option({"Option1", 1}, Txt::OrdenarPorPlu),
                 space(), label("Label5", "Familia Artículo:"), text("Text2", {.characters = 6}).disabled()}),
            rows("Lista", {}, {.characters = 30, .lines = 4}),
            check("Check1", Txt::PasoAutomatico),
            grid({
                {label("LblcoDIGO", Txt::Codigo),
                 row({text("tXTcODIGO", {.characters = 10, .rules = EntryRules::digits(0)}),
                      label("Label2", Txt::PrecioActual), text("TxtPrecioActual", price).disabled(),
                      label("Label3", Txt::NuevoPrecio).bold(), text({"TxtNuevoPrecio", 0}, price).bold(),
                      note("Lbl100g", Txt::PrecioPorCienGramos).bold().with(warn).hidden(), space()})},
                {label("Label6", "Etiquetas/label:"), row({labelBox(1, "label1"), labelBox(2, "label2")})},
                {skip(), row({button("Command2", "Aplicar Etiquetas a la Familia del Artículo").grows(),
                              button("Command3", "Borrar etiquetas de la Familia del Artículo").grows()})},
            }),
        }),
        .buttons = {widget<ResultLine>("LblInfo").grows(),
                    button({"Command1", 0}, Txt::Aceptar).hidden().disabled(),
                    closeButton({"Command1", 1}, Txt::Salir)},
    };
}

}  // namespace

FrmCambiosPrecio::FrmCambiosPrecio() : Editor(table(), Band::Low), list(get<RowsBox>("Lista")) {
    order.choose(prefersPluOrder());
    advance.setChecked(LeerPreferencia(advancePreference, 1).startsWith(u'1'));

    on(counters, [this] { chooseCounter(); });
    on(counters, &ComboBox::left, [this] {
        // No line stays chosen if the number isn't found, so a price can't land on some other
        // article.
        if (!search()) list.chooseRow(-1);
    });
    on(filter, [this] { fill(); });
    on(order, [this] { chooseOrder(); });
    on(list, [this] { chooseLine(); });
    on(list, &RowsBox::clicked, [this] { chooseLine(); });
    // The list would drop the next price.
    for (const auto click : {&RowsBox::pressed, &RowsBox::doubleClicked})
        on(list, click, [this] { newPrice.setFocus(); });
    on(list, &RowsBox::headerClicked, [this](int column) { sortBy(column); });
    // Whoever clicks on it goes on with the price or code.
    advance.setFocusPolicy(Qt::TabFocus);
    // But after a step, whoever unticks it wants another article than the next one.
    on(advance, [this] {
        if (stepped && !advance.isChecked() && newPrice.hasFocus() && !hasUnstored()) moveFocus(codeBox);
    });
    new CodeKeys(codeBox, list);
    for (TextBox* box : {&codeBox, &newPrice, &firstLabel, &secondLabel}) {
        new RowKeys(*box, list);
        // showLine() empties this set after it has filled the boxes, so its own texts don't count
        // as typed.
        on(*box, [this, box] { typed.insert(box); });
    }
    codeBox.check = [this] {
        // The counter that is chosen next may have that PLU.
        if (byPlu() && counters.hasFocus() && typed.contains(&codeBox)) {
            // The focus may go to the counters although this PLU is still unchecked;
            // chooseCounter() takes it up again.
            soughtPlu = codeBox.text();
            return true;
        }
        // Stays false if the search itself fails, which holds the focus in the box.
        bool found = false;
        attempt([&] { found = search(); });
        return found;
    };
    // From an empty box Enter leads nowhere: the next code would become a price.
    codeBox.enter = [this] {
        if (!codeBox.text().isEmpty()) moveFocus(newPrice);
    };
    for (auto [index, box] : boxes) {
        // click() does nothing on a disabled button, so Enter applies nothing while the list is
        // empty.
        box.enter = [this] { applyButton.click(); };
        box.check = [this] { return leavesLine(); };
    }
    onGoingOn(applyButton, [this](QWidget&) { leavesLine(); });  // by way of a button
    on(applyButton, [this] { apply(); });
    on(button("Command2"), [this] { labelFamily(); });
    on(button("Command3"), [this] { giveFamily("", ""); });
}

void FrmCambiosPrecio::load() {
    // Sets headings and labels while there is no counter yet, so the list stays empty until one is
    // chosen below.
    chooseOrder();
    attempt([this] {
        for (const int number : MostradoresConArticulos()) counters.addItem(QString::number(number));
        if (counters.count() == 0) result.refused(Txt::NoHayArticulos);
    });
    // A user with a counter of their own, a number other than 0, can't choose another one here.
    counters.setEnabled(counters.count() > 0 && MostradorUsuario() == 0);
    for (auto [index, box] : boxes) box.setEnabled(counters.count() > 0);
    counters.setCurrentIndex(0);
    goTo(codeBox);
}

void FrmCambiosPrecio::showHeadings(std::optional<int> marked) {
    list.setColumns(headings(marked));
    // Needed after each change of columns. The hidden column supplies the family code to
    // showLine().
    list.hideColumn(Family);
}

void FrmCambiosPrecio::chooseOrder() {
    sort = OrdenPrecios(order.chosen());
    showHeadings({});
    setCaption(codeLabel, byPlu() ? Txt::Plu : Txt::Codigo);
    listAll();
}

void FrmCambiosPrecio::sortBy(int column) {
    // Unstored entries are settled first, because fill() replaces the lines.
    if (!letsGo()) return;
    if (column == Description || column == Price) lastSort = OrdenPrecios(column);
    // A click to the right of Price repeats the last sorting by description or price. After a
    // click on Price (3), one on FirstLabel (5) becomes 3 again. If there was none, sort stays as
    // it is.
    if (column > Price && lastSort) column = int(*lastSort);
    if (column <= Plu) order.choose(column);
    if (column <= Price) sort = OrdenPrecios(column);
    showHeadings(column);
    fill();
}

// Clearing the filter calls fill() through its handler, so calling it here too would read the list
// twice.
void FrmCambiosPrecio::listAll() { filter.text().isEmpty() ? fill() : filter.clear(); }

void FrmCambiosPrecio::fill() {
    QList<LineaPrecio> read;
    // Read before anything is cleared: if this fails, the old list stays whole.
    if (counters.currentIndex() >= 0) read = ListaPrecios(counter(), sort, filter.text());
    // The list draws from lines through cell(), so it is emptied before them.
    list.clear();
    lines.clear();
    lines.reserve(read.size());
    for (LineaPrecio& line : read) lines.append({std::move(line)});
    list.setRows(int(lines.size()), [this](int row, int column) { return cell(row, column); });
    list.setEnabled(!lines.isEmpty());
    applyButton.setEnabled(!lines.isEmpty());
    list.chooseRow(0);
}

int FrmCambiosPrecio::rowOf(int code) const {
    const auto line = std::ranges::find(lines, code, &Line::codigo);
    return line == lines.end() ? -1 : int(line - lines.begin());
}

QString FrmCambiosPrecio::cell(int row, int column) const {
    // No row gives empty texts, which is how showLine() empties the boxes when nothing is chosen.
    if (row < 0) return {};
    const Line& line = lines[row];
    switch (column) {
        case Code:
            return QString::number(line.codigo);
        case Plu:
            return QString::number(line.plu);
        case Description:
            return line.des_plu1;
        case Price:
            return NumeroATexto(line.precio);
        case NewPrice:
            return line.given;
        case Family:
            return QString::number(line.codi_fam);
        default:
            return column == FirstLabel ? line.label1 : line.label2;
    }
}

QString FrmCambiosPrecio::recordName() const {
    // Entry 0 is the price and the labels follow it, hence mid(1). A price box that was merely
    // emptied names no record.
    const bool hasPrice = !newPrice.text().isEmpty(), hasLabels = entries().mid(1) != shownEntries().mid(1);
    if (shownRow < 0 || !(hasPrice || hasLabels)) return {};
    return cell(shownRow, Code) + ' ' + cell(shownRow, Description);
}

bool FrmCambiosPrecio::letsGo() {
    const bool gone = Editor::letsGo();
    if (!gone) newPrice.setFocus();
    return gone;
}

// Runs after the list has already moved. If the user doesn't want to leave the line, the list goes
// back to shownRow, with its signals blocked so that this isn't called again.
void FrmCambiosPrecio::chooseLine() {
    if (list.row() == shownRow || letsGo()) return showLine();
    const QSignalBlocker quiet(list);
    list.chooseRow(shownRow);
}

// On the way from a box: every control that isn't one of the line leads to another one.
bool FrmCambiosPrecio::leavesLine() {
    // The focus has already moved when a box is checked, so this is the control being entered.
    // From the price to a label nothing is asked; on the way to the filter, unstored entries have
    // to be settled.
    const QWidget* next = focusWidget();
    const bool stays = next == &advance || qobject_cast<const Button*>(next) ||
                       std::ranges::any_of(boxes, [next](const auto& box) { return &box.control == next; });
    if (stays || !hasUnstored()) return true;
    if (!letsGo()) return false;
    showLine();
    return true;
}

void FrmCambiosPrecio::showLine() {
    // Kept apart from list.row(), which changes before the entries of the old line are settled.
    const int row = shownRow = list.row();
    stepped = false;
    codeBox.setText(cell(row, byPlu() ? Plu : Code));
    currentPrice.setText(cell(row, Price));
    newPrice.setText(cell(row, NewPrice));
    firstLabel.setText(cell(row, FirstLabel));
    secondLabel.setText(cell(row, SecondLabel));
    family.setText(cell(row, Family));
    per100g.setVisible(row >= 0 && lines[row].prc100g);
    // Comes after the setText() calls, and before entriesShown() takes the new texts as the state
    // to compare with.
    typed.clear();
    soughtPlu.clear();
    entriesShown();
    // What is typed next replaces what is shown.
    if (auto* box = qobject_cast<TextBox*>(focusWidget()); box && box != &filter) box->selectAll();
}

// Each counter has its own PLU 5.
void FrmCambiosPrecio::chooseCounter() {
    // Copied first, because listAll() leads to showLine(), which clears soughtPlu.
    const QString plu = soughtPlu;
    listAll();
    if (plu.isEmpty()) return;
    codeBox.setText(plu);
    typed.insert(&codeBox);
    if (!search()) list.chooseRow(-1);
}

// Only for a number that was typed.
bool FrmCambiosPrecio::search() {
    // Nothing typed is nothing to find, and counts as success so that the focus may go on.
    if (!typed.contains(&codeBox) || codeBox.text().isEmpty()) return true;
    if (choosesRow(list)) return showLine(), true;
    result.clear();
    // Kept as a copy, since filling the list shows another line and overwrites the box.
    const QString sought = codeBox.text();
    const int number = sought.toInt();
    // A PLU is sought at the current counter only, a code at all of them. The article found by
    // code may therefore belong to another counter.
    const auto found = byPlu() ? PrecioPorPlu(number, counter()) : PrecioPorCodigo(number);
    if (found) {
        const QString itsCounter = QString::number(found->codi_ident);
        if (counters.findText(itsCounter) < 0) counters.addItem(itsCounter);
        // At the same counter the list is read again, as it may be older than the article.
        // Otherwise changing the counter fills it by way of chooseCounter().
        found->codi_ident == counter() ? fill() : counters.setText(itsCounter);
        // Still missing, the article may be hidden by the filter.
        if (rowOf(found->codigo) < 0) filter.clear();
    }
    if (!found || rowOf(found->codigo) < 0) {
        // To look for it there. Whoever has been told isn't kept from it by a second message.
        const bool elsewhere =
            list.hasFocus() || filter.hasFocus() || qobject_cast<OptionButton*>(focusWidget());
        if (!elsewhere || sought != unknown)
            showMessage(LeerTextoIdioma(byPlu() ? Txt::NoExistePluArticulo : Txt::NoExisteCodigoArticulo),
                        Icon::Information);
        unknown = sought;
        // On the way to the list, filter or order the line is shown again and the focus may go.
        // Anywhere else the prices are emptied and the focus is held.
        if (elsewhere) return showLine(), true;
        currentPrice.clear();
        newPrice.clear();
        entriesShown();
        return false;
    }
    list.chooseRow(rowOf(found->codigo));
    // Set after chooseRow(), which clears it through showLine(). If the counter is changed next,
    // the same PLU is sought there.
    if (byPlu()) soughtPlu = sought;
    return true;
}

void FrmCambiosPrecio::closeRequested(CloseReason reason) {
    // Run through attempt(), so that a failed export doesn't keep the window from closing.
    if (reason == CloseReason::Code && hasMarker("olmera.txt")) attempt([] { ExportarArticulosOlmera(); });
    unload(reason);
}

void FrmCambiosPrecio::unloading(CloseReason) {
    GuardarPreferencia(orderPreference, 1, byPlu() ? "1" : "0");
    // The constructor ticks the box again if this starts with "1".
    GuardarPreferencia(advancePreference, 1, advance.isChecked() ? "1" : "0");
}

#pragma once
#include "platform/forms/controls.h"
#include "platform/forms/table.h"

// The words in which a window's table is written, after `using namespace notation`:
//
//   .body = grid({
//       {label("Label1", Txt::Nombre), text("TxtNombre", {.characters = 26})},
//       {frame("Frame1", Txt::Tipo, row({option({"Opt", 0}, "A"), option({"Opt", 1}, "B")}))},
//   }),
//   .buttons = {button("CmdAceptar", Txt::Aceptar, {.standard = true}), closeButton("CmdSalir", Txt::Salir)},
//
// Each kind has its own options, given in the order of its struct; what suits all is chained, see Control.
namespace notation {

using Row = std::vector<Control>;

// --- Arrangements. They have no margins and no widget: the options of a frame exclude each other across
// them.

// Cells come by order. A control that is alone in its row is as wide as the grid.
Control grid(std::vector<Row> lines);
Control row(Row controls);
Control column(const Row& controls);
// Each control stands where its at() says, counted from the corner of the frame. A window lays its margins
// around them all.
Control places(Row controls);
Control skip();   // an empty cell
Control space();  // takes the width that is left

// One control or row for each index from `first` to `last`.
template <class Make>
auto each(int first, int last, Make make) {
    std::vector<decltype(make(first))> made;
    for (int index = first; index <= last; ++index) made.push_back(make(index));
    return made;
}

// --- Controls that contain others.

Control frame(Name name, Caption caption, const Control& content);  // QGroupBox
Control panel(Name name, const Control& content);                   // nothing of it is seen
Control page(Name name, Caption tab, const Control& content);
Control tabs(Name name, Row pages);    // QTabWidget; a hidden() page has no tab
Control stack(Name name, Row panels);  // QStackedWidget: one at a time, and the program says which

// --- Words.

struct LabelOptions {
    int characters = 0;  // least width
    int lines = 0;       // least height
    bool wrap = false;
    bool right = false;
    bool centred = false;
};
// Tied to the box that follows it: its access key leads there, and a screen reader calls the box so.
Control label(Name name, Caption caption = {}, LabelOptions options = {});
// Words that stand by themselves: a heading, a unit, a value.
Control note(Name name, Caption caption = {}, LabelOptions options = {});

// --- Boxes. `characters` is their width; the least one where they span() or grow(). Without it they fill
// the cell. `enter` names the control that Enter leads to.

struct TextOptions {
    int characters = 0;
    EntryRules rules = {};
    Name enter = {};
    const char* text = "";  // at the start
    const char* mask = "";  // fixed places, as Qt's input mask: "00/00/00"
    bool right = false;
    bool password = false;
    bool readOnly = false;  // for a value that is only shown
};
Control text(Name name, TextOptions options = {});

struct MemoOptions {
    int characters = 0;
    int lines = 0;  // its height; 0: it takes the room that is left
    EntryRules rules = {};
    Name enter = {};
    bool readOnly = false;
};
Control memo(Name name, MemoOptions options = {});

struct ComboOptions {
    int characters = 0;
    Name enter = {};
    std::vector<Caption> entries = {};  // the first ones; none is chosen
};
Control combo(Name name, ComboOptions options = {});  // takes its entries only

struct EditComboOptions {
    int characters = 0;
    EntryRules rules = {};
    Name enter = {};
    std::vector<Caption> entries = {};
};
Control editCombo(Name name, EditComboOptions options = {});  // takes any text

// --- Buttons.

struct ButtonOptions {
    bool standard = false;  // Enter presses it
    bool cancel = false;    // Esc presses it
    bool steps = false;     // through pages or records
};
Control button(Name name, Caption caption = {}, ButtonOptions options = {});
// Does what the close box does, and Esc presses it.
Control closeButton(Name name, Caption caption);
Control check(Name name, Caption caption = {});
Control option(Name name, Caption caption = {});  // excludes the others of its frame or panel

// --- Lists and all else.

struct Size {  // the least one
    int characters = 0;
    int lines = 0;
};

struct ListOptions {
    int characters = 0;
    int lines = 0;
    std::vector<Caption> entries = {};  // the first ones
};
Control list(Name name, ListOptions options = {});  // ListBox

struct Heading {
    Caption caption;
    int width = 0;  // twips, 0: by the first rows
    Qt::Alignment alignment = Qt::AlignLeft;
};
Control rows(Name name, std::vector<Heading> headings = {}, Size size = {});  // RowsBox

Control line(Name name = {});  // separates

Control widget(Name name, std::function<QWidget*(QWidget* parent)> make, Size size = {});
template <class W>
Control widget(Name name, Size size = {}) {
    return widget(
        name, [](QWidget* parent) -> QWidget* { return new W(parent); }, size);
}

}  // namespace notation

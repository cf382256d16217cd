#pragma once
#include <variant>
#include <vector>

// A window is a table, one line a control: kind, name, index in an array (-1: none), place, text number, and
// what else is special about it.
//
//   {Kind::Label,  "Label1",     0, cell(0, 0), 1234},
//   {Kind::Text,   "TxtIva",     0, cell(0, 1), 0, {.limit = 5}},
//   {Kind::Button, "CmdAceptar", -1, cell(1, 1), 287, {.standard = true}},

enum class Kind {
    Label,
    Text,
    Memo,    // several lines
    Masked,  // a text with fixed places, see Options::mask
    Button,
    Check,
    Option,     // excludes the others of its frame
    Combo,      // takes its entries only
    EditCombo,  // takes any text
    List,
    Table,  // a list with columns
    Tree,
    Picture,
    Progress,
    Frame,  // holds others; no line around it without a caption
    Tabs,   // holds pages
    Page,   // a frame of a Tabs; its text is the tab's
    Line,   // separates
    Space,  // takes the room that is left
};

// Either rows and columns, and the layout makes the words fit,
struct Cell {
    int row, column, rows = 1, columns = 1;
};
// or the place given, in twips.
struct Place {
    int left, top, width, height;
};
using Where = std::variant<Cell, Place>;

constexpr Where cell(int row, int column, int rows = 1, int columns = 1) {
    return Cell{row, column, rows, columns};
}
constexpr Where place(int left, int top, int width, int height) { return Place{left, top, width, height}; }

constexpr int pixels(int twips) { return twips / 15; }
constexpr int twips(int pixels) { return pixels * 15; }

struct Options {
    const char* caption = "";  // instead of a text number
    int limit = 0;             // characters that can be entered
    const char* mask = "";     // Qt's input mask
    bool standard = false;     // Enter presses this button
    bool cancel = false;       // Esc presses this button
    bool password = false;
    bool hidden = false;
    bool disabled = false;
    bool readOnly = false;
    bool bold = false;
    bool wrap = false;  // of a label
    bool right = false;
    bool centred = false;
    int points = 0;      // font size, 0: the window's
    int characters = 0;  // least width
    int lines = 0;       // least height
};

struct Control {
    Kind kind;
    const char* name = "";
    int index = -1;
    Where where = Cell{0, 0};
    int text = 0;
    Options options = {};
    std::vector<Control> inside = {};
};

struct WindowTable {
    const char* name;
    int text = 0;  // title
    const char* caption = "";
    int width = 0, height = 0;  // twips; 0: what the controls need
    bool resizable = false;
    std::vector<Control> controls;
};

struct MenuEntry {
    const char* name = "";  // "": a separator
    int index = -1;
    int text = 0;
    const char* caption = "";
    std::vector<MenuEntry> items = {};
};

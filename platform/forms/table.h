#pragma once
#include <QRect>
#include <QString>
#include <functional>
#include <vector>

#include "platform/text/caption.h"

class QWidget;

// What a window is made of. It is written in the words of notation.h.

constexpr int pixels(int twips) { return twips / 15; }
constexpr int twips(int pixels) { return pixels * 15; }

// "TxtNombre", or {"TxtIva", 3} in an array. It becomes the object's name: "TxtIva(3)".
struct Name {
    Name(const char* name = "", int index = -1);
    QString key;
};

// One control, or an arrangement of several.
struct Control {
    // In a grid.
    Control span(int columns) const;
    Control down(int rows) const;
    Control grows() const;  // takes the width that is left
    // Among places(), in twips.
    Control at(int left, int top, int width, int height) const;

    Control hidden() const;
    Control disabled() const;
    Control bold() const;
    Control points(int size) const;
    Control tip(const Caption& words) const;
    Control with(std::function<void(QWidget&)> step) const;  // anything else, once the control is made

    // The rest is for the notation and the builder.
    enum class Order { None, Grid, Places, Pages };
    enum class Key { None, Enter, Escape, Both };

    Control();
    Control(const Control&);
    Control& operator=(const Control&);
    ~Control();

    QString name;
    std::function<QWidget*(QWidget* parent)> make;  // empty: an arrangement without a widget of its own
    std::vector<std::function<void(QWidget&)>> steps;
    Caption caption;
    std::vector<std::function<void(QWidget&)>> words;  // run again in each new language
    Order order = Order::None;
    std::vector<std::vector<Control>> inside;
    QRect place;
    int columns = 0, rows = 1;  // 0: one, or all when it is alone in its row
    int characters = 0, lines = 0;
    bool growing = false;
    bool ties = false;    // a label that belongs to the next box
    bool closes = false;  // a button that does what the close box does
    Key key = Key::None;  // that presses this button
    QString enter;        // the control that Enter leads to
};

struct MenuEntry {
    Name name = {};  // none: a separator
    Caption caption = {};
    std::vector<MenuEntry> items = {};
};

struct WindowTable {
    const char* name;
    Caption title = {};
    int width = 0, height = 0;  // twips; 0: what the controls need
    bool resizable = false;
    std::vector<MenuEntry> menus = {};
    Control body = {};
    bool margins = true;  // False: the body reaches the window's edges, and places count from its corner
    // One row at the bottom right, exit last. What stands before a space() goes to the left.
    std::vector<Control> buttons = {};
    // Where Tab goes first; all others follow as they are written.
    std::vector<Name> tabOrder = {};
};

/*
 * Turns a WindowTable into the widgets, layouts, menus and tab order of a window. A body of given
 * places is laid out by coordinates in place(), any other by grids in arrange() and put(). Both
 * ways lead to make(), which creates a widget, enlists it in the window and fills it, and so comes
 * back to place() or arrange() for what is inside. What refers to controls by name, the targets of
 * Enter and the tab order, waits until all of them exist.
 */
#include "platform/forms/build.h"

#include <QGridLayout>
#include <QGroupBox>
#include <QMenuBar>
#include <QStackedWidget>
#include <QTabBar>
#include <QTabWidget>

#include "platform/forms/notation.h"

namespace {

constexpr int windowMargin = 12, frameMargin = 8, across = 8, between = 6;  // pixels

using Order = Control::Order;

// For mistakes in the table itself. The control's name stands in front, so the message leads to
// the entry.
[[noreturn]] void refuse(const Control& control, const char* why) {
    throw std::logic_error(control.name.toStdString() + ": " + why);
}

bool isBox(const QWidget* widget) { return widget->inherits("QLineEdit") || widget->inherits("QComboBox"); }

// With digits 7 pixels wide, 10 characters make a text box at least 10 * 7 + 14 = 84 wide, a combo
// box 106 and a label 70. Zero characters or lines leave that side alone. The font is measured as
// it is now, so steps that change it must have run.
void giveSize(QWidget* widget, const Control& control) {
    const QFontMetrics metrics(widget->font());
    const int border = widget->inherits("QComboBox") ? 36 : widget->inherits("QLabel") ? 0 : 14;
    if (control.characters > 0)
        widget->setMinimumWidth(control.characters * metrics.horizontalAdvance('0') + border);
    if (control.lines > 0) widget->setMinimumHeight(control.lines * metrics.height() + border);
}

// Qt's lists ask for 256 x 192. This one asks for what the table says.
class ListCell : public QWidgetItem {
  public:
    using QWidgetItem::QWidgetItem;
    QSize sizeHint() const override {
        const QSize told = widget()->minimumSize(), usual = QWidgetItem::sizeHint();
        // A hidden list is empty to the layout; without this it would still claim the room that
        // the table gives it.
        if (isEmpty()) return usual;
        return {told.width() > 0 ? told.width() : usual.width(),
                told.height() > 0 ? told.height() : usual.height()};
    }
};

// The cells of each control, in the order of the table.
QList<QRect> cellsOf(const std::vector<notation::Row>& rows) {
    QList<QRect> cells;
    // Controls alone in their row without a told width. They are widened at the end, when the
    // width of the whole grid is known.
    QList<qsizetype> alone;
    int width = 1;
    for (int y = 0; const notation::Row& row : rows) {
        // Each row starts at the left and steps over cells that a control from a row above reaches
        // into: under one of 2 rows in column 0, the next row begins in column 1.
        int x = 0;
        for (const Control& control : row) {
            while (std::ranges::any_of(cells, [&](const QRect& taken) { return taken.contains(x, y); })) ++x;
            if (row.size() == 1 && control.columns == 0) alone.append(cells.size());
            cells.append({x, y, qMax(1, control.columns), control.rows});
            // QRect::right() is the last column inside: from column 2 over 3 columns it is 4, and
            // the next control starts at 5.
            x = cells.last().right() + 1;
        }
        width = qMax(width, x);
        ++y;
    }
    for (const qsizetype one : alone) {
        const auto free = [&](QPoint cell) {
            return std::ranges::none_of(cells, [&](const QRect& taken) { return taken.contains(cell); });
        };
        // Widens by one column at a time, up to the edge or a taken cell. In a grid of 4 columns
        // whose last cell here belongs to a control from above, it ends with columns 0 to 2.
        while (cells[one].right() + 1 < width && free(cells[one].topRight() + QPoint(1, 0)))
            cells[one].adjust(0, 0, 1, 0);
    }
    return cells;
}

// Spare height goes to the lists, or stays at the bottom; spare width to the boxes, or to the last column.
void shareRoom(QGridLayout& grid, bool someoneGrows) {
    for (int i = 0; i < grid.count(); ++i) {
        int y, x, rows, columns;
        grid.getItemPosition(i, &y, &x, &rows, &columns);
        // The last row of a tall item gets the stretch: a list from row 1 over 3 rows gives it to
        // row 3.
        if (grid.itemAt(i)->expandingDirections() & Qt::Vertical) grid.setRowStretch(y + rows - 1, 1);
    }
    if (!someoneGrows && !(grid.expandingDirections() & Qt::Horizontal))
        grid.setColumnStretch(grid.columnCount() - 1, 1);
    // The alignment holds the grid to the height it asks for, but only while nothing in it expands
    // vertically, so a list can still grow.
    if (grid.rowCount() > 1) grid.setAlignment(Qt::AlignTop);
}

}  // namespace

void Builder::build(const WindowTable& table) {
    if (!table.menus.empty()) addMenus(table.menus, new QMenuBar(&window));
    if (!table.body.make && table.body.order == Order::Places) {
        if (!table.buttons.empty()) throw std::logic_error("among given places the buttons have theirs too");
        const QRect taken = place(table.body.inside[0], &window);
        if (table.margins) giveMargins(taken);
    } else {
        auto* page = new QVBoxLayout;
        const int margin = table.margins ? windowMargin : 0;
        page->setContentsMargins(margin, margin, margin, margin);
        page->setSpacing(windowMargin);
        auto* whole = new QVBoxLayout(&window);
        whole->setContentsMargins({});
        whole->setSpacing(0);
        // The bar made at the top of this method. Without menus this is null, and the layout gets
        // none.
        whole->setMenuBar(window.findChild<QMenuBar*>());
        whole->addLayout(page, 1);
        page->addLayout(arrange({{table.body}}, &window), 1);
        notation::Row buttons = table.buttons;
        if (std::ranges::none_of(buttons, &Control::growing))
            buttons.insert(buttons.begin(), notation::space());
        if (!table.buttons.empty()) page->addLayout(arrange({buttons}, &window));
    }
    // Only now, since a target may stand further down in the table than the box that leads to it.
    for (const auto& [box, target] : std::as_const(enterTargets))
        Entry::of(box)->enterLeadsTo(window.get<QWidget>(qPrintable(target)));
    orderTabs(table.tabOrder);
    // Comes last: where the table tells no size, the layout or the places made above decide it.
    setSize(table);
}

QWidget* Builder::make(const Control& control, QWidget* parent) {
    QWidget* widget = control.make ? control.make(parent) : new QWidget(parent);
    // Before giveSize(), which measures the font, and before the tab is added, which asks whether
    // a step has hidden the page.
    for (const auto& step : control.steps) step(*widget);
    auto* tabs = qobject_cast<QTabWidget*>(parent);
    if (tabs) {
        // Asked before addTab(), because the tabs hide and show their pages themselves and the
        // answer would then be theirs.
        const bool hidden = widget->isHidden();
        tabs->setTabVisible(tabs->addTab(widget, {}), !hidden);
    }
    if (auto* stack = qobject_cast<QStackedWidget*>(parent)) stack->addWidget(widget);
    giveSize(widget, control);
    // Before fill(), so that a holder stands ahead of its contents in the window's tab order.
    enlist(control, widget);
    fill(control, widget, tabs ? windowMargin : widget->inherits("QGroupBox") ? frameMargin : 0);
    return widget;
}

void Builder::enlist(const Control& control, QWidget* widget) {
    widget->setObjectName(control.name);
    // Empty names are not entered below, so many controls may go without one.
    if (window.named.contains(control.name)) refuse(control, "the name is taken");
    if (!control.name.isEmpty()) window.named.insert(control.name, widget);
    window.tabOrder.append(widget);

    if (!control.caption.isEmpty()) window.setCaption(*widget, control.caption);
    // Run once now and kept in the window to be run again. The lambda holds a copy, since the
    // reference ends with this loop.
    for (const auto& words : control.words) {
        words(*widget);
        window.words.append([words, widget] { words(*widget); });
    }
    if (!control.enter.isEmpty()) enterTargets.append({widget, control.enter});

    using enum Control::Key;
    auto* button = qobject_cast<Button*>(widget);
    if (control.key == Enter || control.key == Both) window.standardButton = button;
    if (control.key == Escape || control.key == Both) window.cancelButton = button;
    if (control.closes)
        window.on(*button, [&window = window] {
            if (window.letsGo()) window.closeRequested(CloseReason::Code);
        });

    if (control.order != Order::None) return;  // the box may be the first inside
    // A label that ties waits for the next control enlisted that holds no others. That one becomes
    // its buddy, to which the label's Alt letter leads. If it is a button or takes no focus, the
    // label stays without, as the next line forgets it in either case.
    if (untied && widget->focusPolicy() != Qt::NoFocus && !button) untied->setBuddy(widget);
    untied = control.ties ? static_cast<Label*>(widget) : nullptr;
}

void Builder::fill(const Control& holder, QWidget* parent, int margin) {
    if (holder.order == Order::Places) place(holder.inside[0], parent);
    // Pages need no layout here: make() sees the tabs or the stack as parent and adds each page to
    // it.
    if (holder.order == Order::Pages)
        for (const Control& page : holder.inside[0]) make(page, parent);
    if (holder.order != Order::Grid) return;
    QGridLayout* grid = arrange(holder.inside, parent);
    grid->setContentsMargins(margin, margin, margin, margin);
    // Needed for a single row too, which shareRoom() leaves without alignment.
    grid->setAlignment(Qt::AlignTop);
    parent->setLayout(grid);
}

QGridLayout* Builder::arrange(const std::vector<notation::Row>& rows, QWidget* parent) {
    // Owned here because refuse() may throw further down. The caller gets the bare pointer and
    // must hand it to a layout or widget, which then owns it.
    auto grid = std::make_unique<QGridLayout>();
    grid->setContentsMargins({});
    grid->setHorizontalSpacing(across);
    grid->setVerticalSpacing(between);
    const QList<QRect> cells = cellsOf(rows);
    bool someoneGrows = false;
    // The cells come in the order in which cellsOf() met the controls, so both must walk the rows
    // alike and take one cell for every control.
    for (auto next = cells.begin(); const notation::Row& row : rows) {
        for (const Control& control : row) {
            if (!control.place.isNull()) refuse(control, "at() is for places()");
            if (control.growing) grid->setColumnStretch(next->right(), 1);
            someoneGrows |= control.growing;
            put(control, parent, *grid, *next++);
        }
    }
    shareRoom(*grid, someoneGrows);
    return grid.release();
}

void Builder::put(const Control& control, QWidget* parent, QGridLayout& grid, QRect cells) {
    const auto [y, x, rows, columns] = std::tuple(cells.y(), cells.x(), cells.height(), cells.width());
    // What is hidden, disabled or bold as a whole needs a widget.
    if (!control.make && control.steps.empty() && control.order != Order::Places) {
        // A plain grid becomes a layout within the layout, and its controls get the outer parent.
        // Like the spacer below, it doesn't pass through make() and so isn't enlisted.
        if (control.order == Order::Grid)
            return grid.addLayout(arrange(control.inside, parent), y, x, rows, columns);
        return grid.addItem(new QSpacerItem(0, 0, QSizePolicy::Preferred), y, x, rows, columns);
    }
    QWidget* widget = make(control, parent);
    Qt::Alignment side;
    // What grows or spans several columns fills its cells. Otherwise a button keeps its own width
    // at the left, and a box of told length is held to just that, even if a wider control below
    // widens the column.
    const bool wide = control.growing || control.columns > 1;
    if (qobject_cast<Button*>(widget) && !wide) {
        side = Qt::AlignLeft;
    } else if (isBox(widget) && control.characters > 0 && !wide) {
        widget->setMaximumWidth(widget->minimumWidth());
        side = Qt::AlignLeft;
    }
    if (!widget->inherits("QAbstractScrollArea")) return grid.addWidget(widget, y, x, rows, columns, side);
    // Unlike addWidget(), addItem() doesn't see to the widget's parent; make() has already set it.
    grid.addItem(new ListCell(widget), y, x, rows, columns);
    // The label of a list stands beside its first line.
    QLayoutItem* before = x > 0 ? grid.itemAtPosition(y, x - 1) : nullptr;
    auto* label = before ? qobject_cast<Label*>(before->widget()) : nullptr;
    // The buddy was set by enlist() during make() above. A label that belongs to another control
    // keeps its alignment.
    if (label && label->buddy() == widget) before->setAlignment(Qt::AlignTop);
}

QRect Builder::place(const std::vector<Control>& controls, QWidget* parent) {
    // The union of all places, from which a holder gets its size, measured from its own corner: a
    // single control of 100 x 30 at (10, 20) makes it 110 x 50.
    QRect all;
    for (const Control& control : controls) {
        if (control.columns > 0 || control.rows > 1 || control.growing) refuse(control, "it is in no grid");
        if (control.characters > 0 || control.lines > 0) refuse(control, "its place gives its size");
        QWidget* widget = make(control, parent);
        // setGeometry() doesn't go below a minimum, such as the one an inner place() has just
        // given to this widget as a holder.
        widget->setMinimumSize(0, 0);
        widget->setGeometry(control.place);
        all |= control.place;
    }
    // In a grid the holder is as large as what it holds.
    if (parent != &window) parent->setMinimumSize((all | QRect(0, 0, 1, 1)).size());
    return all;
}

// The places move as one, and the window closes around them.
void Builder::giveMargins(QRect taken) {
    // For controls that take 300 x 200 from (20, 30), this is 324 x 224 from (8, 18). A control at
    // (20, 30) then moves to (12, 12).
    const QRect whole = taken + QMargins(windowMargin, windowMargin, windowMargin, windowMargin);
    // Direct children only: what lies inside them has its position relative to them and moves
    // along.
    for (auto* control : window.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        control->move(control->pos() - whole.topLeft());
    window.resize(whole.size());
}

// Calls itself for entries with items. Such an entry becomes a menu whose menuAction() stands in
// the menu above like a plain action, so name and caption are set the same way for both. An entry
// without a name is a separator.
void Builder::addMenus(const std::vector<MenuEntry>& entries, QWidget* menu) {
    for (const MenuEntry& entry : entries) {
        QAction* action = nullptr;
        if (entry.items.empty()) {
            action = new QAction(menu);
        } else {
            auto* inner = new QMenu(menu);
            addMenus(entry.items, inner);
            action = inner->menuAction();
        }
        menu->addAction(action);
        action->setObjectName(entry.name.key);
        action->setSeparator(entry.name.key.isEmpty());
        if (!action->isSeparator()) window.named.insert(entry.name.key, action);
        if (!entry.caption.isEmpty()) window.setCaption(*action, entry.caption);
    }
}

void Builder::orderTabs(const std::vector<Name>& first) {
    QList<QWidget*>& order = window.tabOrder;
    // Moves the named ones to the front and leaves the others in the table's order: a b c d with d
    // and b named becomes d a b c, then d b a c.
    for (int place = 0; const Name& name : first)
        order.move(order.indexOf(&window.get<QWidget>(qPrintable(name.key))), place++);
    // After the moves, since indexOf() must still find a named widget that doesn't take Tab.
    order.removeIf([](const QWidget* widget) { return !(widget->focusPolicy() & Qt::TabFocus); });
    if (first.empty()) return;
    // Qt would move tabs together with all that lies on their pages: their bar alone takes the keyboard.
    for (QWidget*& widget : order) {
        auto* tabs = qobject_cast<QTabWidget*>(widget);
        if (!tabs) continue;
        tabs->setFocusProxy(nullptr);
        tabs->setFocusPolicy(Qt::NoFocus);
        // The loop variable is a reference, so the window's own list holds the bar from here on.
        widget = tabs->tabBar();
    }
    // Each call links just two widgets, so the pairs must be linked from front to end.
    for (qsizetype i = 1; i < order.size(); ++i) QWidget::setTabOrder(order[i - 1], order[i]);
}

void Builder::setSize(const WindowTable& table) {
    // Changing the flags hides a window that is already shown, so this belongs before the first
    // show.
    window.setWindowFlags(Qt::Window | Qt::WindowTitleHint | Qt::WindowSystemMenuHint |
                          Qt::WindowCloseButtonHint);
    window.setWindowFlag(Qt::WindowMinMaxButtonsHint, table.resizable);
    const QSize size(pixels(table.width), pixels(table.height));
    if (size.isEmpty() && window.layout()) {
        // The window then follows what its layout asks for, also when the contents change later,
        // and can't be resized by hand. With places there is no layout, and the size it has by now
        // is fixed below.
        if (!table.resizable) window.layout()->setSizeConstraint(QLayout::SetFixedSize);
        return;
    }
    if (!size.isEmpty()) window.resize(size);
    if (!table.resizable) window.setFixedSize(window.size());
}

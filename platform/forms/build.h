#pragma once
#include "platform/forms/window.h"

class QGridLayout;

// Makes the controls of a window from its table. Throws std::logic_error when the table makes no sense.
class Builder {
  public:
    explicit Builder(Window& window) : window(window) {}
    void build(const WindowTable& table);

  private:
    QWidget* make(const Control& control, QWidget* parent);
    void enlist(const Control& control, QWidget* widget);
    void fill(const Control& holder, QWidget* parent, int margin);
    QGridLayout* arrange(const std::vector<std::vector<Control>>& rows, QWidget* parent);
    void put(const Control& control, QWidget* parent, QGridLayout& grid, QRect cells);
    QRect place(const std::vector<Control>& controls, QWidget* parent);  // what they take together
    void giveMargins(QRect taken);
    void addMenus(const std::vector<MenuEntry>& entries, QWidget* menu);
    void orderTabs(const std::vector<Name>& first);
    void setSize(const WindowTable& table);

    Window& window;
    Label* untied = nullptr;  // waits for its box
    QList<std::pair<QWidget*, QString>> enterTargets;
};

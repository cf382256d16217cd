#pragma once
#include "database/articles/listas.h"
#include "platform/forms/rowsbox.h"
#include "platform/forms/window.h"

// The live articles to choose one from: in the order of codes or PLUs, with a box that finds either. A PLU is
// one of the counter that is chosen above it.
class ArticleList {
  public:
    static Control controls();  // for the window's table

    // `changed` runs when another article, or none, becomes the chosen one.
    ArticleList(Window& window, Window::Handler changed);

    void load();  // in the order that the user prefers, the first one chosen
    void fill() { fill(order()); }
    bool choose(int code);  // False: it is not in the list
    void chooseNone();
    const ArticuloEnLista* chosen() const;  // null: none
    void setEnabled(bool enabled);

  private:
    OrdenLista order() const { return OrdenLista(orders.chosen()); }
    void fill(OrdenLista order, int code = 0);
    void orderChosen();
    void sortBy(int column);
    int codeTyped() const;
    bool find();  // False: nobody has the number that was typed
    void rowChanged();
    QString chosenNumber() const;  // code or PLU

    Window& window;
    const Window::Handler changed;
    ComboBox& counters = window.combo("Combo1");
    Controls<OptionButton> orders = window.array<OptionButton>("Option1");
    RowsBox& list = window.get<RowsBox>("Lista");
    Label& keyLabel = window.label("LblcoDIGO");
    TextBox& key = window.text("tXTcODIGO");
    QList<ArticuloEnLista> articles;
    int chosenCode = 0;
};

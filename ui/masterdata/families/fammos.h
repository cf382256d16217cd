#pragma once
#include "core/window/editor.h"

// The counters on which a family has a place, and the families of one counter in their order.
class FrmFamMos : public Editor {
    Q_OBJECT
  public:
    FrmFamMos();
    void load() override;

    void showBeside(const QWidget& editor);  // which also closes it: it has no frame
    void Refresca_Familias();
    void Refresca_Arbol(int mostrador);

  private:
    struct Counter {
        int number, position;
    };

    void showFamily();
    void listCounters();
    void chooseCounter();
    void store();
    bool handOver(const Counter& counter);

    ComboBox& family = combo("CmbFamilias");
    TextBox& familyName = text("Text1");
    ListBox& counterList = get<ListBox>("List1");
    TextBox& positionBox = text("TxtOrden");
    QTreeWidget& tree;
    QString shownFamily;
    QList<Counter> counters;  // as the lines of the list
};

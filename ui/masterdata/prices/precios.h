#pragma once
#include "core/window/editor.h"
#include "core/window/status.h"
#include "database/articles/precios.h"

// Gives the articles of a counter new prices and labels, one after the other, by keyboard. The list is in
// precios.cpp, what stores in entrada.cpp.
class FrmCambiosPrecio : public Editor {
    Q_OBJECT
  public:
    FrmCambiosPrecio();
    void load() override;

  protected:
    void closeRequested(CloseReason reason) override;
    void unloading(CloseReason reason) override;

  private:
    QStringList entries() const override { return boxes.texts(); }
    QString recordName() const override;
    void storeEntries() override { store(); }
    bool letsGo() override;

    struct Line : LineaPrecio {
        QString given = {};  // the new price, until the list is filled again
    };

    bool byPlu() const { return order.chosen() == 1; }
    int counter() const { return counters.text().toInt(); }
    void showHeadings(std::optional<int> marked);
    void chooseOrder();
    void sortBy(int column);
    void listAll();
    void fill();
    int rowOf(int code) const;  // -1: not listed
    QString cell(int row, int column) const;
    void chooseLine();
    bool leavesLine();
    void showLine();
    void chooseCounter();
    bool search();

    void apply();
    bool store();
    void moveOn();
    void labelFamily();
    void giveFamily(const QString& first, const QString& second);

    ComboBox& counters = combo("Combo1");
    TextBox& filter = text("Text1");
    Controls<OptionButton> order = array<OptionButton>("Option1");
    RowsBox& list;
    CheckBox& advance = check("Check1");
    Label& codeLabel = label("LblcoDIGO");
    TextBox& codeBox = text("tXTcODIGO");
    TextBox& currentPrice = text("TxtPrecioActual");
    Controls<TextBox> boxes = array<TextBox>("TxtNuevoPrecio");
    TextBox &newPrice = boxes[0], &firstLabel = boxes[1], &secondLabel = boxes[2];
    TextBox& family = text("Text2");
    Button& applyButton = button("Command1", 0);
    Label& per100g = label("Lbl100g");
    ResultLine& result = get<ResultLine>("LblInfo");

    QList<Line> lines;
    int shownRow = -1;     // whose data stand in the boxes
    bool stepped = false;  // there by itself, after a price
    QString soughtPlu;     // that was typed for it
    QString unknown;       // the last number that was told to be so
    OrdenPrecios sort = OrdenPrecios::Codigo;
    std::optional<OrdenPrecios> lastSort;  // by description or price
    // The boxes that the user has changed since they showed the line. The others may be out of date.
    QSet<const TextBox*> typed;
};

#pragma once
#include <optional>

#include "core/window/editor.h"
#include "core/window/status.h"
#include "database/master/teclados.h"

// Which article lies on which key. A box is stored when it is left, and then all show what the shop holds.
class KeyEditor : public Editor {
  public:
    void load() override;

  protected:
    // `order`: by PLU and for counters only, and the boxes show the articles' positions.
    KeyEditor(const char* name, TextId title, bool order);

    void closeRequested(CloseReason reason) override;
    void unloading(CloseReason) override;

  private:
    enum class Outcome { Stored, Refused, Failed };

    void connectBox(int index, TextBox& box);
    void listOwners();
    void listTables();
    std::optional<Destino> target() const;
    int keysOnPage() const { return pageSizes.text().toInt(); }
    void turnTo(int key);
    void showKeys();
    QString storedText(int index) const;
    Outcome store(int index);
    void printKeys();

    const bool order;
    bool bySection = false;  // the lists are sections and their families
    std::optional<Teclado> keyboard;
    int firstKey = 1;
    QMap<int, ArticuloEnTecla> stored;
    std::optional<QString> rejected;  // what the current box could not store

    OptionButton& byCode = option("OptCodigo");
    OptionButton& byPlu = option("OptPlu");
    OptionButton& ofCounter = option("OptMostrador");
    OptionButton& ofScale = option("OptBalanza");
    Label& ownerLabel = label("LblDestino");
    ComboBox& owners = combo("CmbDestino");
    ComboBox& tables = combo("CmbTabla");
    ComboBox& pageSizes = combo("CmbTeclas");
    Button& back = button("CmdAnterior");
    Button& forward = button("CmdSiguiente");
    Button& listing = button("CmdListado");
    ResultLine& result = get<ResultLine>("LblInfo");
    const Controls<QWidget> cells = array<QWidget>("Tecla");
    const Controls<Label> numbers = array<Label>("LblTecla"), names = array<Label>("LblNombre");
    const Controls<TextBox> boxes = array<TextBox>("TxtTecla");
};

class FrmTeclas2T : public KeyEditor {
  public:
    FrmTeclas2T();
};

class FrmTeclas2TE : public KeyEditor {
  public:
    FrmTeclas2TE();
};

class FrmOrdTec : public KeyEditor {
  public:
    FrmOrdTec();
};

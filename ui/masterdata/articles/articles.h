#pragma once
#include <QTabWidget>
#include <QTimer>

#include "core/window/editor.h"
#include "core/window/status.h"
#include "database/articles/textos.h"
#include "ui/masterdata/articles/form.h"

// The article editor: one stored article at a time, found by its code or by counter and PLU, or a new one.
class FrmArticulo2 : public Editor {
    Q_OBJECT
  public:
    FrmArticulo2();
    void load() override;

  protected:
    void takePlace() override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void closeRequested(CloseReason reason) override;

  private:
    QStringList entries() const override;
    QString recordName() const override;
    void storeEntries() override { store(); }
    void dropEntries() override;
    ComboBox* keyBox() override { return state.isStored() && !PorCodigo ? &plu : &code; }
    bool isStored() const override { return state.isStored(); }
    bool givenIsStored() override;
    void showGiven(ComboBox& key) override;

    // navigation.cpp
    void connectKeys();
    RegArticulo typedKeys() const;
    void codeChanged();
    void codeEntered();
    void counterChosen();
    void pluChosen();
    void pluLeft();
    void MostrarArticulo(const RegArticulo& article, bool byCode);
    void showNew(const RegArticulo& article);
    RegArticulo entered();    // the one on show
    RegArticulo following();  // a new one after that on show, with its habits
    void showKeys(const RegArticulo& article);
    void showLongTexts();
    void setStored(bool stored);
    void enableKeys();
    void LlenarCodigos();
    void listCounter();

    // commands.cpp
    void connectCommands();
    void store();
    void remove();
    void clear();
    void beginNext(const Caption& result);
    bool hasKeys();
    void editLines();
    void editText(TextoArticulo text, MemoBox& view);
    void printLabels();
    void renumber();

    ComboBox& code = combo("CmbCodigo");
    ComboBox& counter = combo("CmbSeccion");
    ComboBox& plu = combo("CmbPlu");
    ComboBox& family = combo("CmbFam");
    StateLabel& state = get<StateLabel>("LblInfo");
    ResultLine& result = get<ResultLine>("LblInfo2");
    Label& count = label("Label14");
    TextBox& lastChange = text("TextUM");
    QTabWidget& pages = get<QTabWidget>("SSTab1");
    QTabWidget& textTabs = get<QTabWidget>("SSTab2");
    Controls<MemoBox> longTexts = array<MemoBox>("RTB1", 0, 1);  // they hold those of a new article
    Button& storeButton = button("CmdAceptar");
    ArticleForm data{*this};
    QTimer typingPause;

    bool PorCodigo = true;                 // the stored article on show was found by its code
    std::array<int, 3> keysOnShow{};       // code, counter and PLU: only others are looked up again
    std::optional<QStringList> heldLines;  // 21 to 40, until they are stored with the article
    // While a code is typed: what a new one stands for, whatever stored articles its first digits show.
    std::optional<RegArticulo> begun;
};

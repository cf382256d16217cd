#pragma once
#include <optional>

#include "core/texts/textos.h"
#include "core/window/editor.h"
#include "core/window/status.h"
#include "database/master/destino.h"

// A window that shows, stores and deletes the bar-code settings of one counter or scale at a time.
class BarcodeEditor : public Editor {
  public:
    void load() override;

  protected:
    // `values` stand below the target; `first` are those of them that Tab goes through before accept.
    BarcodeEditor(const char* name, const char* titleEnd, const Control& values, std::vector<Name> first);

    static Caption outcomeOf(bool added) { return added ? Txt::DatoGuardado : Txt::DatoModificado; }

    virtual void clearValues() = 0;
    virtual bool showValues(Destino target) = 0;          // False: it has none
    virtual Caption storeValues(Destino target) = 0;      // what is told of it; empty: nothing was stored
    virtual bool deleteValues(Destino) { return false; }  // False: nothing was deleted

    // One more kind of target, which is the same for all scales of a model and can't be deleted.
    void offerModel(const QString& name, int code, bool chosenAtLoad);
    void onlyChooses();  // no state and no delete
    void CargarDatos();

  private:
    QString recordName() const override;
    void storeEntries() override { accept(); }

    enum Kind { Counter, Scale, FirstModel };

    std::optional<Destino> target() const;
    void listNumbers();
    void accept();
    void remove();

    ComboBox& kinds = combo("CmbTipo");
    ComboBox& numbers = combo("CmbNumero");
    Label& numberLabel = label("LblNumero");
    StateLabel& state = get<StateLabel>("LblInfo");
    ResultLine& result = get<ResultLine>("LblInfo2");
    Button& acceptButton = button("CmdAceptar");
    Button& deleteButton = button("CmdBorrar");
    std::optional<Destino> shownTarget;
    int firstKind = Counter;
    bool tellsState = true;
};

#pragma once
#include "automation/commands/definiciones.h"
#include "core/window/editor.h"
#include "core/window/status.h"

// The editor of the commands that other programs start this one with. Each change writes the whole file.
class FrmLineaComandos : public Editor {
    Q_OBJECT
  public:
    FrmLineaComandos();
    void load() override;

  private:
    QStringList entries() const override;
    QString recordName() const override { return word.text() + ' '; }
    void storeEntries() override { store(); }
    ComboBox* keyBox() override { return &word; }
    QString givenKey() override;
    bool isStored() const override { return state.isStored(); }
    bool givenIsStored() override { return givenCommand() >= 0; }
    void showGiven(ComboBox&) override;
    void CargarComandos();
    void showCommand(const DefinicionComando* command);  // null: a new one
    void showFiles();
    qsizetype givenCommand();  // its place; -1: a new one
    void store();
    void remove();
    void restoreDefaults();

    int chosenAction() const { return action.currentIndex() + 1; }

    QList<DefinicionComando> commands;
    StateLabel& state = get<StateLabel>("LblInfo");
    ResultLine& result = get<ResultLine>("LblInfo2");
    ComboBox& word = combo("CmbTexto");
    ComboBox& action = combo("cmbaccion");
    const Controls<Label> fileLabels = array<Label>("lblAdicional");
    const Controls<TextBox> files = array<TextBox>("TxtAdicional");
    CheckBox& endsProgram = check("ChkSalir");
    Button& acceptButton = button("CmdAceptar");
};

/*
 * Declares the counter editor, whose references are bound by name to the widgets that the table in
 * mostrador.cpp describes, so a name changed there must be changed here too.
 */
#pragma once
#include "database/master/mostradores.h"
#include "ui/masterdata/record/recordeditor.h"

// The counter editor of the shop tree.
class FrmMostrador2 : public RecordEditor {
    Q_OBJECT
  public:
    FrmMostrador2();

  private:
    QList<int> storedKeys() const override { return NumerosMostradores(); }
    QStringList entries() const override { return RecordEditor::entries() << target.text(); }
    bool showRecord(int number) override;
    Outcome storeRecord(int number) override;
    Outcome deleteRecord(int number) override;
    int kind() const;
    bool needsAddress() const;
    void chooseTarget();
    void showLinkBoxes();

    TextBox& section = text("TxtMaquina");
    ComboBox& target = combo("CmbEnviar");
    ComboBox& serialPort = combo("CmbCOM");
    // The fourth of the labels sharing the name "Label2", counted from 0.
    Label& serialLabel = label("Label2", 3);
    TextBox& address = text("TxtIP");
    Label& addressLabel = label("Label3");
    TextBox& tcpPort = text("TextPzemo");
    Label& tcpLabel = label("LabelPzemo");
    TextBox& folder = text("TextPathSec");
    ResultLine& result = get<ResultLine>("LblInfo2");
    // The record last shown, or an empty one for a new number; the bound boxes and deleteRecord
    // work on it.
    MostradorLeido counter;
};

#pragma once
#include "database/master/equipos.h"
#include "ui/masterdata/record/recordeditor.h"

// The scale editor of the shop tree, for the scales of one counter.
class FrmBalanza : public RecordEditor {
    Q_OBJECT
  public:
    FrmBalanza();

    void SeccionAsignada(int mostrador);
    void modifyOnly(int scale);

  private:
    QList<int> storedKeys() const override;
    QStringList entries() const override { return RecordEditor::entries() << type.text(); }
    bool showRecord(int number) override;
    Outcome storeRecord(int number) override;
    void chooseType();
    void enableBoxes();

    Label& counterLabel = label("LblMostrador");
    ComboBox& type = combo("CmbTipo");
    Label& addressLabel = label("LblIP");
    TextBox& address = text("TxtIP");
    CheckBox& serverBox = check("ChkServidora");
    Label& serverNote = label("LblInfoIP");
    ResultLine& result = get<ResultLine>("LblInfo2");

    const bool serverHasName;  // the scales need no address then
    int counter = 0, section = 0;
    std::optional<int> server;  // the shop's
    RegEquipo scale;
    bool isServer = false;
};

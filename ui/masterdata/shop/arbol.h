#pragma once
#include "core/window/editor.h"
#include "core/window/status.h"
#include "platform/forms/popup.h"

class QTreeWidgetItem;
class RecordEditor;

// The shop as a tree of its counters and their scales.
class FrmSeccionyMaquina : public Editor {
    Q_OBJECT
  public:
    FrmSeccionyMaquina();
    void load() override;

    void Refresca_Arbol();  // what was open and chosen stays so
    void Informar(const QString& clave);

  private:
    QTreeWidgetItem* chosen() const;
    PopupMenu menu();
    void open(RecordEditor& editor);
    void createCounters();
    void modifyCounter();
    void deleteCounter();
    void createScales();
    void modifyScale();
    void deleteScale();

    QTreeWidget& tree;
    MemoBox& panel = get<MemoBox>("info");
    ResultLine& result = get<ResultLine>("lblinfo2");
};

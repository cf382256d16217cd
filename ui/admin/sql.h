#pragma once
#include "core/window/editor.h"

class QTableView;
class SqlRows;

// The administrator's console: one statement on the shop database and what it finds.
class FrmSQL : public Editor {
    Q_OBJECT
  public:
    FrmSQL();

  protected:
    void unloading(CloseReason reason) override;

  private:
    void run();
    void removeRows();
    void showCount(int count);

    SqlRows* rows;
    QTableView* view;
    QString query;                  // whose rows are shown
    bool structureChanged = false;  // the tables no longer are what the program has found at its start
};

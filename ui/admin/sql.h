#pragma once
#include "core/window/editor.h"
#include "platform/data/database.h"
#include "platform/forms/rowsbox.h"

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
    void showRows(Recordset found);
    void forgetRows();
    void showCount(int count);

    MemoBox& statement = get<MemoBox>("TxtSql");
    RowsBox& rowList = get<RowsBox>("LstFilas");
    Label& countLine = label("LblFilas");
    Button& deleteButton = button("CmdBorrar");

    QString query;                  // whose rows are shown
    bool structureChanged = false;  // the tables no longer are what the program has found at its start
};

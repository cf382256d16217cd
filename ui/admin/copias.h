#pragma once
#include "admin/backup/copias.h"
#include "core/window/editor.h"
#include "platform/forms/rowsbox.h"

// Backups of the shop database: makes them and puts one back.
class FrmResturarBackup : public Editor {
    Q_OBJECT
  public:
    FrmResturarBackup();
    void load() override;

  private:
    bool listCopies();  // True: it is another list than before
    void restore();
    bool putBack(const QString& copy);  // False: the list has changed

    Label& folder = label("LblCarpeta");
    RowsBox& copyList = get<RowsBox>("LstCopias");
    QList<CopiaSeguridad> copies;
};

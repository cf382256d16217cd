#pragma once
#include "core/window/editor.h"

// Backups of the shop database: makes them and puts one back.
class FrmResturarBackup : public Editor {
    Q_OBJECT
  public:
    FrmResturarBackup();
    void load() override;

  protected:
    void captionsRefreshed() override;

  private:
    void listCopies();
    void restore();
};

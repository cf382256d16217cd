#pragma once
#include <QProgressBar>

#include "core/window/editor.h"

// The archiver's progress. It stays until the program ends.
class frmProc : public Editor {
  public:
    frmProc();
    void tell(int step, int last, const QString& atWork);

  protected:
    void closeRequested(CloseReason) override {}

  private:
    QProgressBar& procbar = get<QProgressBar>("procbar");
};

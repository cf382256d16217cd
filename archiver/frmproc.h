#pragma once
#include <QProgressBar>

#include "platform/forms/window.h"

// The archiver's progress. It stays until the program ends.
class frmProc : public Window {
  public:
    frmProc();
    void tell(int step, int last, const QString& atWork);

  protected:
    void closeRequested(CloseReason) override {}

  private:
    QProgressBar& procbar = get<QProgressBar>("procbar");
};

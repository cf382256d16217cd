#pragma once
#include <QTimer>

#include "core/window/editor.h"

// What runs and a detail of it, while a long operation keeps the program busy. Takes no input.
class frmWAIT : public Editor {
    Q_OBJECT
  public:
    frmWAIT();
    void load() override;

    // Shows the two lines at once, also when no events run.
    void tell(const QString& what, const QString& detail = {});

  protected:
    void closeRequested(CloseReason) override {}
    void unloading(CloseReason) override { TimerWait.stop(); }

  private:
    Label& whatLine = label("Label1");
    Label& detailLine = label("Label2");
    QTimer TimerWait;
};

#pragma once
#include <QTimer>

#include "platform/forms/window.h"

// The communications monitor: shows what the running exchange tells (scale/link/monitor.h) and stops it.
class frmMonitor : public Window {
    Q_OBJECT
  public:
    frmMonitor();

    // From now on the window opens and closes as exchanges ask for it.
    static void install();

  protected:
    void closeRequested(CloseReason reason) override;

  private:
    void follow();
    void refresh();
    void showLines();
    void showStep();
    void copyLines();

    QTimer clock;
    int linesForgotten = 0, linesRead = 0;  // since the program's start
    QString step;                           // the last heading
};

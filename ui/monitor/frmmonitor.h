#pragma once
#include <QTimer>

#include "core/window/editor.h"

// The communications monitor: shows what the running exchange tells (scale/link/monitor.h) and stops it.
class frmMonitor : public Editor {
    Q_OBJECT
  public:
    frmMonitor();

    // From now on the window opens and closes as exchanges ask for it.
    static void install();

  protected:
    void closeRequested(CloseReason reason) override;
    void keyPressEvent(QKeyEvent* event) override;

  private:
    void follow();
    void refresh();
    void showLines();
    void showStep();
    void copyLines();

    PictureBox& connectingPicture = get<PictureBox>("Image2");
    Label& stepLine = label("Label1");
    QProgressBar& progress = get<QProgressBar>("barra1");
    Label& errorBanner = label("LblError");
    ListBox& list = get<ListBox>("List1");
    Label& sendLight = label("LuzEnvio");
    Label& receiveLight = label("LuzRecibe");
    Button& stopButton = button("cmdmonitorstop");
    Button& exitButton = button("Command1");

    QTimer clock;
    int linesForgotten = 0, linesRead = 0;  // since the program's start
    QString step;                           // the last heading
};

#pragma once
#include <QApplication>

// The program's QApplication: one look for all windows, and no error of a handler ends the program. It is
// told and logged, and the window stays.
class Application : public QApplication {
    Q_OBJECT
  public:
    Application(int& count, char** arguments);
    bool notify(QObject* receiver, QEvent* event) override;

    // The one look, and how clicks and keys are heard, also for a test's QApplication.
    static void applyLook();

    // False when the program runs without a display: then nobody sees a window or answers a question.
    static bool someoneIsThere();

    // Message boxes, file dialogs and questions as windows, when someone is there.
    static void installDoors();
};

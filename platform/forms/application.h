#pragma once
#include <QApplication>
#include <QWindow>
#include <memory>

// The program's QApplication: one look for all windows, and no error of a handler ends the program. It is
// told and logged, and the window stays.
class Application : public QApplication {
    Q_OBJECT
  public:
    Application(int& count, char** arguments);
    bool notify(QObject* receiver, QEvent* event) override;
    bool eventFilter(QObject* receiver, QEvent* event) override;

    // The one look, and how clicks and keys are heard, also for a test's QApplication.
    static void applyLook();

    // False when the program runs without a display: then nobody sees a window or answers a question.
    static bool someoneIsThere();

    // Keeps all windows that this program opens by themselves in front of one of another program, which waits
    // for it. `window` is the number of that one, with the word "modal" behind it if it is; empty: none. Only
    // X11 can do that.
    void showOver(const QString& window);

    // Message boxes, file dialogs and questions as windows, when someone is there.
    static void installDoors();

  private:
    std::unique_ptr<QWindow> below;
    bool belowIsModal = false;
};

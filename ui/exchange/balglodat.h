#pragma once
#include <QTimer>

#include "platform/forms/window.h"

// What becomes of each record while an exchange file is read or written. Only to be looked at.
class FrmBalGloDat : public Window {
    Q_OBJECT
  public:
    FrmBalGloDat();

    void begin(const QString& title);
    void dato(const QString& line);
    void end();  // the last lines stay readable for a moment

  private:
    ListBox& list = get<ListBox>("List1");
    QTimer closing;
    QTimer scrolling;  // once for all lines that arrive together
};

#pragma once
#include <QDate>

#include "core/window/editor.h"

// Deletes the totals and tickets of a period.
class frmMantenimiento : public Editor {
    Q_OBJECT
  public:
    frmMantenimiento();
    void load() override;

  private:
    QDate enteredDate(int end) const;  // 0 the first day, 1 the last
    void purge();

    Controls<OptionButton> kinds = array<OptionButton>("Opttotal");
    Controls<TextBox> dates = array<TextBox>("TxtDesde");
    Controls<TextBox> dateParts = array<TextBox>("TxtFecha");
    const bool singleBoxes;
};

#pragma once
#include "platform/forms/controls.h"
#include "platform/forms/table.h"

// A button at a given place whose caption breaks at its blanks, and is written smaller where that is not
// enough.
class WrappingButton : public Button {
    Q_OBJECT
  public:
    using Button::Button;
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override;

  protected:
    void paintEvent(QPaintEvent* event) override;

  private:
    QSize needs(const QFont& letters, int width) const;
    QFont fittingFont(int width) const;
};

namespace notation {
Control wrappingButton(Name name, Caption caption);
}

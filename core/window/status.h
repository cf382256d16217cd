#pragma once
#include "platform/forms/window.h"

// What every editor tells of its record, in the same way. In a table: widget<StateLabel>("LblEstado").

// Whether the key in the boxes is a new one (on white) or a stored one (on yellow).
class StateLabel : public Label {
    Q_OBJECT
  public:
    explicit StateLabel(QWidget* parent);

    // From now on this button says what it would do: add or modify.
    void setAcceptButton(Button& button);
    void setStored(bool stored);
    bool isStored() const { return stored; }

    QSize sizeHint() const override;  // the same for both states

  private:
    Button* acceptButton = nullptr;
    bool stored = false;
};

// What became of the last command. It stands first among the buttons, with grows(), or in a row of its own.
class ResultLine : public Label {
    Q_OBJECT
  public:
    explicit ResultLine(QWidget* parent);

    void done(const Caption& what);
    void refused(const Caption& why);
    void clear() { done({}); }
    void clearDone();  // a refusal stays

  private:
    void tell(const Caption& words, QColor ink);

    bool tellsSuccess = false;
};

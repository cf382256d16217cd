#pragma once
#include <QColor>
#include <QPointer>
#include <functional>

#include "platform/forms/entryrules.h"

class QEvent;
class QLineEdit;
class QWidget;

// What every kind of box has in common: how it is entered, what it takes, and how it is left. Entered by key
// or by the program, its text is selected. It is left when the user goes on to another control of its window,
// not when a message box or another program comes in front; then it signals left(). A wrong number keeps it
// from being left, as its own check may.
class Entry {
  public:
    EntryRules rules;
    // Runs on leaving, and tells the user itself what is wrong. False keeps the focus in the box, and the key
    // or click that was to leave it does nothing.
    std::function<bool()> check;
    std::function<void()> enter;  // what Enter does here, in place of what it does in the window

    void enterLeadsTo(QWidget& target);
    void tint(const QColor& ground);                            // QColor(): the usual background
    virtual bool takesNumbers() const { return rules.number; }  // or dates: see NumberKeys
    virtual void takeTyped() {}  // what is typed but doesn't count yet counts now, unless it is wrong

    static Entry* of(QWidget* control);  // null: it is no box
    // Leaves the box that has the focus. False: a box of the window holds a wrong value, and has the focus
    // now.
    static bool leaveAll(QWidget& window);

  protected:
    explicit Entry(QWidget& box) : box(box) {}
    virtual ~Entry() = default;

    virtual void selectText() = 0;
    virtual void signalLeft() = 0;

    // Around the box's own handling of each event. True: it was Enter, and is done.
    bool takesEnter(QEvent* event);
    void followFocus(QEvent* event);
    void applyRulesTo(QLineEdit& ruled);
    virtual bool isWrong() const;  // what the user has entered is no number that fits
    virtual QString typedText() const;
    bool passesCheck();

  private:
    friend bool moveFocus(QWidget& target);

    QString caption() const;
    void depart();
    void focusLost(Qt::FocusReason reason);

    QWidget& box;
    QPointer<QLineEdit> line;  // in which its text is typed
    bool inside = false;       // entered and not left yet
    bool unchecked = false;    // entered since its check last passed
};

// Leaves the current box, gives `target` the focus and selects its text. False, and the focus stays, when the
// box refuses its value or the target is hidden or disabled.
bool moveFocus(QWidget& target);

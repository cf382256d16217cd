#pragma once
#include <QObject>

class QKeyEvent;

// What some keys mean in a box for a number or a date. The number pad gives digits and the decimal sign also
// while NumLock is off, as it is after most starts of Linux; else its 2 and 3 would be arrows and choose
// something else. An accent, which waits for its letter on many keyboards, is an apostrophe: 6´50.
//
// In every box, Alt with a letter that no button has types nothing: it would replace the selected text, or
// choose another entry.
class NumberKeys : public QObject {
  public:
    using QObject::QObject;
    bool eventFilter(QObject* receiver, QEvent* event) override;
};

// What such a key means there. Null: what it gives by itself.
QChar numberSign(const QKeyEvent& key);

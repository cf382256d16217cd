#pragma once
#include "platform/forms/window.h"

// "A new database is being made": shown while the start makes the shop's first one.
class Form2 : public Window {
    Q_OBJECT
  public:
    Form2();
};

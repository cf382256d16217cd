#pragma once
#include "platform/forms/window.h"

// The base of the windows in which the shop's data is edited: the program's icon and header picture, and
// errors told in the user's words.
class Editor : public Window {
    Q_OBJECT
  public:
    explicit Editor(const WindowTable& table);

  protected:
    // Runs what reads or writes the shop. An error is shown, the window stays as it is, and the answer is
    // False.
    bool attempt(const std::function<void()>& work);
};

#pragma once
#include "core/window/header.h"
#include "platform/forms/window.h"

// The base of every window that the user works in: the program's icon and header picture.
class Editor : public Window {
    Q_OBJECT
  public:
    explicit Editor(const WindowTable& table, Band band = Band::Full);
};

#pragma once
#include "core/window/header.h"
#include "platform/forms/window.h"

// The base of the windows in which the shop's data is edited: the program's icon and header picture.
class Editor : public Window {
    Q_OBJECT
  public:
    explicit Editor(const WindowTable& table, Band band = Band::Full);
};

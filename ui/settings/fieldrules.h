#pragma once
#include "platform/forms/window.h"

namespace settings {

// What each box takes, and what is checked or tidied when it is left.
void giveFieldRules(Window& window);

}  // namespace settings

// Compiled once for all windows.
#include "cmake/headers/common.h"
#include "platform/forms/window.h"

#pragma once
#include "platform/forms/windowlist.h"

// Every window that the main program can show.
WindowList allWindows();

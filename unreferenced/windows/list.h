#pragma once
#include "platform/forms/windowlist.h"

// The windows that no program opens.
WindowList unreferencedWindows();

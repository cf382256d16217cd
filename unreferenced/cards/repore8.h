#pragma once
#include "platform/print/document.h"

// A sample sheet of eight price cards.
PrintDocument ReporE8();

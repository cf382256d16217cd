#pragma once
#include "platform/forms/table.h"

constexpr int FewKeys = 28, MostKeys = 56;  // on a page

// `order`: for the key order, which has no options and no listing.
WindowTable keyboardTable(const char* name, TextId title, bool order);

#pragma once
#include "platform/forms/notation.h"

WindowTable articleEditorTable();

constexpr int firstLongTextTab = 3;  // of SSTab2

// RTB1(index): a text that is only shown here.
Control textView(int index);

// A box of articleBoxes() behind its label.
notation::Row articleField(Name name, int characters = 0,
                           const std::function<Control(Control)>& dress = std::identity());

#pragma once
#include "platform/forms/window.h"

// The article editor's controls that stay out of sight. Those that hold a member of the record are lines of
// articleBoxes(), and are shown and stored as all others.

Control hiddenArticleControls();

// The pages of SSTab2 that stand before and behind the two long texts.
std::vector<Control> pagesBeforeLongTexts();
std::vector<Control> pagesBehindLongTexts();

void connectHiddenArticleControls(Window& editor);

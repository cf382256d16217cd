#pragma once
#include "platform/forms/table.h"

// What the settings window is made of. Controls stand enabled or disabled as for settings that are all off.
namespace settings {

WindowTable table();

// The page behind each line of the list of categories.
QList<int> categoryPages();

// What no category shows. It is loaded and saved like the rest, and comes into sight with a refused value.
Control scaleSystemsFrame();
Control workOptionsFrame();
Control scaleTextsPanel();
Control concentratorTotalsFrame();
Control scaleTotalsFrame();
Control socketLinkFrame();
Control highRangePage();
Control concentratorPage();
Control lowRangePage();
Control masterLinkPage();
Control modemPage();

std::vector<Caption> concentratorSizes();
Caption erasing(const Caption& what);

}  // namespace settings

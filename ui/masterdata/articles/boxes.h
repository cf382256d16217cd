#pragma once
#include <variant>
#include <vector>

#include "database/articles/regarticulo.h"
#include "platform/forms/window.h"

// The boxes in which the article editor shows a member of the record. Layout, typing, showing, reading back
// and checking all go by this table.
struct ArticleBox {
    Name name, label;
    Caption caption;
    std::variant<int*, double*, QString*> member;
    EntryRules rules;
    Name enter = {};  // where Enter leads; without one, where Tab does
};
std::vector<ArticleBox> articleBoxes(RegArticulo& article);

// Of the two price boxes, the one of the shop's currency.
const char* priceBoxName();
ArticleBox otherPriceBox();  // it holds no member

constexpr int lastDescription = 20;  // Text8(0) is the name

EntryRules euroRules();
EntryRules bandPriceRules();

// ",5" becomes 0,5.
void completeWhileTyped(Window& window, TextBox& price);

bool isSpecialFamily(int family);

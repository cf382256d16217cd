#pragma once
#include <variant>
#include <vector>

#include "database/articles/regarticulo.h"
#include "platform/forms/entryrules.h"
#include "platform/forms/table.h"

// The boxes in which the article editor shows a member of the record. Layout, typing, showing, reading back
// and checking all go by this table.
struct ArticleBox {
    Name name, label;
    Caption caption;
    std::variant<int*, double*, QString*> member;
    int most;  // that the field holds: a whole number's value, a text's length
    EntryRules rules;
    Name enter = {};  // where Enter leads; without one, where Tab does
};
std::vector<ArticleBox> articleBoxes(RegArticulo& article);

// Of the two price boxes, the one of the shop's currency.
const char* priceBoxName();

EntryRules bandPriceRules();

bool fitsField(const ArticleBox& box, const QString& text);

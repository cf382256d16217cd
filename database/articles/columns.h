#pragma once
#include <variant>
#include <vector>

#include "database/articles/regarticulo.h"
#include "platform/data/recordset.h"

// Which member of RegArticulo belongs to which column of `articulo`, and how the two ways of storing an
// article treat it. The code that reads, compares and writes articles goes through this table.

// An article's data in groups. Each group has send flags of its own.
enum SendGroup { NoGroup = 0, ArticleData = 1, Texts = 2, TextLines = 4, BarCodes = 8 };

struct ArticleColumn {
    // What the import of an exchange file does with the column of a stored article.
    enum Import {
        Untouched,
        OnlyNew,    // written into new articles alone
        Always,     // 0 counts as a value
        WhenGiven,  // 0 and an empty text mean: not in the file
        NotErased,  // 0 and an empty text differ from the stored value but don't replace it
    };
    using Member = std::variant<int RegArticulo::*, double RegArticulo::*, bool RegArticulo::*,
                                QString RegArticulo::*, decltype(&RegArticulo::des_plu),
                                decltype(&RegArticulo::tip_let), decltype(&RegArticulo::tar)>;

    QString name;
    Member member;
    size_t slot;    // of an array
    bool compared;  // GuardarArticulo() without `forzar` looks at it to see whether the article has changed
    Import import;
    int groups;  // an import marks these groups to be sent when the column differs

    // The text lines keep their blanks; blanks around codes and names mean nothing.
    Value of(const RegArticulo& articulo) const;
    void fill(RegArticulo& articulo, const Value& stored) const;
    bool differs(const Value& stored, const RegArticulo& articulo) const;
};

const std::vector<ArticleColumn>& articleColumns();

// What follows "des_plu" or "tip_let" in the name of a line's column: 1 to 9, 0, x, 11 to 20.
QString slotName(size_t slot);

// A column that has no value yet never differs.
bool differs(const Value& stored, const Value& value);

// Sets a column only when that changes it, so that an unchanged row isn't written at all.
void put(Recordset& row, const QString& column, const Value& value);

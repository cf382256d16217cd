#pragma once
#include <array>
#include <span>
#include <vector>

#include "importcontrol/state/texts.h"
#include "platform/data/value.h"

// The field codes of a layout, in the order in which the editor offers them.
enum class CampoImport {
    COD,
    PLU,
    MOS,
    SUB,
    FAM,
    PRC,
    WGH,
    CAD,
    PRE,
    TAR,
    ETQ,
    CBA,
    TLT,
    TXT,
    TYP,
    GPC,
    TRM1,
    PRC1,
    TRM2,
    PRC2,
    IVA,
    TEC,
    JTEC,
    NPR,
    MER,
    PRC100,
    BAJA,
    IMAGE,
    TARIF,
    ONKEY,
    TLarge,
};

struct FieldCode {
    // What a stored article does with the field's column.
    enum Storing {
        OwnRule,
        Stored,    // when given
        Compared,  // when given; another value makes it a changed article
    };
    struct Description {
        TxtImport text = {};
        const char* fixed = "";  // follows it
        TxtImport second = {};
    };

    const char* code;
    Value (*read)(const QString& text);  // throws BadValue
    Value reset;
    Description description;
    const char* column = nullptr;  // of `articulo`; of a field with elements, without its number
    Storing storing = OwnRule;
    int elements = 1;  // more than one: the layout's extra number chooses

    CampoImport field() const;
    QString describe() const;
};

std::span<const FieldCode> fieldCodes();
const FieldCode* findFieldCode(const QString& code);  // null: there is none

// Text lines and letter sizes that have a column in `articulo`; further lines go to `linTxt2040`.
constexpr int articleTexts = 21, articleLetterSizes = 10;

// One data line: a value for each field and whether the line gave it. A new one holds the reset values.
class RegArticuloImport {
  public:
    RegArticuloImport();

    const Value& value(CampoImport field, int element = 0) const {
        return cells[place(field, element)].value;
    }
    bool given(CampoImport field, int element = 0) const { return cells[place(field, element)].given; }
    int whole(CampoImport field, int element = 0) const { return int(value(field, element).whole()); }
    double number(CampoImport field, int element = 0) const { return value(field, element).number(); }
    QString text(CampoImport field, int element = 0) const { return value(field, element).text(); }

    void set(CampoImport field, const Value& value, int element = 0) {
        cells[place(field, element)].value = value;
    }
    void give(CampoImport field, const Value& value, int element = 0) {
        cells[place(field, element)] = {value, true};
    }
    void giveAll(const RegArticuloImport& line) {  // that this line gave
        for (size_t i = 0; i < cells.size(); ++i)
            if (line.cells[i].given) cells[i] = line.cells[i];
    }

    QString fault;      // why the line's values can't be trusted; empty: they can
    bool named = true;  // false: its code or counter can't be read, so nobody knows which article is meant

    // No layout has them; they come from a stored article.
    bool lmix = false;
    int poid = 0;

  private:
    struct Cell {
        Value value;
        bool given = false;
    };
    static size_t place(CampoImport field, int element);
    std::vector<Cell> cells;
};

/*
 * Describes the keyboard window as a table of controls: the choices and lists on top, the key
 * panels below. The panels are made for the largest page, and KeyEditor hides those a smaller page
 * doesn't need. It finds the controls by the names given here, so these must match.
 */
#include "ui/masterdata/keyboards/layout.h"

#include "core/texts/textos.h"
#include "core/window/keeproom.h"
#include "core/window/status.h"
#include "langqn/txt/keys.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

constexpr int keysInRow = 7, keyWidth = 130;

// Neither a long name nor a page with fewer keys moves anything.
void fixName(QWidget& name) {
    // Plain text keeps a name that looks like markup from being formatted. The height holds two
    // lines of the label's own font.
    static_cast<Label&>(name).setTextFormat(Qt::PlainText);
    static_cast<Label&>(name).setAlignment(Qt::AlignTop | Qt::AlignHCenter);
    name.setFixedSize(keyWidth, 2 * name.fontMetrics().lineSpacing() + 2);
}

Control key(int box) {
    return panel({"Tecla", box},
                 column({row({label({"LblTecla", box}, {}, {.characters = 4, .right = true}).bold(),
                              text({"TxtTecla", box}, {.characters = 8, .right = true})}),
                         note({"LblNombre", box}, {}, {.wrap = true}).points(8).with(fixName)}))
        .with(keepRoom);
}

Control keys() {
    return grid(each(0, MostKeys / keysInRow - 1,
                     [](int line) { return each(line * keysInRow, (line + 1) * keysInRow - 1, key); }));
}

}  // namespace

WindowTable keyboardTable(const char* name, TextId title, bool order) {
    // Hidden rather than left out, because KeyEditor binds references to these controls by name in
    // every variant.
    const auto optional = [order](const Control& control) { return order ? control.hidden() : control; };
    const Control lists = grid({
        {label("LblDestino", Txt::RotuloMostrador), label("LblTabla", Txt::JuegoTeclas),
         label("LblTeclas", Txt::Teclas)},
        {combo("CmbDestino", {.characters = 10}), combo("CmbTabla", {.characters = 28}),
         combo("CmbTeclas",
               {.characters = 4, .entries = {QString::number(FewKeys), QString::number(MostKeys)}})},
    });
    const Control choices = row({
        optional(
            panel("FrameNumero", column({option("OptCodigo", Txt::Codigo), option("OptPlu", Txt::Plu)}))),
        optional(panel("FrameDestino", column({option("OptMostrador", Txt::RotuloMostrador),
                                               option("OptBalanza", Txt::RotuloBalanza)}))),
        lists,
        space(),
        button("CmdAnterior", "<", {.steps = true}).tip(Txt::TeclasAnteriores),
        button("CmdSiguiente", ">", {.steps = true}).tip(Txt::TeclasSiguientes),
    });
    return {
        .name = name,
        .title = title,
        .body = column({choices, line(), keys()}),
        .buttons = {widget<ResultLine>("LblInfo").grows(), optional(button("CmdListado", Txt::Listado)),
                    closeButton("CmdSalir", Txt::Salir)},
        .tabOrder = each(0, MostKeys - 1, [](int box) { return Name("TxtTecla", box); }),
    };
}

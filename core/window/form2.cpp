/*
 * Builds a frameless notice from table(), with the header picture on top and a centred text below
 * it, and colours it by a style sheet.
 */
#include "core/window/form2.h"

#include "core/texts/textos.h"
#include "core/window/header.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "Form2",
        .width = 5400,
        .height = 3030,
        .body = places({
            widget<PictureBox>("Imagen").at(0, 0, 5565, 825),
            note("Label1", Txt::GenerandoBase, {.wrap = true, .centred = true})
                .points(13)
                .at(112, 1000, 5175, 1900),
        }),
        .margins = false,
    };
}

}  // namespace

Form2::Form2() : Window(table()) {
    setWindowFlags(Qt::SplashScreen);
    // The selector Form2 matches the class name, so renaming the class would lose the black
    // background.
    setStyleSheet("Form2 { background: black } Label { color: rgb(192, 255, 255) }");
    get<PictureBox>("Imagen").setPicture(headerPicture());
}

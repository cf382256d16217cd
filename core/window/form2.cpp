#include "core/window/form2.h"

#include "core/window/header.h"

namespace {

const WindowTable table{
    .name = "Form2",
    .width = 5400,
    .height = 3030,
    .controls =
        {
            {Kind::Picture, "Imagen", -1, place(0, 0, 5565, 825)},
            {Kind::Label,
             "Label1",
             -1,
             place(112, 1000, 5175, 1900),
             1369,
             {.wrap = true, .centred = true, .points = 13}},
        },
};

}  // namespace

Form2::Form2() : Window(table) {
    setWindowFlags(Qt::SplashScreen);
    setStyleSheet("Form2 { background: black } Label { color: rgb(192, 255, 255) }");
    get<PictureBox>("Imagen").setPicture(headerPicture());
}

/*
 * Shows a main window built from a small table, places an editor over it and checks by pixels what
 * the drawing and picture functions produce. The functions under test find the main window through
 * VentanaPrincipal, which the fixture points at its own window before each test. Some windows are
 * also handed to picture() under a name.
 */
#include "core/window/principal.h"

#include <QScreen>

#include "core/texts/textos.h"
#include "core/window/form2.h"
#include "core/window/imagenes.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"

namespace {

const WindowTable mainTable{.name = "frmCorvane", .width = 9000, .height = 6000, .resizable = true};
const WindowTable editorTable{.name = "FrmIVA", .width = 3000, .height = 2000};

class Principal : public InProgramFolder {
  protected:
    Principal() { VentanaPrincipal = &main; }
    Window main{mainTable};
};

}  // namespace

TEST_F(Principal, ABarAcrossTheTopWhenTheSettingsSaySo) {
    // With this style the size in the table no longer counts: the window takes the full width of
    // its screen and a height of 36.
    Parametros.EstiloInterfaz = 1;
    MostrarPrincipal();
    EXPECT_EQ(main.pos(), QPoint(0, 0));
    EXPECT_EQ(main.size(), QSize(main.screen()->geometry().width(), 36));
}

TEST_F(Principal, AnEditorBlocksItUntilItIsGone) {
    MostrarPrincipal();
    auto* editor = new Window(editorTable);
    MostrarSobrePrincipal(*editor);
    // MostrarSobrePrincipal returns while the editor is still open, so its modal state can be read
    // here.
    EXPECT_EQ(QApplication::activeModalWidget(), editor);
    editor->unload();
    EXPECT_EQ(QApplication::activeModalWidget(), nullptr);
    PintarDegradado(main);
    const QImage shot = main.grab().toImage();
    // The gradient runs from nearly no blue at the top to strong blue at the bottom; one pixel
    // near each end is enough to catch a reversed or missing one.
    EXPECT_LT(shot.pixelColor(5, 1).blue(), 5);
    EXPECT_GT(shot.pixelColor(5, shot.height() - 2).blue(), 174);
    picture(main, "PintarDegradado");
}

TEST_F(Principal, Pictures) {
    QImage image(200, 100, QImage::Format_RGB32);
    image.fill(Qt::red);
    ASSERT_TRUE(image.save(path("a.png")));
    // The file is found although its name is asked for in capitals. The format is converted first
    // because images of different formats do not compare as equal.
    EXPECT_EQ(CargarImagenAjustada(path("A.PNG")).toImage().convertToFormat(image.format()), image);
    // Keeping its proportions, a picture of 200 by 100 becomes 100 by 50 and sits at the top of
    // the box, so row 48 is red and row 52 shows the white filling. Without that argument it is
    // stretched, and row 90 is red too.
    const QImage box = CargarImagenAjustada(path("a.png"), {100, 100}, Qt::white, true).toImage();
    EXPECT_EQ(box.pixelColor(50, 48), QColor(Qt::red));
    EXPECT_EQ(box.pixelColor(50, 52), QColor(Qt::white));
    EXPECT_EQ(CargarImagenAjustada(path("a.png"), {100, 100}).toImage().pixelColor(50, 90), QColor(Qt::red));
    try {
        CargarImagenAjustada("x.png");
        // Reached when no error was thrown, which would otherwise pass unnoticed.
        ADD_FAILURE();
    } catch (const ErrorImagen& error) {
        EXPECT_EQ(error.numero, 999);
        EXPECT_STREQ(error.what(), "Error loading picture x.png");
    }
    CargarTextosIdioma();
    form<Form2>().show();
    picture(form<Form2>(), "Form2");
    EXPECT_EQ(form<Form2>().label("Label1").text(), LeerTextoIdioma(Txt::GenerandoBase));
    form<Form2>().unload();
}

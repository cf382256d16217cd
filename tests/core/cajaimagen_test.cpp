#include "core/window/cajaimagen.h"

#include "platform/files/textfile.h"
#include "tests/support/programfolder.h"
#include "tests/support/windows.h"

class Pictures : public InProgramFolder {
  protected:
    Pictures() {
        QFile::copy(QCoreApplication::applicationDirPath() + "/../program/vacio.jpg", path("vacio.jpg"));
        box.clear();
        box.tipo = TipoImagen::Vendedor;
        box.resize(box.sizeHint());
        box.show();
        empty = shown();
        QImage red(300, 200, QImage::Format_RGB32);
        red.fill(Qt::red);
        red.save(path("logo.png"));
        makeFolder(path("mail"));
    }
    QImage shown() const { return box.pixmap().toImage(); }

    CajaImagen box;
    QImage empty;
};

TEST_F(Pictures, AChosenFileIsCopiedAndCancellingTakesItAway) {
    ASSERT_FALSE(empty.isNull());
    picture(box, "CajaImagen");
    const QString copy = path("pictures/vendors/logo.png");
    person.texts = {path("logo.png"), copy, ""};
    click(box);
    EXPECT_EQ(box.text(), "logo.png");
    EXPECT_EQ(shown().pixelColor(5, 5), QColor(Qt::red));
    press(box, Qt::Key_Return);  // picked in its own folder
    EXPECT_EQ(box.text(), "logo.png");
    EXPECT_EQ(readFile(copy), readFile(path("logo.png")));

    // Other records show the first one.
    ASSERT_TRUE(shown().save(path("mail/logo.png")));
    for (int twice = 0; twice < 2; ++twice) {
        person.texts.prepend(path("mail/logo.png"));
        click(box);
        EXPECT_EQ(box.text(), "logo-2.png");
    }
    EXPECT_EQ(readFile(copy), readFile(path("logo.png")));

    box.mayChoose = [] { return false; };
    click(box);
    EXPECT_EQ(box.text(), "logo-2.png");
    box.mayChoose = nullptr;
    click(box);
    EXPECT_EQ(box.text(), "");
    EXPECT_EQ(shown(), empty);
    EXPECT_TRUE(person.messages.isEmpty());
}

TEST_F(Pictures, AFailedCopyIsToldAndAMissingFileKeepsItsName) {
    box.setText("c:\\fotos\\gone.png ");
    EXPECT_EQ(shown(), empty);
    makeFolder(path("pictures/vendors/logo.png"));  // in the way of the copy
    person.texts = {path("logo.png")};
    click(box);
    EXPECT_EQ(person.messages.size(), 1);
    EXPECT_EQ(box.text(), "gone.png");
}

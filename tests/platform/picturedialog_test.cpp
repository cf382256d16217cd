#include "platform/forms/picturedialog.h"

#include <gtest/gtest.h>

#include <QFileDialog>
#include <QLineEdit>
#include <QListView>
#include <QPainter>
#include <QTemporaryDir>

#include "tests/support/text.h"
#include "tests/support/windows.h"

TEST(PictureDialog, ShowsThePicturesThemselves) {
    const QTemporaryDir folder;
    for (const char* colour : {"red", "gold", "green"}) {
        QImage image(400, 300, QImage::Format_RGB32);
        image.fill(QColor(colour));
        ASSERT_TRUE(image.save(folder.filePath(colour + QString(".png"))));
    }
    QFile(folder.filePath("no picture.png")).open(QIODevice::WriteOnly);
    QFile(folder.filePath("notes.txt")).open(QIODevice::WriteOnly);

    soon([&] {
        auto* dialog = qobject_cast<QFileDialog*>(QApplication::activeModalWidget());
        ASSERT_TRUE(dialog);
        const auto* list = dialog->findChild<QListView*>("listView");
        const auto colours = [&] {
            QStringList found;
            for (int row = 0; row < list->model()->rowCount(list->rootIndex()); ++row) {
                const QModelIndex file = list->model()->index(row, 0, list->rootIndex());
                const QImage icon = file.data(Qt::DecorationRole).value<QIcon>().pixmap(96).toImage();
                found.append(file.data().toString() + ' ' + icon.pixelColor(icon.rect().center()).name());
            }
            return found.join(u',');
        };
        EXPECT_TRUE(QTest::qWaitFor([&] { return colours().contains("red.png #ff0000"); }))
            << colours().toStdString();
        picture(*dialog, "picture dialog");
        dialog->findChild<QLineEdit*>("fileNameEdit")->setText("gold.png");
        static_cast<QDialog*>(dialog)->accept();
    });
    EXPECT_EQ(choosePicture(nullptr, "Imagenes", folder.path(), "PNG Files (*.png)"),
              folder.filePath("gold.png"));
}

/*
 * Lets the user choose one picture from a file dialog that shows small previews. Thumbnails hands
 * the dialog an icon for each file, and its Thumbnail engine reads the file at the first painting
 * and then keeps the result.
 */
#include "platform/forms/picturedialog.h"

#include <QFileDialog>
#include <QFileIconProvider>
#include <QIconEngine>
#include <QImageReader>
#include <QListView>
#include <optional>

namespace {

constexpr QSize thumbnail(96, 96);

// The dialog asks for the icons of all files of a folder at once, so a picture is read only when it is seen.
class Thumbnail : public QIconEngine {
  public:
    explicit Thumbnail(QString file) : file(std::move(file)) {}

    // The copy starts without the picture and reads the file again when it is needed.
    QIconEngine* clone() const override { return new Thumbnail(file); }

    void paint(QPainter* painter, const QRect& place, QIcon::Mode, QIcon::State) override {
        if (!picture) picture = read();
        picture->paint(painter, place);
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode, QIcon::State) override {
        if (!picture) picture = read();
        return picture->pixmap(size);
    }

  private:
    QIcon read() const {
        QImageReader reader(file);
        // Usually known without decoding the picture. If it can't be told it is invalid, with
        // sides of -1, and nothing is scaled.
        const QSize size = reader.size();
        // Only larger pictures are scaled, and while reading: 1920 x 1080 becomes 96 x 54.
        if (size.width() > thumbnail.width() || size.height() > thumbnail.height())
            reader.setScaledSize(size.scaled(thumbnail, Qt::KeepAspectRatio));
        const QImage image = reader.read();
        // A file that can't be read gets the plain file icon, which is kept too, so it isn't tried
        // again.
        return image.isNull() ? QFileIconProvider().icon(QFileIconProvider::File) : QPixmap::fromImage(image);
    }

    QString file;
    std::optional<QIcon> picture;
};

class Thumbnails : public QFileIconProvider {
  public:
    QIcon icon(const QFileInfo& file) const override {
        // The QIcon owns the engine and deletes it.
        return file.isFile() ? QIcon(new Thumbnail(file.filePath())) : QFileIconProvider::icon(file);
    }
};

}  // namespace

QString choosePicture(QWidget* over, const QString& title, const QString& folder, const QString& filter) {
    // Stands before the dialog, which doesn't own it, so that it is destroyed after it.
    Thumbnails thumbnails;
    QFileDialog dialog(over, title, folder, filter);
    dialog.setOption(QFileDialog::DontUseNativeDialog);  // the desktop's own takes no icons from us
    dialog.setFileMode(QFileDialog::ExistingFile);
    dialog.setIconProvider(&thumbnails);
    dialog.setViewMode(QFileDialog::List);
    // The name belongs to the inside of Qt's dialog. If no such list is found, the dialog still
    // works, with its usual view.
    if (auto* list = dialog.findChild<QListView*>("listView")) {
        list->setViewMode(QListView::IconMode);
        list->setMovement(QListView::Static);
        list->setResizeMode(QListView::Adjust);
        list->setWordWrap(true);
        list->setIconSize(thumbnail);
        list->setGridSize(thumbnail + QSize(40, 44));
    }
    dialog.resize(800, 560);
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
}

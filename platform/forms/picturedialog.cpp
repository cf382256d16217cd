#include "platform/forms/picturedialog.h"

#include <QFileDialog>
#include <QFileIconProvider>
#include <QImageReader>
#include <QListView>

namespace {

constexpr QSize thumbnail(96, 96);

// Called in the dialog's own thread, file by file, so a full folder opens at once.
class Thumbnails : public QFileIconProvider {
  public:
    QIcon icon(const QFileInfo& file) const override {
        if (!file.isFile()) return QFileIconProvider::icon(file);
        QImageReader reader(file.filePath());
        const QSize size = reader.size();
        if (size.width() > thumbnail.width() || size.height() > thumbnail.height())
            reader.setScaledSize(size.scaled(thumbnail, Qt::KeepAspectRatio));
        const QImage image = reader.read();
        return image.isNull() ? QFileIconProvider::icon(file) : QIcon(QPixmap::fromImage(image));
    }
};

}  // namespace

QString choosePicture(QWidget* over, const QString& title, const QString& folder, const QString& filter) {
    Thumbnails thumbnails;
    QFileDialog dialog(over, title, folder, filter);
    dialog.setOption(QFileDialog::DontUseNativeDialog);  // the desktop's own takes no icons from us
    dialog.setFileMode(QFileDialog::ExistingFile);
    dialog.setIconProvider(&thumbnails);
    dialog.setViewMode(QFileDialog::List);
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

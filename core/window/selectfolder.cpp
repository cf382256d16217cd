/*
 * Fills a list with the way from the root down to the open folder, followed by its sub-folders,
 * each indented by its depth. Every line carries its full path as item data, and opening or
 * accepting reads that path instead of the label. Choosing a drive or activating a line fills the
 * list again. Accepting stores the path of the marked line and closing empties it; both only hide
 * the window, so ClassPath can still read the result after the wait.
 */
#include "core/window/selectfolder.h"

#include <QDir>
#include <QStorageInfo>

#include "core/texts/textos.h"
#include "platform/doors/doors.h"
#include "platform/files/paths.h"
#include "platform/forms/notation.h"

namespace {

using namespace notation;

WindowTable table() {
    return {
        .name = "FrmSelectFolder",
        .body = places({
            combo("Drive1").at(120, 0, 2772, 348),
            list("Dir1").at(120, 390, 2772, 2202),
            button({"Command1", 0}, Txt::Aceptar, {.standard = true}).bold().at(120, 2640, 1212, 372),
            closeButton({"Command1", 1}, Txt::Cancelar).bold().at(1680, 2640, 1212, 372),
        }),
    };
}

QStringList drives() {
    // The root comes first, so the list is never empty and index 0 is "/".
    QStringList roots{"/", QDir::homePath()};
    for (const QStorageInfo& volume : QStorageInfo::mountedVolumes())
        for (const char* place : {"/media/", "/mnt/", "/run/media/"})
            if (volume.rootPath().startsWith(place)) roots.append(volume.rootPath());
    // A home folder that is the root itself, or is also a mounted volume, would otherwise appear
    // twice.
    roots.removeDuplicates();
    return roots;
}

QString pathOf(const QListWidgetItem* line) { return line->data(Qt::UserRole).toString(); }

}  // namespace

FrmSelectFolder::FrmSelectFolder() : Editor(table(), Band::Low) {
    on(driveList, [this] { changeDrive(); });
    on(acceptButton, [this] { accept(); });
    on(folderList, &ListBox::itemActivated, [this](QListWidgetItem* line) { openFolder(pathOf(line)); });
}

void FrmSelectFolder::load() {
    listDrives();
    openFolder(programFolder());
    SelectedPath = programFolder();
}

void FrmSelectFolder::listDrives() {
    // Keeps the box's signals from reaching changeDrive() during the refill, which would replace
    // the folder list.
    const QSignalBlocker quiet(driveList);
    driveList.fill(drives());
    driveList.setCurrentIndex(0);
}

void FrmSelectFolder::openFolder(const QString& folder) {
    const QString current = QDir::cleanPath(folder);
    folderList.clear();
    int depth = 0;
    // Giving the list as parent appends the line to it, so the order of the calls is the order on
    // the screen.
    const auto add = [&](const QString& name, const QString& path) {
        auto* line = new QListWidgetItem(QString(2 * depth, ' ') + name, &folderList);
        line->setData(Qt::UserRole, path);
        return line;
    };
    // For "/srv/data" this adds "/" at depth 0, "srv" with the path "/srv" at depth 1 and "data"
    // with "/srv/data" at depth 2. Its sub-folders then stand at depth 3, behind six spaces.
    QString path = "/";
    QListWidgetItem* open = add("/", path);
    for (const QString& name : current.split('/', Qt::SkipEmptyParts)) {
        ++depth;
        path += (path.endsWith('/') ? "" : "/") + name;
        open = add(name, path);
    }
    ++depth;
    for (const QString& name : QDir(current).entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Name))
        add(name, QDir(current).filePath(name));
    // The open folder is marked, so accepting without another click takes it, and accept() finds a
    // current line.
    folderList.setCurrentItem(open);
    folderList.scrollToItem(open, QListWidget::PositionAtTop);
}

void FrmSelectFolder::changeDrive() {
    const QString drive = driveList.currentText();
    if (QDir(drive).isReadable()) return openFolder(drive);
    showMessage("Unidad no accesible", Icon::Critical);
    // The volume may be gone by now, so the drives are read again and the list returns to the
    // program's folder.
    listDrives();
    openFolder(programFolder());
}

void FrmSelectFolder::accept() {
    SelectedPath = pathOf(folderList.currentItem());
    hide();
}

void FrmSelectFolder::closeRequested(CloseReason) {
    SelectedPath.clear();
    hide();
}

ClassPath::ClassPath() : window(form<FrmSelectFolder>()) {}
ClassPath::~ClassPath() { window.unload(); }
void ClassPath::Show(QWidget* owner) { window.showAndWait(owner); }

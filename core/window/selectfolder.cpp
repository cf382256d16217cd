#include "core/window/selectfolder.h"

#include <QDir>
#include <QStorageInfo>

#include "platform/doors/doors.h"
#include "platform/files/paths.h"

namespace {

const WindowTable table{
    .name = "FrmSelectFolder",
    .width = 3000,
    .height = 3060,
    .controls =
        {
            {Kind::Combo, "Drive1", -1, place(120, 0, 2772, 348)},
            {Kind::List, "Dir1", -1, place(120, 390, 2772, 2202)},
            {Kind::Button, "Command1", 0, place(120, 2640, 1212, 372), 287, {.standard = true, .bold = true}},
            {Kind::Button, "Command1", 1, place(1680, 2640, 1212, 372), 288, {.cancel = true, .bold = true}},
        },
};

QStringList drives() {
    QStringList roots{"/", QDir::homePath()};
    for (const QStorageInfo& volume : QStorageInfo::mountedVolumes())
        for (const char* place : {"/media/", "/mnt/", "/run/media/"})
            if (volume.rootPath().startsWith(place)) roots.append(volume.rootPath());
    roots.removeDuplicates();
    return roots;
}

}  // namespace

FrmSelectFolder::FrmSelectFolder() : Window(table) {
    on("Drive1", [this] { changeDrive(); });
    on("Command1", 0, [this] { accept(); });
    on("Command1", 1, [this] { cancel(); });
    connect(&get<ListBox>("Dir1"), &ListBox::itemActivated, this,
            [this](QListWidgetItem* line) { openFolder(line->data(Qt::UserRole).toString()); });
}

void FrmSelectFolder::load() {
    listDrives();
    openFolder(programFolder());
    SelectedPath = programFolder();
}

void FrmSelectFolder::listDrives() {
    ComboBox& list = combo("Drive1");
    const QSignalBlocker quiet(list);
    list.fill(drives());
    list.setCurrentIndex(0);
}

void FrmSelectFolder::openFolder(const QString& folder) {
    current = QDir::cleanPath(folder);
    ListBox& list = get<ListBox>("Dir1");
    list.clear();
    int depth = 0;
    const auto add = [&](const QString& name, const QString& path) {
        auto* line = new QListWidgetItem(QString(2 * depth, ' ') + name, &list);
        line->setData(Qt::UserRole, path);
        return line;
    };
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
    list.setCurrentItem(open);
    list.scrollToItem(open, QListWidget::PositionAtTop);
}

void FrmSelectFolder::changeDrive() {
    const QString drive = combo("Drive1").currentText();
    if (QDir(drive).isReadable()) return openFolder(drive);
    showMessage("Unidad no accesible", Icon::Critical);
    listDrives();
    openFolder(programFolder());
}

void FrmSelectFolder::accept() {
    SelectedPath = current;
    hide();
}

void FrmSelectFolder::cancel() {
    SelectedPath.clear();
    hide();
}

void FrmSelectFolder::closeRequested(CloseReason) { cancel(); }

ClassPath::ClassPath() : window(form<FrmSelectFolder>()) {}
ClassPath::~ClassPath() { window.unload(); }
void ClassPath::Show(QWidget* owner) { window.showAndWait(owner); }

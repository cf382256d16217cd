#include "platform/files/paths.h"

#include <dirent.h>

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <memory>

namespace {

QString otherFolder;

QString withSlashes(QString path) {
    path.replace(u'\\', u'/');
    const bool hasDrive = path.size() >= 2 && path[1] == u':' && path[0].isLetter();
    if (hasDrive) path = programFolder() + u"/drive_" + path[0].toLower() + u'/' + path.mid(2);
    return path;
}

// Every way to write a name of few letters, in order; none when there are too many to try.
QStringList spellings(const QString& name) {
    constexpr int most = 8;
    QStringList all{name.toUpper()};
    for (qsizetype at = name.size() - 1; at >= 0; --at) {
        if (name[at].unicode() > 127) return {};
        if (!name[at].isLetter()) continue;
        if (all.size() == most) return {};
        for (QString other : QStringList(all)) all.append(other.replace(at, 1, name[at].toLower()));
    }
    return all;
}

// Not by QDir, which looks at each file and sorts them: the program asks for many files that aren't there,
// and its folder may hold tens of thousands of exported tickets.
QString findName(const QString& folder, const QString& name) {
    if (QFileInfo::exists(QDir(folder).filePath(name))) return name;
    // A ticket's file is named by numbers: to list the folder for each new one would take ever longer.
    if (const QStringList all = spellings(name); !all.isEmpty()) {
        for (const QString& other : all)
            if (QFileInfo::exists(QDir(folder).filePath(other))) return other;
        return {};
    }
    QString found;
    const std::unique_ptr<DIR, int (*)(DIR*)> files(opendir(QFile::encodeName(folder).constData()), closedir);
    while (const dirent* file = files ? readdir(files.get()) : nullptr) {
        const QString entry = QFile::decodeName(file->d_name);
        const bool same = entry.compare(name, Qt::CaseInsensitive) == 0;
        if (same && (found.isEmpty() || entry < found)) found = entry;
    }
    return found;
}

// From the end, since mostly only the last name is missing.
QString findPath(const QString& wanted) {
    if (wanted.isEmpty() || QFileInfo::exists(wanted)) return wanted;
    const qsizetype at = wanted.lastIndexOf(u'/');
    const QString folder = at < 0 ? QString() : QString(findPath(wanted.left(at)) + u'/');
    const QString name = wanted.mid(at + 1), found = findName(at < 0 ? "." : folder, name);
    return folder + (found.isEmpty() ? name : found);
}

qsizetype lastSeparator(const QString& path) { return qMax(path.lastIndexOf(u'\\'), path.lastIndexOf(u'/')); }

}  // namespace

QString resolvePath(const QString& path) { return findPath(QDir::cleanPath(withSlashes(path))); }

QString resolvePath(const QString& folder, const QString& name) { return resolvePath(folder + u'/' + name); }

QString programFolder() {
    static const QString own = QFileInfo(QFile::symLinkTarget("/proc/self/exe")).path();
    return otherFolder.isEmpty() ? own : otherFolder;
}

void setProgramFolder(const QString& folder) { otherFolder = folder; }

bool isPlainFile(const QString& path) { return QFileInfo(resolvePath(path)).isFile(); }

bool isFolder(const QString& path) { return QFileInfo(resolvePath(path)).isDir(); }

QString besideProgram(const QString& name) { return resolvePath(programFolder(), name); }

bool hasMarker(const QString& name) { return QFileInfo(besideProgram(name)).isFile(); }

QString fileName(const QString& path) { return path.mid(lastSeparator(path) + 1); }

QString folderOf(const QString& path) {
    const qsizetype at = lastSeparator(path);
    return at < 0 ? QString() : path.left(at);
}

QString findProgram(const QString& path) {
    QString found = resolvePath(path);
    if (QFileInfo(found).isFile()) return found;
    if (!path.endsWith(QLatin1String(".exe"), Qt::CaseInsensitive)) return {};
    found = resolvePath(path.chopped(4));
    return QFileInfo(found).isFile() ? found : QString();
}

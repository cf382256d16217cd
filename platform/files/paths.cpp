#include "platform/files/paths.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>

namespace {

QString otherFolder;

QString withSlashes(QString path) {
    path.replace(u'\\', u'/');
    const bool hasDrive = path.size() >= 2 && path[1] == u':' && path[0].isLetter();
    if (hasDrive) path = programFolder() + u"/drive_" + path[0].toLower() + u'/' + path.mid(2);
    return path;
}

QString findName(const QString& folder, const QString& name) {
    const QDir dir(folder);
    if (QFileInfo::exists(dir.filePath(name))) return name;
    const auto filter = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    for (const QString& entry : dir.entryList(filter, QDir::Name))
        if (entry.compare(name, Qt::CaseInsensitive) == 0) return entry;
    return {};
}

qsizetype lastSeparator(const QString& path) { return qMax(path.lastIndexOf(u'\\'), path.lastIndexOf(u'/')); }

}  // namespace

QString resolvePath(const QString& path) {
    if (path.isEmpty()) return {};
    const QString wanted = QDir::cleanPath(withSlashes(path));
    if (QFileInfo::exists(wanted)) return wanted;
    const QStringList names = wanted.split(u'/', Qt::SkipEmptyParts);
    QString found = wanted.startsWith(u'/') ? "/" : QString();
    for (qsizetype i = 0; i < names.size(); ++i) {
        const QString name = findName(found.isEmpty() ? "." : found, names[i]);
        if (name.isEmpty()) return found + names.mid(i).join(u'/');
        found += name;
        if (i + 1 < names.size()) found += u'/';
    }
    return found;
}

QString resolvePath(const QString& folder, const QString& name) { return resolvePath(folder + u'/' + name); }

QString programFolder() {
    static const QString own = QFileInfo(QFile::symLinkTarget("/proc/self/exe")).path();
    return otherFolder.isEmpty() ? own : otherFolder;
}

void setProgramFolder(const QString& folder) { otherFolder = folder; }

bool isPlainFile(const QString& path) { return QFileInfo(resolvePath(path)).isFile(); }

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

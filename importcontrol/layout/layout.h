#pragma once
#include <QList>
#include <QStringList>

// A layout says which columns of a data file hold which field. That of `plu.dat` is `etc/plu.dat.fia`:
//
//   0
//   "PLU","Plu",7,10,0

struct LayoutField {
    QString code, description;
    int start = 0, end = 0;  // from 1, both included
    int extra = 0;           // which text line, letter size or tariff
};

struct Layout {
    bool bothSystems = false;  // only kept
    QList<LayoutField> fields;
    QString fault;  // the first line that a run can't use; lines without five items are not among the fields

    // Whether the editor takes a field at these columns: neither may lie in another.
    bool hasRoom(int start, int end) const;
    void add(const LayoutField& field);  // and sorts by start
};

QString layoutPath(const QString& folder, const QString& dataFile);
QStringList dataFilesWithLayout(const QString& folder);  // in name order

Layout readLayout(const QString& path);  // FileError
void writeLayout(const QString& folder, const QString& dataFile, const Layout& layout);

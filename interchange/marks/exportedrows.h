#pragma once
#include <map>
#include <tuple>
#include <vector>

#include "platform/data/database.h"

// What says that a row is exported.
struct ExportMark {
    QString table, column;
    QString value = "SI";

    friend bool operator<(const ExportMark& a, const ExportMark& b) {
        return std::tie(a.table, a.column, a.value) < std::tie(b.table, b.column, b.value);
    }
};

// The mark that all ticket links share, "NO" at first: what one of them has taken is pending for none.
inline const ExportMark CabeceraExportada{"cabecera", "reserv3"}, LineaExportada{"tickets", "reserv3"};

// Only the templates of `end_day.ini` each get every ticket. As long as one of them waits for a row, its mark
// says which ones have it: "NO/8d777f38/27fd1c0a/". So each goes on where it stood, whatever has happened to
// the others or to the run, and the note goes wherever the row goes: into a backup, into its month's file, or
// away. A ticket waits for a template that fails until it leaves the shop with its month.
//
// This is a template's part of it, by its name. A mark has room for 28 of them.
QString exportNote(const QString& name);

// The rows that a run has written (`select rowid, ...`). It marks them when their file is in place, or on
// the server; a row that was collected meanwhile stays pending.
class ExportedRows {
  public:
    void add(const ExportMark& mark, qint64 rowId) { rows[mark].push_back(rowId); }
    bool isEmpty() const { return rows.empty(); }

    // All in one transaction, which joins the caller's; then it is empty again. With a note, the rows are
    // exported for that template only.
    void mark(const Database& shop, const QString& note = {});

  private:
    std::map<ExportMark, std::vector<qint64>> rows;
};

// Whether a template has rows for which another one, or the end of its run, still waits.
bool hasSharedRows(const Database& shop, const ExportMark& mark, const QString& note);

// The rows that all of these templates have are exported; what others have had of them no longer matters.
void markSharedRows(const Database& shop, const ExportMark& mark, const QStringList& notes);

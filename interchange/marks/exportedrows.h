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

// The mark that all ticket links share: what one of them has taken is pending for none.
inline const ExportMark CabeceraExportada{"cabecera", "reserv3"}, LineaExportada{"tickets", "reserv3"};

// The rows that a run has written (`select rowid, ...`). It marks them when their file is in place, or on
// the server; a row that was collected meanwhile stays pending.
class ExportedRows {
  public:
    void add(const ExportMark& mark, qint64 rowId) { rows[mark].push_back(rowId); }
    bool isEmpty() const { return rows.empty(); }

    // All in one transaction, which joins the caller's; then it is empty again.
    void mark(const Database& shop);

    void moveTo(ExportedRows& other, const QStringList& tables);  // only the rows of these tables

  private:
    std::map<ExportMark, std::vector<qint64>> rows;
};

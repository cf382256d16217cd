#pragma once
#include <QHash>
#include <vector>

#include "platform/print/report.h"

// The rows of a report, gathered in groups and summed. Only their numbers are kept.
class ReportRows {
  public:
    struct Group {
        Value key;
        std::vector<int> rows;
        std::vector<long double> sums;
    };
    static constexpr int none = -1;

    ReportRows(const ReportLayout& layout, const Database& database, const QString& table);

    // Reads all rows, once. `each` gets a row while its values are still in memory.
    void gather(const std::function<void(int row)>& each);

    // In their printed order; without grouping one for all rows, without rows none.
    const std::vector<Group>& groups() const { return gathered; }

    Value value(int row, const QString& column);  // null for `none`
    // With `none` for the group: of all rows.
    double sum(int group, const QString& column) const;
    int count(int group) const;

  private:
    void findColumn(const QString& name);

    const QString query, groupBy;
    Recordset rows;
    const Values* scanned = nullptr;  // the row that gather() is at
    int currentRow = none;
    QHash<QString, int> columns;
    QStringList summed;
    std::vector<Group> gathered;
};

bool isMoment(const Value& value);  // a date, a time or both

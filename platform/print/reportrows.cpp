/*
 * Reads a table in the order of its rowid, sorts the rows into groups, adds up the columns of the
 * sum boxes and turns values into text. The constructor resolves the column names; gather() must
 * run before groups, sums or the count of a group are asked for. During gather() value() answers
 * from the row being scanned, later it moves the recordset to the row wanted. Both use the same
 * query, so a row number means the same row in either.
 */
#include "platform/print/reportrows.h"

#include "platform/data/error.h"
#include "platform/data/scan.h"
#include "platform/pump/pump.h"
#include "platform/text/numbers.h"
#include "platform/text/regional.h"

namespace {

// Nulls come first, then numbers, moments and texts: "pear", 10, null and 2 become null, 2, 10,
// "pear". Moments are compared as text, which their fixed form with leading zeros puts in order of
// time. Two texts count as equal, so the stable sort leaves them as they first appeared.
bool comesBefore(const ReportRows::Group& a, const ReportRows::Group& b) {
    enum Rank { Null, Number, Moment, Text };
    const auto rank = [](const Value& key) {
        return key.isNull() ? Null : key.isNumber() ? Number : isMoment(key) ? Moment : Text;
    };
    const Rank first = rank(a.key), second = rank(b.key);
    if (first != second) return first < second;
    if (first == Number) return a.key.number() < b.key.number();
    return first == Moment && a.key.text() < b.key.text();
}

}  // namespace

// Rows tell no column types: a moment is known by its stored form.
bool isMoment(const Value& value) {
    if (!value.isText()) return false;
    constexpr QStringView form = u"0000-00-00 00:00:00";
    const QString text = value.text();
    // A date alone is compared with the first ten characters of the form. Only digits and
    // separators are checked, so "9999-99-99" passes here; shownValue() finds that there is no
    // such day and shows the text unchanged.
    if (text.size() != 10 && text.size() != form.size()) return false;
    return std::equal(text.begin(), text.end(), form.begin(),
                      [](QChar got, QChar wanted) { return wanted == u'0' ? got.isDigit() : got == wanted; });
}

QString shownValue(const Value& value) {
    if (value.isNumber()) return regionalText(value.number());
    const QString text = value.text();
    if (!isMoment(value)) return text;
    const QDate day = QDate::fromString(text.first(10), Qt::ISODate);
    if (!day.isValid()) return text;
    const QString time = text.mid(11);
    // This day stands for a time without a date: "1899-12-30 14:05:00" is shown as 14:05:00, and
    // the day alone as midnight.
    if (day == QDate(1899, 12, 30)) return time.isEmpty() ? u"00:00:00"_qs : time;
    return time.isEmpty() ? regional().date(day) : regional().date(day) + u' ' + time;
}

ReportRows::ReportRows(const ReportLayout& layout, const Database& database, const QString& table)
    : query("select * from " + quotedName(table) + " order by rowid"),
      groupBy(layout.groupBy),
      rows(database.query(query)) {
    for (const ReportBand* band :
         {&layout.reportHeader, &layout.pageHeader, &layout.groupHeader, &layout.detail, &layout.groupFooter,
          &layout.reportFooter, &layout.pageFooter})
        for (const ReportBox& box : band->boxes) {
            if (box.kind == ReportBox::Field || box.kind == ReportBox::Sum) findColumn(box.text);
            if (box.kind == ReportBox::Sum && !summed.contains(box.text)) summed.append(box.text);
        }
    if (!groupBy.isEmpty()) findColumn(groupBy);
}

void ReportRows::findColumn(const QString& name) {
    const QStringList names = rows.columnNames();
    const auto found = std::ranges::find_if(
        names, [&](const QString& other) { return other.compare(name, Qt::CaseInsensitive) == 0; });
    if (found == names.end()) throw DatabaseError(DatabaseError::UnknownColumn, u"no such column: " + name);
    // Stored under the spelling that the layout uses. value() must be given that same spelling, as
    // the hash answers 0, the first column, for a name it doesn't hold.
    columns[name] = int(found - names.begin());
}

void ReportRows::gather(const std::function<void(int row)>& each) {
    QHash<QString, size_t> places;
    PumpClock clock;
    int row = 0;
    for (const Values& values : Scan(rows.database(), query)) {
        scanned = &values;
        const Value key = groupBy.isEmpty() ? Value() : value(row, groupBy);
        // The quotation mark keeps the text "5" apart from the number 5, so they form two groups.
        const QString name = key.isText() ? u'"' + key.text() : key.text();
        if (!places.contains(name)) {
            places.insert(name, gathered.size());
            gathered.push_back({key, {}, std::vector<long double>(size_t(summed.size()))});
        }
        Group& group = gathered[places.value(name)];
        group.rows.push_back(row);
        for (qsizetype i = 0; i < summed.size(); ++i) group.sums[size_t(i)] += value(row, summed[i]).number();
        each(row++);
        clock.step();
    }
    // The values belong to the scan, which is over. From here on value() has to use the recordset.
    scanned = nullptr;
    // Sorted only after the scan, because `places` holds positions in this list.
    std::ranges::stable_sort(gathered, comesBefore);
}

Value ReportRows::value(int row, const QString& column) {
    if (row == none) return {};
    if (scanned) return scanned->at(columns.value(column));
    if (row != currentRow) {
        // If moveTo() throws, no row counts as current and the next call moves again.
        currentRow = none;
        rows.moveTo(row);
        currentRow = row;
    }
    return rows[columns.value(column)].value();
}

double ReportRows::sum(int group, const QString& column) const {
    const auto place = size_t(summed.indexOf(column));
    long double total = 0;
    if (group != none) {
        total = gathered[size_t(group)].sums[place];
    } else {
        for (const Group& each : gathered) total += each.sums[place];
    }
    // Rounded once, after adding: three groups of 0.0004 make 0.0012 and show as 0.001, where
    // rounding each group would give 0.
    return roundHalfUp(double(total), 3);
}

int ReportRows::count(int group) const {
    return group == none ? rows.count() : int(gathered[size_t(group)].rows.size());
}

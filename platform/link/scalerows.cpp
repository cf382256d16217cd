#include <algorithm>

#include "platform/link/scaledatabase.h"

// The statements that write rows.

namespace {

// So many keep a statement short enough for a scale, and a far one answers seldom enough.
constexpr qsizetype rowsTogether = 64;

QStringList namesOf(const Columns& row) {
    QStringList names;
    for (const ColumnValue& column : row) names += QLatin1String(column.name);
    return names;
}

Values valuesOf(const Columns& row) {
    Values values;
    for (const ColumnValue& column : row) values += column.value;
    return values;
}

}  // namespace

// Not every column takes a NULL. Then the server has a value of its own for it.
bool ScaleDatabase::update(const char* table, const Columns& key, const Columns& values) {
    QStringList sets;
    Values given;
    for (const auto& [name, value] : values) {
        sets += QLatin1String(name) + (value.isNull() ? "=default" : "=?");
        if (!value.isNull()) given += value;
    }
    return execute(
               u"update %1 set %2 where %3=?"_qs.arg(table, sets.join(u','), namesOf(key).join("=? and ")),
               given + valuesOf(key)) > 0;
}

void ScaleDatabase::insert(const char* table, const QList<Columns>& rows) {
    std::vector<QList<Columns>> alike;  // in the columns that they name
    for (Columns row : rows) {
        row.removeIf([](const ColumnValue& column) { return column.value.isNull(); });
        const auto names = [&](const QList<Columns>& others) {
            return std::ranges::equal(row, others[0], {}, &ColumnValue::name, &ColumnValue::name);
        };
        const auto found = std::ranges::find_if(alike, names);
        (found == alike.end() ? alike.emplace_back() : *found) += row;
    }
    for (const QList<Columns>& same : alike)
        together(same, [&](const QList<Columns>& some) {
            Values values;
            for (const Columns& row : some) values += valuesOf(row);
            const QString places = ",(" + valueMarks(some[0].size()) + ')';
            execute(u"insert into %1 (%2) values %3"_qs.arg(table, namesOf(some[0]).join(u','),
                                                            places.repeated(some.size()).mid(1)),
                    values);
        });
}

// "update items set price=case code when ? then ? when ? then ? else price end where code in (?,?)"
void ScaleDatabase::update(const char* table, const QList<Columns>& rows) {
    together(rows, [&](const QList<Columns>& some) {
        if (some.size() == 1) {
            update(table, some[0].first(1), some[0].sliced(1));
            return;
        }
        struct Cases {
            QString sql;
            Values values;
        };
        QMap<QString, Cases> columns;
        Values keys, values;
        for (const Columns& row : some) {
            keys += row[0].value;
            for (const ColumnValue& column : row.sliced(1)) {
                Cases& cases = columns[QLatin1String(column.name)];
                cases.sql += " when ? then ?";
                cases.values += {row[0].value, column.value};
            }
        }
        QStringList sets;
        const QString key = QLatin1String(some[0][0].name);
        for (const auto& [name, cases] : columns.asKeyValueRange()) {
            sets += u"%1=case %2%3 else %1 end"_qs.arg(name, key, cases.sql);
            values += cases.values;
        }
        execute(
            u"update %1 set %2 where %3 in (%4)"_qs.arg(table, sets.join(u','), key, valueMarks(keys.size())),
            values + keys);
    });
}

bool ScaleDatabase::save(const char* table, const Columns& key, const Columns& values,
                         const Columns& onlyNew) {
    if (update(table, key, values)) return false;
    insert(table, {key + values + onlyNew});
    return true;
}

// A server takes whatever fits into its buffer, also where it is set to take less.
qint64 ScaleDatabase::packetLimit() {
    if (knownLimit == 0)
        knownLimit = query("select greatest(@@max_allowed_packet,@@net_buffer_length)")[0][0].whole();
    return knownLimit;
}

// Hands rows on, as many at once as a packet of the server's can hold.
void ScaleDatabase::together(const QList<Columns>& rows,
                             const std::function<void(const QList<Columns>& some)>& write) {
    const qint64 limit = rows.size() > 1 ? packetLimit() : 0;
    for (qsizetype first = 0, next = 0; first < rows.size(); first = next) {
        qint64 bytes = 0;
        for (; next < rows.size() && next - first < rowsTogether; ++next) {
            for (const ColumnValue& column : rows[next])
                bytes += 40 + (column.value.isText() ? column.value.text().size() : 0);
            if (bytes > limit && next > first) break;
        }
        write(rows.sliced(first, next - first));
    }
}

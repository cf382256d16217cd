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

const ServerColumns& ScaleDatabase::columnsOf(const char* table) const {
    static const ServerColumns unknown;
    const auto found = known.constFind(names.tableOnServer(QString::fromLatin1(table)));
    return found == known.cend() ? unknown : *found;
}

Columns ScaleDatabase::fitting(const char* table, Columns row) const {
    const ServerColumns& theirs = columnsOf(table);
    for (ColumnValue& column : row)
        if (const auto found = theirs.find(column.name); found != theirs.end())
            column.value = found->second.fitting(column.value);
    return row;
}

std::pair<QString, Values> ScaleDatabase::rowsWith(const char* table, const Columns& key) const {
    QStringList conditions;
    Values values;
    for (const ColumnValue& column : key) {
        conditions += QLatin1String(column.name) + "<=>?";
        // A NULL finds rows that have one, not those with what stands in its place.
        values += column.value.isNull() ? column.value : fitting(table, {column})[0].value;
    }
    return {key.isEmpty() ? QString() : " where " + conditions.join(" and "), values};
}

bool ScaleDatabase::update(const char* table, const Columns& key, const Columns& values, bool onlyOne) {
    const auto [where, keyValues] = rowsWith(table, key);
    const QStringList names = namesOf(values);
    const Values given = valuesOf(fitting(table, values));
    QString sql = u"update %1 set %2=?%3"_qs.arg(table, names.join("=?,"), where);
    if (onlyOne) sql += " order by " + names.join("<=>? desc,") + "<=>? desc limit 1";
    return execute(sql, given + keyValues + (onlyOne ? given : Values())) > 0;
}

void ScaleDatabase::remove(const char* table, const Columns& key) {
    const auto [where, values] = rowsWith(table, key);
    execute(u"delete from %1%2"_qs.arg(table, where), values);
}

bool ScaleDatabase::takes(const std::function<void()>& write,
                          const std::function<bool(const ServerError&)>& such) {
    try {
        write();
        return true;
    } catch (const ServerError& error) {
        if (!such(error)) throw;
        errors.pop_back();
        return false;
    }
}

void ScaleDatabase::add(const char* begin, const char* table, const QList<Columns>& rows, const QString& end,
                        const Values& endValues) {
    const ServerColumns theirs = columnsOf(table);  // the connection may close meanwhile
    // A NULL is told only where the column would have something else by itself.
    const auto goesUntold = [&](const ColumnValue& column) {
        const auto found = theirs.find(column.name);
        return column.value.isNull() &&
               (found == theirs.end() || !found->second.takesNull || !found->second.hasDefault);
    };
    std::vector<QList<Columns>> alike;  // in the columns that they name
    for (Columns row : rows) {
        row.removeIf(goesUntold);
        row = fitting(table, row);
        const auto names = [&](const QList<Columns>& others) {
            return std::ranges::equal(row, others[0], {}, &ColumnValue::name, &ColumnValue::name);
        };
        const auto found = std::ranges::find_if(alike, names);
        (found == alike.end() ? alike.emplace_back() : *found) += row;
    }
    for (const QList<Columns>& same : alike) {
        Columns needed;  // and not told
        for (const auto& [name, column] : theirs)
            if (column.isNeeded && !namesOf(same[0]).contains(QLatin1String(name), Qt::CaseInsensitive))
                needed.append({name, column.initial});
        together(same, [&](const QList<Columns>& some) {
            const auto write = [&](const Columns& others) {
                const QStringList names = namesOf(some[0] + others);
                const QString places = ",(" + valueMarks(names.size()) + ')';
                Values values;
                for (const Columns& row : some) values += valuesOf(row + others);
                // A scale's own name may be a word of SQL.
                execute(u"%1 %2 (`%3`) values %4%5"_qs.arg(begin, table, names.join("`,`"),
                                                           places.repeated(some.size()).mid(1), end),
                        values + endValues);
            };
            // The scale may have a rule of its own for what is needed, such as a trigger.
            if (!takes([&] { write({}); }, &ServerError::lacksValue)) write(needed);
        });
    }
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
        for (const Columns& given : some) {
            const Columns row = fitting(table, given);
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

#include "platform/link/servernames.h"

#include <QRegularExpression>

namespace {

// "ours=theirs" or one name for both.
std::pair<QString, QString> namePair(const QString& text) {
    return {text.section(u'=', 0, 0).toLower(), text.section(u'=', -1)};
}

QStringList tokens(const QString& sql) {
    static const QRegularExpression pattern(R"('(?:[^'\\]|\\.|'')*'|"(?:[^"\\]|\\.)*"|[A-Za-z_]\w*|\s+|.)",
                                            QRegularExpression::DotMatchesEverythingOption);
    QStringList found;
    for (auto match = pattern.globalMatch(sql); match.hasNext();) found += match.next().captured();
    return found;
}

bool isName(const QString& word) { return !word.isEmpty() && (word[0].isLetter() || word[0] == u'_'); }

}  // namespace

void ServerNames::add(const Table& table) {
    const auto [ours, theirs] = namePair(QString::fromLatin1(table.name));
    Known& known = tables[ours];
    known.server = theirs;
    differs = differs || ours != theirs.toLower();
    for (const QString& column : QString::fromLatin1(table.columns).split(u' ', Qt::SkipEmptyParts)) {
        const auto [our, their] = namePair(column);
        known.columns.insert(our, their);
        differs = differs || our != their.toLower();
    }
}

QString ServerNames::toServer(const QString& sql) const {
    if (!differs) return sql;
    const QStringList words = tokens(sql);
    const auto word = [&](qsizetype i) { return words.value(i).toLower(); };
    // The neighbour that is no blank.
    const auto next = [&](qsizetype i, int step) {
        do i += step;
        while (i >= 0 && i < words.size() && words[i].trimmed().isEmpty());
        return i;
    };

    // First the tables, because a column may share a table's name.
    static const QStringList leaders = {"from", "join", "into", "update", "table"};
    QHash<QString, QString> meant;  // a table's name or its alias in this statement, to our name
    QHash<qsizetype, QString> places;
    for (qsizetype i = 0; i < words.size(); ++i) {
        const QString name = word(i);
        const bool qualified = word(i - 1) == u"." && word(i - 2) == u"mbd";
        if (!tables.contains(name) ||
            (!qualified && !leaders.contains(word(next(i, -1))) && word(i + 1) != u"."))
            continue;
        places.insert(i, name);
        meant.insert(name, name);
        qsizetype alias = next(i, 1);
        if (word(alias) == u"as") alias = next(alias, 1);
        if (isName(word(alias))) meant.insert(word(alias), name);
    }

    QString result;
    for (qsizetype i = 0; i < words.size(); ++i) {
        if (places.contains(i)) {
            result += tables[places[i]].server;
            continue;
        }
        QString text = words[i];
        if (isName(text) && word(next(i, 1)) != u"(") {
            const QString owner = word(i - 1) == u"." ? meant.value(word(i - 2)) : QString();
            for (const QString& table : owner.isEmpty() ? meant.values() : QStringList{owner}) {
                const QString column = tables[table].columns.value(text.toLower());
                if (column.isEmpty()) continue;
                text = column;
                break;
            }
        }
        result += text;
    }
    return result;
}

QString ServerNames::tableOnServer(const QString& table) const {
    const QString name = table.section(u'.', -1).toLower();
    const auto known = tables.constFind(name);
    return known == tables.cend() ? name : known->server.toLower();
}

QString ServerNames::fromServer(const QString& table, const QString& column) const {
    if (!differs) return column;
    for (const Known& known : tables) {
        if (known.server.compare(table, Qt::CaseInsensitive) != 0) continue;
        for (auto name = known.columns.cbegin(); name != known.columns.cend(); ++name)
            if (name->compare(column, Qt::CaseInsensitive) == 0) return name.key();
    }
    return column;
}

QStringList ServerNames::missing(const QSet<QString>& there) const {
    QStringList names;
    for (const Known& known : tables) {
        const QString table = known.server.toLower();
        if (!there.contains(table)) {
            names += table;
            continue;
        }
        for (const QString& column : known.columns)
            if (column != u"null" && !there.contains(table + u'.' + column.toLower()))
                names += table + u'.' + column.toLower();
    }
    names.sort();
    return names;
}

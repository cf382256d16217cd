// Makes the text database from the table of texts: build_texts texts.tsv langvekta.mdb
#include <QFile>
#include <cstdio>

#include "platform/data/database.h"
#include "platform/data/filecare.h"

namespace {

// The first line sets the number of columns. With three fields left in it the table gets id, text1
// and text2, and `marks` becomes "?,?,?".
void fill(Database& database, const QList<QStringList>& lines) {
    QList<Column> columns{{"id", ColumnType::Long}};
    for (qsizetype i = 1; i < lines[0].size(); ++i) columns.append({u"text%1"_qs.arg(i), ColumnType::Memo});
    database.createTable("texts", columns);
    const QString marks = QStringList(lines[0].size(), "?").join(',');
    Transaction all(database);
    for (const QStringList& line : lines.mid(1)) {
        Values row{line[0].toInt()};
        // QList::value gives an empty string past the end, so a short line is filled up with
        // nulls; fields beyond the first line's count are dropped.
        for (qsizetype i = 1; i < lines[0].size(); ++i)
            row.append(line.value(i).isEmpty() ? Value() : line.value(i));
        database.execute("insert into texts values(" + marks + ")", row);
    }
    all.commit();
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) return 2;
    QFile table(QString::fromUtf8(arguments[1]));
    if (!table.open(QIODevice::ReadOnly)) return 1;
    QList<QStringList> lines;
    for (const QString& line : QString::fromUtf8(table.readAll()).split('\n')) {
        if (line.isEmpty() || line.startsWith('#')) continue;
        lines.append(line.split('\t'));
        // Taken from the first line too, so that headings and values stay in step.
        lines.last().removeAt(1);  // the name is for the code alone
    }
    try {
        buildDatabase(QString::fromUtf8(arguments[2]), [&](Database& database) { fill(database, lines); });
    } catch (const DatabaseError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

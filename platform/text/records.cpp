/*
 * Writes and reads text records in two forms. readWritten() walks a line with one index, which
 * each branch leaves on the comma behind its item, or at -1 when there is no more. The fixed-field
 * functions cut and fill by characters, and the trimming ones at the end take away spaces only, so
 * tabs stay.
 */
#include "platform/text/records.h"

QString writtenText(const QString& text) {
    QString clean = text;
    clean.removeIf([](QChar c) { return c == u'"' || c == u'\r' || c == u'\n'; });
    return u'"' + clean + u'"';
}

QString writtenFlag(bool flag) { return flag ? "#TRUE#" : "#FALSE#"; }

QStringList readWritten(QStringView line) {
    QStringList items;
    qsizetype at = 0;
    // The "<=" lets a comma at the end open one more, empty item: "5," gives two items, and an
    // empty line gives one.
    while (at <= line.size()) {
        while (at < line.size() && line[at] == u' ') ++at;
        QString item;
        if (at < line.size() && line[at] == u'"') {
            qsizetype end = line.indexOf(u'"', at + 1);
            if (end < 0) end = line.size();
            item = line.mid(at + 1, end - at - 1).toString();
            // What stands between the closing quote and the next comma is passed over. Without a
            // closing quote, the item takes the rest of the line and is the last.
            at = line.indexOf(u',', end);
        } else {
            const qsizetype end = line.indexOf(u',', at);
            item = line.mid(at, end < 0 ? -1 : end - at).trimmed().toString();
            // Only items without quotes are translated; "#TRUE#" in quotes stays a text.
            if (item.compare(u"#TRUE#", Qt::CaseInsensitive) == 0) item = "-1";
            if (item.compare(u"#FALSE#", Qt::CaseInsensitive) == 0) item = "0";
            if (item.compare(u"#NULL#", Qt::CaseInsensitive) == 0) item.clear();
            at = end;
        }
        items.append(item);
        if (at < 0) break;
        ++at;
    }
    return items;
}

QString cut(QStringView text, qsizetype start, qsizetype width) {
    if (start > text.size()) return {};
    return text.mid(start - 1, width).toString();
}

QString cutTrimmed(QStringView text, qsizetype start, qsizetype width) {
    return trimBlanks(cut(text, start, width));
}

QString leftField(QStringView text, qsizetype width, QChar fill) {
    return text.left(width).toString().leftJustified(width, fill);
}

QString rightField(QStringView text, qsizetype width, QChar fill) {
    return text.right(width).toString().rightJustified(width, fill);
}

QString digits(qint64 number, int width) {
    const QString text = QString::number(number);
    // The minus isn't counted in the width: -57 with 5 gives "-00057". Taking it off the text also
    // works for the smallest qint64, which has no positive counterpart.
    return number < 0 ? u'-' + text.mid(1).rightJustified(width, u'0') : text.rightJustified(width, u'0');
}

QString trimBlanks(QStringView text) {
    while (text.startsWith(u' ')) text = text.mid(1);
    return trimEnd(text);
}

QString trimEnd(QStringView text) {
    while (text.endsWith(u' ')) text.chop(1);
    return text.toString();
}

bool isBlank(QStringView text) {
    return std::all_of(text.begin(), text.end(), [](QChar c) { return c == u' '; });
}

#pragma once
#include <QString>
#include <QStringList>

// Text records. Two forms stand in this system's files: items written with commas and quotes, and fields at
// fixed places. Positions count characters from 1, so decode a line first and cut it then.

// --- Written items: `5,"text",#TRUE#` ---

// A text in quotes; quotes and line breaks inside would shift the items of every reader and are left out.
QString writtenText(const QString& text);
QString writtenFlag(bool flag);  // #TRUE# or #FALSE#
// The items of a line as texts; #TRUE# reads as "-1", #FALSE# as "0", #NULL# as "".
QStringList readWritten(QStringView line);

// --- Fixed fields ---

QString cut(QStringView text, qsizetype start, qsizetype width);  // missing characters read as empty
QString cutTrimmed(QStringView text, qsizetype start, qsizetype width);
QString leftField(QStringView text, qsizetype width, QChar fill = u' ');   // cut or filled to the width
QString rightField(QStringView text, qsizetype width, QChar fill = u' ');  // keeps the last characters
QString digits(qint64 number, int width);                                  // 57, 5 -> "00057"; never cut

// Blanks only, unlike QString::trimmed().
QString trimBlanks(QStringView text);
QString trimEnd(QStringView text);  // those in front may be the text's own
bool isBlank(QStringView text);     // empty, or blanks only

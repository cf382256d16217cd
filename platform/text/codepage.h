#pragma once
#include <QByteArray>
#include <QString>

// Texts in files and on the scales are single-byte Windows-1252.

QString fromAnsi(QByteArrayView bytes);

// A character that the page lacks becomes '?'.
QByteArray toAnsi(QStringView text);

// The same text in characters of the page, as far as there are any. Copied from a document, an accent can
// stand apart from its letter, and "fi" can be one sign.
QString composed(const QString& text);

// Windows-1253, for scales with Greek texts.
QString fromGreek(QByteArrayView bytes);
QByteArray toGreek(QStringView text);

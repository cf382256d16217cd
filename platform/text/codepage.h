#pragma once
#include <QByteArray>
#include <QString>

// Texts in files and on the scales are single-byte Windows-1252.

QString fromAnsi(QByteArrayView bytes);

// A character that the page lacks becomes '?'.
QByteArray toAnsi(QStringView text);

// Windows-1253, for scales with Greek texts.
QString fromGreek(QByteArrayView bytes);
QByteArray toGreek(QStringView text);

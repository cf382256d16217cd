/*
 * Spells out a numbered range of column names, counting from the first bound to the last and
 * padding to the first one's width.
 */
#include "platform/data/series.h"

#include "platform/text/records.h"

QStringList columnSeries(const QString& name) {
    const qsizetype brace = name.indexOf(u'{');
    if (brace < 0) return {name};
    // chopped(1) takes off the closing brace, which must therefore end the name.
    const QStringList range = name.mid(brace + 1).chopped(1).split("..");
    QStringList names;
    for (int i = range[0].toInt(); i <= range[1].toInt(); ++i)
        names.append(name.left(brace) + digits(i, int(range[0].size())));
    return names;
}

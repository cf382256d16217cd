#include <QRegularExpression>

#include "core/settings/ficheroparametros.h"

QString IntervaloEntendido(const QString& texto) {
    // In the four languages of the program.
    static const QRegularExpression typed(
        R"(\A\s*(\d{1,3})\s*(?:(s(?:e[cgk][a-z]*)?)|m(?:in[a-z]*)?)?\.?\s*\z)",
        QRegularExpression::CaseInsensitiveOption);
    const auto match = typed.match(texto);
    const int number = match.captured(1).toInt();
    if (number == 0) return {};
    return QString::number(number).leftJustified(number < 10 ? 5 : 4) +
           (match.hasCaptured(2) ? "sec" : "min");
}

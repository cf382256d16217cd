#include "core/settings/codificar.h"

namespace {

// The printable characters without the double quote, in a circle of 94.
constexpr int circle = 94;

int placeOf(QChar c) {
    const int code = c.unicode();
    if (code < 32 || code > 126 || code == '"') return -1;
    return code - (code > '"' ? 33 : 32);
}

QChar at(int place) { return QChar(place + (place >= 2 ? 33 : 32)); }

}  // namespace

QString CodificarTexto(const QString& texto) {
    QString result = texto;
    for (QChar& c : result)
        if (const int place = placeOf(c); place >= 0) c = at((place + circle / 2) % circle);
    return result;
}

/*
 * Tells once when an hour of the day has come since the last look. It walks back through absolute
 * minutes, at most 25 hours, so neither a late look nor a change to summer time loses the hour.
 */
#include "automation/cycle/hora.h"

namespace {

constexpr int minutosDia = 25 * 60;  // of the longest day, on which summer time ends
constexpr int mayorCambio = 3 * 60;  // in minutes: no country puts its clocks back further at once

QDateTime local(qint64 minuto) { return QDateTime::fromSecsSinceEpoch(minuto * 60); }

bool vence(QTime hora, qint64 minuto) {
    const QDateTime momento = local(minuto);
    if (momento.time() < hora) return false;
    // When clocks go back, 02:30 comes twice; the second time finds the first and doesn't count.
    for (int atras = 1; atras <= mayorCambio; ++atras) {
        const QDateTime antes = local(minuto - atras);
        if (antes.date() == momento.date() && antes.time() >= hora) return false;
    }
    return true;
}

}  // namespace

std::optional<QDateTime> HoraDelDia::mirar(QTime hora, const QDateTime& ahora) {
    const qint64 actual = ahora.toSecsSinceEpoch() / 60;
    const qint64 anterior = std::exchange(ultimoMinuto, actual);
    // A new hour is watched from this minute on.
    const qint64 primero = std::exchange(vigilada, hora) == hora ? anterior + 1 : actual;
    if (!hora.isValid()) return {};
    for (qint64 minuto = actual; minuto >= qMax(primero, actual - minutosDia); --minuto) {
        if (!vence(hora, minuto)) continue;
        // Putting the clock back can't give the same minute twice.
        if (cumplidas.contains(minuto)) return {};
        cumplidas.insert(minuto);
        return local(minuto);
    }
    return {};
}

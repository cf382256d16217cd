#pragma once
#include <QDateTime>
#include <QSet>
#include <optional>

// Says whether an hour of the day has come. It is due at the first moment of a calendar day at which the
// local clock shows it or has passed it, and is met once, however the clock jumps.
class HoraDelDia {
  public:
    // The moment at which the hour fell due since the last look. The first look, and the first with another
    // hour, goes back to the beginning of its minute. An invalid hour is never met.
    std::optional<QDateTime> mirar(QTime hora, const QDateTime& ahora);

  private:
    QTime vigilada;
    qint64 ultimoMinuto = 0;  // minutes since the epoch
    QSet<qint64> cumplidas;   // a clock that is set back passes them again
};

/*
 * Tells which tickets must wait because their lines or payments don't add up yet. Each look is one
 * object, but the waiting tickets are kept per scale in a static table, with the time since they
 * last changed, so a later look can see that one has stood still.
 */
#include "scale/collect/encurso.h"

#include "core/state/parametros.h"
#include "platform/text/numbers.h"
#include "scale/collect/leetickets.h"

namespace {

bool cuadra(const RegTique& tique) {
    const auto cubre = [&](double suma) { return roundHalfEven(suma - tique.importe, 2) == 0; };
    double lineas = 0;
    for (const RegLineaTique& linea : tique.lineas)
        if (!linea.cancelada) lineas += linea.importe;
    const bool pagado = tique.anulado() || (tique.pagado && cubre(*tique.pagado));
    return !tique.lineas.empty() && cubre(lineas) && pagado;
}

struct SinCuadrar {
    RegTique tique;
    QElapsedTimer desde;  // it has looked like this
};

// By their ids on the scale.
QHash<qint64, SinCuadrar>& deLaBalanza() {
    static QHash<QString, QHash<qint64, SinCuadrar>> conocidos;
    return conocidos[Parametros.IpVektaQN];
}

}  // namespace

bool TiquesEnCurso::incluye(const RegTique& tique) {
    if (cuadra(tique)) return false;
    // Tickets that add up never get here, so terminar forgets them as well.
    vistos += tique.id;
    SinCuadrar& conocido = deLaBalanza()[tique.id];
    if (!conocido.desde.isValid() || conocido.tique != tique) {
        conocido.tique = tique;
        conocido.desde.start();
    } else if (conocido.desde.msecsTo(leido) >= EsperaTique) {
        return false;
    }
    ++esperan;
    return true;
}

int TiquesEnCurso::terminar() {
    deLaBalanza().removeIf([&](const auto& conocido) { return !vistos.contains(conocido.key()); });
    return esperan;
}

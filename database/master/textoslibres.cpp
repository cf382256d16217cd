/*
 * Keeps the free texts through the `GenSam` functions, under one type for scales and another for
 * departments.
 */
#include "database/master/textoslibres.h"

#include "database/master/gensam.h"

namespace {

QString typeFor(Destino target) { return target.equipo != 0 ? "eqpfree" : "free"; }

}  // namespace

std::optional<QStringList> LeerTextoLibre(Destino destino) {
    return LeerGenSam(typeFor(destino), destino, NumeroTextosLibres);
}

bool GuardarTextoLibre(Destino destino, const QStringList& textos) {
    // Short lists are filled up with empty texts and long ones cut, so 16 are passed on.
    QStringList all = textos;
    all.resize(NumeroTextosLibres, u""_qs);
    return GuardarGenSam(typeFor(destino), destino, all);
}

void BorrarTextoLibre(Destino destino) { BorrarGenSam(typeFor(destino), destino); }

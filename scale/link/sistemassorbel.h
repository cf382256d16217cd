#pragma once
#include <QList>

// The systems of scales of the older kind, each with the numbers of its scales.
struct SistemaSorbel {
    QList<int> Balanzas;
};
inline QList<SistemaSorbel> SistemasSorbel;

// Whoever walks the list calls this before.
void LeerSistemas();

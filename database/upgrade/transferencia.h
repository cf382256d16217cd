#pragma once
#include <QString>

// Copies the master tables of one shop database into another: IVA types, families, articles with their texts,
// bands and keys; all of it waits to be sent there. A table without rows in the source is left as it is in
// the target. False: the target's tables are as they were, and the log says why. This program must not have
// the target open.
bool TransferirTabla(const QString& origen, const QString& destino);

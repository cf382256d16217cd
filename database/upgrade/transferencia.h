#pragma once
#include <QString>

// The master tables of a shop as every target gets them: IVA types, families, articles with their texts,
// bands and keys, all of it waiting to be sent. They are put aside once, in a scratch file, so that all
// targets get the rows of one moment and none has to be rewritten on its way. Throws when that fails.
// This program must not have the shop open.
class OrigenTransferencia {
  public:
    explicit OrigenTransferencia(const QString& base);
    ~OrigenTransferencia();
    OrigenTransferencia(const OrigenTransferencia&) = delete;

    const QString base, copia;
};

// Copies them into another shop database. A table without rows in the source is left as it is in the target.
// False: the target's tables are as they were, and the log says why.
bool TransferirTabla(const OrigenTransferencia& origen, const QString& destino);

/*
 * Opens the file of an archived month on first use and lets the caller search in it; a month
 * without a file is kept too, as a database that is not open.
 */
#include "scale/collect/archivo.h"

#include "database/archive/historico.h"
#include "platform/files/paths.h"

const Database& MesesArchivados::de(QDate dia) {
    // The first of the month is the key, so 3 and 17 March share one entry.
    const QDate mes(dia.year(), dia.month(), 1);
    const auto conocido = meses.constFind(mes);
    if (conocido != meses.constEnd()) return *conocido;
    const QString fichero = FicheroDelMes(mes);
    // The reference points into the hash, and a later insert may move its entries: use it before
    // asking for another month.
    return *meses.insert(mes, isPlainFile(fichero) ? Database::open(fichero, true) : Database());
}

bool MesesArchivados::busca(QDate dia, const std::function<bool(const Database&)>& buscar) {
    try {
        const Database& mes = de(dia);
        return mes.isOpen() && buscar(mes);
    } catch (const DatabaseError& error) {
        if (!error.isOneOf({DatabaseError::Damaged, DatabaseError::NoTable})) throw;
        throw DatabaseError(error.number, u"%1. Saque %2 de la carpeta S"_qs.arg(
                                              error.description, fileName(FicheroDelMes(dia))));
    }
}

#include "scale/collect/archivo.h"

#include "database/archive/historico.h"
#include "platform/files/paths.h"

const Database& MesesArchivados::de(QDate dia) {
    const QDate mes(dia.year(), dia.month(), 1);
    const auto conocido = meses.constFind(mes);
    if (conocido != meses.constEnd()) return *conocido;
    const QString fichero = FicheroDelMes(mes);
    return *meses.insert(mes, isPlainFile(fichero) ? Database::open(fichero, true) : Database());
}

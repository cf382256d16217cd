#include "scale/collect/archivo.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"

const Database& MesesArchivados::de(QDate dia) {
    const QString mes = dia.toString(u"yyyyMM");
    const auto conocido = meses.constFind(mes);
    if (conocido != meses.constEnd()) return *conocido;
    const QString fichero = resolvePath(folderOf(Rutas.RutaBaseDatos) + "/S", mes + ".mdb");
    return *meses.insert(mes, isPlainFile(fichero) ? Database::open(fichero, true) : Database());
}

/*
 * Turns a day into the path of its month's file and a file name back into a month, with one
 * pattern for both ways.
 */
#include "database/archive/historico.h"

#include "platform/files/paths.h"

namespace {

// The quotes keep the "d" of ".mdb" from being read as a day. 17 March 2026 gives 202603.mdb,
// which reads back as 1 March.
constexpr QStringView nombreDelMes = u"yyyyMM'.mdb'";

}  // namespace

QString CarpetaHistorico(const QString& baseTienda) { return resolvePath(folderOf(baseTienda), "S"); }

QString FicheroDelMes(QDate dia, const QString& baseTienda) {
    return resolvePath(CarpetaHistorico(baseTienda), dia.toString(nombreDelMes));
}

QDate MesDelFichero(const QString& fichero) {
    return QDate::fromString(fileName(fichero).toLower(), nombreDelMes);
}

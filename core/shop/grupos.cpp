/*
 * Reads the list of shops and tells which executable a shop runs. LeerGrupos() resolves each
 * folder against the program's, and fichero() builds on the result or, where it is empty, on the
 * default folder.
 */
#include "core/shop/grupos.h"

#include "core/shop/ficheros.h"
#include "platform/data/database.h"
#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

QString TiendaGrupo::fichero(const QString& nombre) const {
    return resolvePath(path.isEmpty() ? CarpetaTienda(tienda) : path, nombre);
}

QList<TiendaGrupo> LeerGrupos() {
    if (!hasMarker("tiendas.mdb")) return {};
    QList<TiendaGrupo> tiendas;
    const Database base = Database::open(besideProgram("tiendas.mdb"), true);
    for (Recordset& fila : base.query("select tienda,grp,path from grupos order by tienda")) {
        const QString carpeta = trimBlanks(fila["path"].text());
        tiendas.append({int(fila["tienda"].whole()), int(fila["grp"].whole()), RutaDesdePrograma(carpeta)});
    }
    return tiendas;
}

QString NombreEjecutable(const QString& ruta) {
    // Without `tessel.exe` there is no choice, and the description isn't read. This answer is in
    // capitals, the one below isn't, so compare without regard to case.
    if (findProgram(besideProgram("tessel.exe")).isEmpty()) return "RAROZUVIDAD.EXE";
    QString last;
    try {
        const QStringList lines = readTextLines(ruta);
        if (!lines.isEmpty()) last = readWritten(lines.last()).first();
    } catch (const FileError&) {
        // A shop without a description doesn't run this program.
    }
    // The first value of the last line decides: `True` or a number such as 1 means this program, 0
    // or no line means `tessel.exe`.
    const bool isThisOne = last.compare(u"True", Qt::CaseInsensitive) == 0 || last.toDouble() != 0;
    return isThisOne ? "rarozuvidad.exe" : "tessel.exe";
}

QString LanzadorTiendas() { return findProgram(besideProgram("tesselmulti.exe")); }

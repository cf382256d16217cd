/*
 * Builds paths from the program's folder, the number of the shop in use and the work folder.
 */
#include "core/shop/ficheros.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"

QString CarpetaTienda() { return CarpetaTienda(Estado.NumeroTienda); }
QString CarpetaTienda(int tienda) { return besideProgram(u't' + digits(tienda, 2)); }

QString RutaDesdePrograma(const QString& ruta) {
    const QString dada = resolvePath(ruta);
    // An empty path stays empty instead of becoming the program's folder; TiendaGrupo::fichero()
    // needs that to choose the default folder.
    return dada.isEmpty() || dada.startsWith(u'/') ? dada : besideProgram(ruta);
}

QString FicheroTienda(const QString& nombre) {
    return Estado.ModoMultitienda ? resolvePath(CarpetaTienda(), nombre) : besideProgram(nombre);
}

QString FicheroTrabajo(const QString& nombre) { return resolvePath(Rutas.RutaTrabajo, nombre); }

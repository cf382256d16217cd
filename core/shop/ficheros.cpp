#include "core/shop/ficheros.h"

#include "core/state/estado.h"
#include "platform/files/paths.h"
#include "platform/text/records.h"

QString CarpetaTienda() { return besideProgram(u't' + digits(Estado.NumeroTienda, 2)); }

QString FicheroTienda(const QString& nombre) {
    return Estado.ModoMultitienda ? resolvePath(CarpetaTienda(), nombre) : besideProgram(nombre);
}

#include "core/shop/imagenes.h"

#include <QFileInfo>

#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

QString CarpetaImagenes(TipoImagen tipo) {
    constexpr const char* carpetas[] = {"pictures/families", "pictures/items", "pictures/vendors",
                                        "pictures/items"};
    return besideProgram(carpetas[int(tipo)]);
}

QString NombreImagen(const QString& guardado) { return trimBlanks(fileName(guardado)); }

QString GuardarImagen(TipoImagen tipo, const QString& origen) {
    const QString carpeta = CarpetaImagenes(tipo), nombre = NombreImagen(origen);
    const QString destino = resolvePath(carpeta, nombre);
    if (isPlainFile(destino) && QFileInfo(destino) == QFileInfo(resolvePath(origen))) return nombre;
    makeFolder(carpeta);
    replaceFile(destino, readFile(origen));
    return nombre;
}

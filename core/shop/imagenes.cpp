/*
 * Files pictures in folders by kind and gives back the bare name that a record keeps; a picture
 * already there under a name it tries isn't stored again.
 */
#include "core/shop/imagenes.h"

#include <QFileInfo>

#include "platform/files/paths.h"
#include "platform/files/textfile.h"
#include "platform/text/records.h"

QString CarpetaImagenes(TipoImagen tipo) {
    // Indexed by the values of TipoImagen, so the order must match; 1 and 3 share a folder.
    constexpr const char* carpetas[] = {"pictures/families", "pictures/items", "pictures/vendors",
                                        "pictures/items"};
    return besideProgram(carpetas[int(tipo)]);
}

QString NombreImagen(const QString& guardado) { return trimBlanks(fileName(guardado)); }

QString GuardarImagen(TipoImagen tipo, const QString& origen) {
    const QString carpeta = CarpetaImagenes(tipo);
    const QByteArray imagen = readFile(origen);
    QString nombre = NombreImagen(origen);
    const QFileInfo partes(nombre);
    for (int numero = 2; isPlainFile(resolvePath(carpeta, nombre)); ++numero) {
        if (readFile(resolvePath(carpeta, nombre)) == imagen) return nombre;
        // Built from the first name each time: after `foto.jpg` come `foto-2.jpg` and
        // `foto-3.jpg`, not `foto-2-3.jpg`.
        nombre = u"%1-%2.%3"_qs.arg(partes.completeBaseName()).arg(numero).arg(partes.suffix());
    }
    makeFolder(carpeta);
    replaceFile(resolvePath(carpeta, nombre), imagen);
    return nombre;
}

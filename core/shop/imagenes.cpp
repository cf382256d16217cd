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
    const QString carpeta = CarpetaImagenes(tipo), elegido = NombreImagen(origen);
    const QByteArray imagen = readFile(origen);
    const QFileInfo partes(elegido);
    for (int numero = 1;; ++numero) {
        const QString nombre =
            numero == 1 ? elegido
                        : u"%1-%2.%3"_qs.arg(partes.completeBaseName()).arg(numero).arg(partes.suffix());
        const QString destino = resolvePath(carpeta, nombre);
        if (isPlainFile(destino)) {
            if (readFile(destino) == imagen) return nombre;
            continue;
        }
        makeFolder(carpeta);
        replaceFile(destino, imagen);
        return nombre;
    }
}

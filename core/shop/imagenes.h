#pragma once
#include <QString>

// What a picture belongs to. Each kind has its folder beside the program; a record keeps only the file name.
enum class TipoImagen { Familia = 0, Articulo = 1, Vendedor = 2, PublicidadArticulo = 3 };

QString CarpetaImagenes(TipoImagen tipo);

// The file name in what a record holds: the shop may have noted a whole path.
QString NombreImagen(const QString& guardado);

// Copies a picture into the folder of its kind and answers its name there. Another picture of that name
// stays, because other records may show it. FileError, and the folder is as it was.
QString GuardarImagen(TipoImagen tipo, const QString& origen);

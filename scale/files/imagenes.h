#pragma once
#include <QString>

// The pictures of the folder `pictures` go to every scale that answers. An error of the link passes on to the
// caller.

// All of them: those that articles, families and sellers name, publicity and logos. With `carpeta` instead
// every article picture, named or not.
void EnviarImagenes(bool carpeta = false);

// Those of the articles, and their names into the scale's articles.
void EnviarImagenesArticulos();

// "00:1A:2B:3C:4D:5E", empty when this machine doesn't know it.
QString ObtenerMacBalanza(const QString& direccion);

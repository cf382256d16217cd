#pragma once
#include <QTemporaryDir>

#include "platform/files/descriptor.h"

// One backup or restore at a time in an installation. Waits as for a shop in use, then throws.
class Turno {
  public:
    Turno();

  private:
    const Descriptor cerrojo;
};

// A scratch folder inside another, so that what is made there can take its place by a rename. It is gone at
// the end; one that a killed run has left goes when the next is made.
class Taller {
  public:
    Taller(const Turno&, const QString& donde);

    QString ruta() const { return carpeta.path(); }
    QString ruta(const QString& nombre) const { return carpeta.filePath(nombre); }

  private:
    const QTemporaryDir carpeta;
};

// For plain files; all throw FileError.
void CopiarFichero(const QString& origen, const QString& destino);
void Colocar(const QString& fichero, const QString& destino);  // in one step, once it is on the disk

#pragma once
#include <QList>
#include <QString>

// `plrm.txt` beside the program gives each counter a folder: "05d:\import\counter05\". Only an installer
// creates the file; without it nothing is read or written. FileError when it can't be.

struct CarpetaMostrador {
    int mostrador;
    QString carpeta;  // ends in "\"
};

QList<CarpetaMostrador> LeerCarpetasMostrador();

QString CarpetaDeMostrador(int mostrador);  // by its last line; empty without one

// Writes the file anew, with a line for this counter.
void AnotarCarpetaMostrador(int mostrador);

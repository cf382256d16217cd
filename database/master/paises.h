#pragma once
#include <QList>
#include <QString>

// A country of origin.
struct RegPais {
    int codigo = 0;
    QString nombre;
    QString valor;  // its name in lists
    bool borrado = false;
};

QList<RegPais> LeerPaises();  // in the order of entry, the deleted ones too
QList<RegPais> PaisesVivos();

bool GuardarPais(int codigo, const QString& nombre);  // True: a new one

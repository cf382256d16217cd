#pragma once
#include <QList>
#include <QString>

// Today's sales of a counter of the shop or, for a user who is bound to one, of a part of it.
struct VentaDeHoy {
    int codigo = 0;
    QString nombre;
    double importe = 0;
};

// Of the shop database in use, by code. DatabaseError
QList<VentaDeHoy> VentasDeHoy();

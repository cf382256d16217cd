#pragma once
#include <QDateTime>
#include <QString>

// One row of a day's article totals.
struct VentaMarvex {
    double codigo, peso, unidades, pesetas, tipo_iva;
};

// The records of one shop's file.
struct RegistrosMarvex {
    int tienda;
    double numero;  // of the file
    bool ivaNuevo;  // 8, 4 and 18 percent in place of 7, 4 and 16

    QString cabecera(QDate dia, QTime hora, double total) const;
    QString detalle(const VentaMarvex& venta) const;
};

QString NumeroFicheroMarvex(double numero);

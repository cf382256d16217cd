#pragma once
#include <QDate>

#include "database/archive/moverows.h"

// Both days included, whatever time a date carries.
struct Periodo {
    QDate primero, ultimo;

    Periodo delMes(QDate mes) const;  // the part of it in the month that begins on that day
};

// A table of the shop that the archiver visits.
struct TablaHist {
    int paso;  // of the progress bar, once it is done
    QString nombre;
    QString fecha;                  // the column; empty: the table is copied whole and stays in the shop
    QStringList identidad = {"*"};  // not stored again if the month has a row that is equal in these
    QString viajaCon = {};          // it moves with that earlier table, in the same transaction
    bool fechaEscrita = false;      // the date is a text as people write it

    QString seleccion(const Periodo& periodo) const;  // in the words of the run's log
    TableRows filas(const Periodo& periodo) const;
    qint64 contar(const Database& tienda, const Periodo& periodo) const;
    QList<QDate> meses(const Database& tienda, const Periodo& periodo) const;  // with rows; their first days
};

// In the order of the visit.
QList<TablaHist> TablasHist(bool conVacuno);

#pragma once
#include "core/shop/basetrabajo.h"

// From the shop, which is only read, into the work database.

struct Consulta {
    QString sql;
    Values valores = {};
    enum Origen { DeTienda, DeTrabajo } origen = DeTienda;
};

// Waits while another program holds the shop.
Recordset AbrirConsulta(const QString& sql, const Values& valores = {});

// Makes the table anew, with the query's columns and its rows in their order. The shop may not be open here.
void CopiarATablaTemporal(const QString& tabla, const Consulta& consulta);

// "," and "." both separate; a "-" anywhere makes it negative.
double TextoADecimal(const QString& texto);

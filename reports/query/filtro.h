#pragma once
#include <QDate>
#include <map>
#include <optional>
#include <span>

#include "platform/data/database.h"
#include "platform/text/caption.h"

// Which tickets are asked for. What is not given doesn't narrow them.
struct FiltroTiquets {
    std::optional<Value> seccion, balanza, cliente, vendedor;  // as stored
    QDate desde, hasta;
    int tipo = 0;  // place in TiposFiltro()
};

struct TipoFiltro {
    Caption rotulo;
    const char* condicion;
};
std::span<const TipoFiltro> TiposFiltro();

struct Condicion {
    QString sql;
    Values valores;
};
Condicion CondicionDeDias(QDate desde, QDate hasta);
Condicion CondicionDe(const FiltroTiquets& filtro);

// What there is to choose from, in ascending order. All of it is read from BaseConsultada().
using DiasTiquets = std::map<QDate, QString>;  // with the day's stored text
struct OpcionesFiltro {
    Values secciones, balanzas, clientes, vendedores;
    DiasTiquets dias;
};
OpcionesFiltro LeerOpcionesFiltro();
DiasTiquets DiasDesde(QDate primero);  // those at which a range may end; null: all

// What the names of the ticket tables end in. Few files have a pair of their own for the kind of machine.
QString SufijoTabla(const Database& base);

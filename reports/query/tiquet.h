#pragma once
#include <QDate>
#include <QString>
#include <array>
#include <memory>
#include <vector>

// A stored ticket, as the query and its reports see it. Texts are as stored; a missing value is "" or 0.

struct TramoIva {
    double por = 0, base = 0, imp = 0;
};
using TramosIva = std::array<TramoIva, 6>;  // by VAT type

struct Tiquet {
    QString fecha, hora, nume, seccion, vended, typtic;  // with `balanza`, what its lines share
    QString numlin, lincan, codcli, codbar, factura;
    QString nombreCliente, nifCliente;
    QDate dia;
    QString instante;  // sorts by the time of day
    int balanza = 0, tipo = 0, tipoPago = 0;
    bool marcado = false;  // cancelled on the scale
    double importe = 0, entregado = 0, cambio = 0, descuento = 0;
    TramosIva iva;
};
using Tiquets = std::vector<std::unique_ptr<Tiquet>>;

struct LineaTiquet {
    QString numlin, code, plu, item;
    double price = 0, weight = 0, units = 0, amount = 0, porcentaje = 0;
    int iva = 0;
    bool cancelada = false;
};
using LineasTiquet = std::vector<LineaTiquet>;

inline constexpr int TipoDescartado = 12, TipoRecarga = 13;

// Of the state of a header or a line.
constexpr bool EstaMarcado(qint64 stpetic) { return (stpetic & 0xC0) != 0; }

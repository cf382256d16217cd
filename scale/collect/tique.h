#pragma once
#include <QDate>
#include <QString>
#include <vector>

#include "scale/collect/archivo.h"

// A ticket as a scale has it: money in the shop's currency, weights in kilograms.

struct RegLineaTique {
    int numlin = 0;
    int Code = 0;  // of the article; 0: sold without one
    int plu = 0;
    QString nombre;
    int familia = 0;
    bool porUnidades = false, cancelada = false;
    double precio = 0, peso = 0, unidades = 0;
    double bruto = 0, descuento = 0, importe = 0;  // discount in percent
    int tipoIva = 0;
    Value porcentajeIva;  // null: that of the type
    int reservado = 0;
};

struct RegTique {
    qint64 id = 0;          // on the scale
    QString momento;        // "yyyy-mm-dd hh:mm:ss", as the scale wrote it
    bool reciente = false;  // of the last seconds, by the scale's clock
    QDate fecha;            // both not valid when the scale wrote something else
    QTime hora;

    int nume = 0, seccion = 0, balanza = 0, vended = 0;
    int typtic = 0;  // 1 to 3 sale, packing, self-service in the network, 4 to 6 the same of a scale alone
    bool enRed = false;
    int cliente = 0;
    double bruto = 0, descuento = 0, importe = 0;
    double peso = 0;
    int unidades = 0;
    QString codbar, lote, factura;  // empty: none
    int tiqueOrigen = 0;            // the ticket that this one refunds

    int tipoPago = 0;
    double entregado = 0, cambio = 0;

    std::vector<RegLineaTique> lineas;

    static constexpr int Anulado = 14;  // typtic of a cancelled ticket
    bool anulado() const { return typtic == Anulado; }
};

// Stores a ticket with its lines and adds it to the totals: all of it, or nothing after an error. False: it
// is in the shop already, nothing was changed.
bool GuardarTique(const RegTique& tique, MesesArchivados& archivo);

// Adds a ticket to the totals of its day, as part of GuardarTique.
void AcumularTotales(const Database& tienda, const RegTique& tique);

#pragma once
#include <QDate>
#include <QString>
#include <optional>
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

    bool operator==(const RegLineaTique&) const = default;
};

struct RegTique {
    qint64 id = 0;    // on the scale
    QString momento;  // begins with "yyyy-mm-dd", as the scale wrote it
    QDate fecha;      // not valid when the scale wrote something else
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
    std::optional<double> pagado;  // none: it has no payment row

    std::vector<RegLineaTique> lineas;

    static constexpr int Anulado = 14;  // typtic of a cancelled ticket
    bool anulado() const { return typtic == Anulado; }

    // A row that only keeps a seller's last number after an erase.
    bool esSemilla() const {
        return lineas.empty() && importe == 0 && bruto == 0 && !anulado() && factura.isEmpty();
    }
    QString nombre() const { return u"tiquet %1 del vendedor %2"_qs.arg(nume).arg(vended); }
    bool operator==(const RegTique&) const = default;
};

// Throws a DatabaseError when its date or an amount is none: it can't be stored, whatever is still to come.
void ComprobarTique(const RegTique& tique);

class TotalesPendientes;

// Stores a ticket with its lines and adds it to the totals, inside the caller's transaction, who stores the
// totals before it ends: all of it, or nothing after an error. False: it is in the shop already, nothing was
// changed.
bool GuardarTique(const Database& tienda, const RegTique& tique, MesesArchivados& archivo,
                  TotalesPendientes& totales);

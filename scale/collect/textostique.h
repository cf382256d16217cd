#pragma once
#include "platform/text/records.h"
#include "scale/collect/tique.h"

// What header and lines share, as the shop writes it. Readers find the lines of a header by these texts.
struct TextosTique {
    QString nume, fecha, hora, seccion, vended, typtic, onoff, estado, cliente, lote, factura;
    Value dia, instante;

    explicit TextosTique(const RegTique& tique)
        : nume(digits(tique.nume, 5)),
          fecha(tique.fecha.toString(u"dd/MM/yy")),
          hora(tique.hora.toString(Qt::ISODate)),
          seccion(QString::number(tique.seccion)),
          vended(QString::number(tique.vended)),
          typtic(QString::number(tique.typtic)),
          onoff(tique.enRed ? "Red" : "Local"),
          estado(tique.anulado() ? "64" : "16"),
          cliente(QString::number(tique.cliente)),
          lote(tique.lote.isEmpty() ? " " : tique.lote),
          factura(tique.factura.isEmpty() ? QString(15, u' ') : tique.factura),
          dia(tique.fecha),
          instante(tique.hora) {}
};

#pragma once
#include <QStringList>

// The end of the trading day. Estado.ErrorComunicacion tells afterwards whether the collection failed.

// What the end of the day has left undone; true when that is nothing.
struct ResultadoFinDeDia {
    QStringList sinExportar;  // templates
    bool sinCopia = false;

    explicit operator bool() const { return sinExportar.isEmpty() && !sinCopia; }
};

// Collects, exports and makes the backup. With `lBorrado` the scale is emptied too where the settings say so,
// the totals file is written and the shop's own `end_day.bat` started. Every step runs whatever happens to
// the others; the first error is thrown at the end.
ResultadoFinDeDia QB_FinDeDia(bool lBorrado);

// The collection alone: tickets, orders and inventories; with `Final_Dia` also the erase on the scale. It
// throws nothing but a FatalError.
void QB_RecogerTotales(bool Final_Dia);

// Meant to erase the scales of the older system, of which there are none: it only sets the monitor.
void KILLSRV();

// The shop's own program at the end of the day, if there is one; it isn't waited for.
void EjecutarEndDay();

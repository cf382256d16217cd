#pragma once
#include <QStringList>

#include "platform/text/caption.h"
#include "reports/query/filtro.h"
#include "reports/query/tiquet.h"

// The lines of text that the listing, the text report and both tax summaries share. Their columns are counted
// in characters.

// With two decimals. What is too wide loses its last characters.
QString AlinearDerecha(double valor, int ancho);

QStringList RenglonesEmpresa(const QString& nombre);
QString RenglonPeriodo(TextId desde, QDate primero, TextId hasta, QDate ultimo);
QStringList RenglonesFiltro(const FiltroTiquets& filtro);  // one for each that is on, but the days
QString RenglonGuiones();

// --- A tax summary.

struct ResumenIva {
    QString nota;                  // how the tax was found, unless it is the tickets' own
    std::vector<TramoIva> tramos;  // those that get a line
    double base = 0, cuota = 0;    // of all
};
// With the marker `sobrebase` each tax is worked out from its whole base.
ResumenIva ResumirIva(const std::vector<TramoIva>& totales);

QStringList CabeceraIva();
QString RenglonTramo(const TramoIva& tramo);
QString SubrayadoIva();
QStringList TablaIva(const ResumenIva& resumen);  // note, heading, lines and underline
QStringList TotalesIva(const ResumenIva& resumen, int anchoBase, int anchoCuota);

// --- A ticket.

QString RenglonFactura(const Tiquet& tiquet);
QString RotuloCliente(const Tiquet& tiquet);  // its number; the name follows in each report's own way
QString RenglonTiquet(const Tiquet& tiquet, bool conImporte);
QString RenglonLugar(const Tiquet& tiquet);
QString RenglonPago(const Tiquet& tiquet);
QString RenglonDescuento(const Tiquet& tiquet);
QString CabeceraDetalle();
QString RenglonDetalle(const LineaTiquet& linea);
QStringList RenglonesIva(const Tiquet& tiquet);  // with their title; none when it has no rate

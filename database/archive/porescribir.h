#pragma once
#include <QDate>
#include <set>

#include "platform/data/database.h"

// The days whose tickets the files of `end_day.ini` lack. Storing a ticket puts its day here, and writing the
// day strikes off the template that has written it: so the order of storing decides, and no scale's clock.
//
// This lies in the shop and goes into its backups. The first end of day with an `end_day.ini` begins it, so
// nobody hears of what was sold before.
void SeguirDiasPorEscribir(const Database& tienda, bool seguir);

using DiaVendido = std::pair<QDate, bool>;  // True: its cancelled tickets, which the totals don't count
void AnotarDiasVendidos(const Database& tienda, const std::set<DiaVendido>& dias);

// `nota` is the template's exportNote(). Without days it has written all.
void AnotarDiasEscritos(const Database& tienda, const QString& nota, QDate desde, QDate hasta);

// The days before `hoy` that a template has still to write. Once an end of day has told of a day, the others
// of its date do so too, and later ones no longer.
QList<QDate> DiasPorEscribir(const Database& tienda, QDate hoy, const QString& nota, bool deTiques);
void DarPorAvisados(const Database& tienda, QDate hoy);

#pragma once
#include <QDate>
#include <QStringList>
#include <exception>
#include <optional>

#include "core/shop/pendientes.h"
#include "platform/doors/doors.h"

// The end of the trading day for the main window and for jobs. That of the automatic cycle is HacerFinDeDia()
// in automation/cycle/pasos.h; DEVELOPING.md compares their steps. Estado.ErrorComunicacion tells afterwards
// whether the collection failed.

struct ResultadoFinDeDia {
    QStringList fallidos = {};  // the steps left undone, as the user calls them; the log has the causes
    bool recogido = false;      // all tickets are here
    std::exception_ptr fatal = {};

    explicit operator bool() const { return fallidos.isEmpty(); }
};

// Collects, exports that day and makes the backup. With `lBorrado` the scale is emptied too where the
// settings say so, the totals file is written and the shop's own `end_day.bat` started, and what is left to
// do is noted. Every step runs whatever happens to the others; only a FatalError is thrown, at the end.
ResultadoFinDeDia QB_FinDeDia(bool lBorrado, QDate dia = QDate::currentDate());

// The same without the notes, for an end of day that has more steps. It throws nothing.
ResultadoFinDeDia PasosFinDeDia(bool lBorrado, QDate dia);

// At the end of every end of day that empties the scales or is the cycle's, and of the commands that only
// write the files of `end_day.ini`: notes the steps that have failed, and the earlier days whose files lack
// tickets. It gives what it has added to the steps.
QStringList AnotarFinDeDia(const QStringList& fallidos, QDate dia = QDate::currentDate(),
                           Repara alcance = Repara::FinDeDia);

// The one message that names the failed steps; nothing when there are none.
std::optional<Message> AvisoDeFallidos(const QStringList& fallidos);

// Only the collection: tickets, orders and inventories. With `Final_Dia` it also erases the tickets on the
// scale, if the settings say so. It throws nothing but a FatalError. Where the scale is just writing tickets,
// it waits for them once, unless `esperar` is False because another collection follows soon.
void QB_RecogerTotales(bool Final_Dia, bool esperar = true);

// Tells in the log why an end of day leaves the tickets on the scale.
void AvisarSinBorrado(const QString& causa);

// The shop's own program at the end of the day, if there is one; it isn't waited for. False: it could
// not be started.
bool EjecutarEndDay();

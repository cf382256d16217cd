#pragma once
#include <QDate>
#include <QStringList>
#include <optional>

#include "platform/doors/doors.h"

// The end of the trading day for the main window and for jobs. That of the automatic cycle is HacerFinDeDia()
// in automation/cycle/pasos.h; DEVELOPING.md compares their steps. Estado.ErrorComunicacion tells afterwards
// whether the collection failed.

struct ResultadoFinDeDia {
    QStringList fallidos;  // the steps left undone, as the user calls them; the log has the causes

    explicit operator bool() const { return fallidos.isEmpty(); }
};

// Collects, exports that day and makes the backup. With `lBorrado` the scale is emptied too where the
// settings say so, the totals file is written and the shop's own `end_day.bat` started. Every step runs
// whatever happens to the others; only a FatalError is thrown, at the end.
ResultadoFinDeDia QB_FinDeDia(bool lBorrado, QDate dia = QDate::currentDate());

// Every end of day that empties the scales or is the cycle's says here which steps have failed. The main
// window shows that until another one succeeds, also after the next start. The commands that only write the
// files of `end_day.ini` do so too, and take back nothing but their own failures.
//
// It adds the earlier days whose files lack tickets, and gives what it has added.
enum class AlcanceFinDeDia { Entero, Ficheros };
QStringList AnotarFinDeDia(const QStringList& fallidos, QDate dia = QDate::currentDate(),
                           AlcanceFinDeDia alcance = AlcanceFinDeDia::Entero);
// The program was running already, so this command did nothing, and whoever gave it may be asleep. The main
// window shows it until the same command is done, or finds no file to import. Any end of day that succeeds
// makes up for the others, but not for an import. An import is shown after an hour: where one comes every few
// minutes, the next one makes up for it as soon as the window is closed.
void AnotarSinHacer(const QString& comando, bool importa);
void AnotarHecho(const QString& comando);

void LeerFalloFinDeDia();  // all that these have left for the main window, in whatever process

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

#pragma once
#include <QDate>
#include <QStringList>

// Takes old totals, tickets and log lines out of the shop database.
struct PeticionPurga {
    QDate desde, hasta;      // both days included
    bool acumulado = false;  // writes the day's totals file first
    bool copiar = false;     // keeps a copy of the whole database in the folder `borrados`
    // Leaves the tables that the archiver moves: what has come since it ran is in no month yet.
    bool sinArchivadas = false;
};

int TiquetsEntre(QDate desde, QDate hasta);

// All tables or none, and none unless the copy and the totals file are written. DatabaseError, FileError.
// Gives the readers of the totals file that failed, which keep nothing from being purged.
QStringList PurgarTotales(const PeticionPurga& peticion);

// At the start of the program, with nobody to tell: a failure stands in the log.
void BorrarTotales(const PeticionPurga& peticion);

#pragma once
#include <QDate>
#include <QList>

// Backups of the shop database in the folder Parametros.RutaBackup: `dbase_yymmdd_NNNN.mdb`.

enum ResultadoCopia { CopiaHecha = 0, SinCarpeta = 1, SinNumero = 2, CopiaFallida = 3 };

// Makes one more copy, also while the database is in use. Without messages the result stands in the monitor's
// list.
ResultadoCopia Realizar_Backup(bool MostrarMsg);

// Deletes the copies that are older than so many days.
void Borrar_Copias(int dias);

struct CopiaSeguridad {
    QString fichero;  // its path
    QDate fecha;
};
QList<CopiaSeguridad> CopiasDisponibles();  // newest first; none without a folder

// Puts a copy in the place of the shop database; the copy itself stays, and so does the shop that it
// replaces, under a name that the log tells. DatabaseError, with nothing changed, when it is damaged or no
// shop's (what is wrong), or when the shop database is in use (3045).
void RestaurarCopia(const QString& fichero);

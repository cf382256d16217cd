#pragma once
#include <QDate>
#include <QStringList>

// `totales.dat`: one day's article changes, tickets and totals, for the shop's system and its converters.

struct ResultadoTotales {
    bool convertido = false;  // there is a converter, and none has failed
    QStringList fallidos;     // converters, the MAJ folder, and the copy of an archived day

    explicit operator bool() const { return convertido; }
};

// Writes the file of a day (null: today) and its copy `yymmddBK.dat`, marks the tickets, serves the MAJ
// folder and runs the converters. `seleccion`:
//   ""    the day's tickets; earlier ones that were never written go to `yymmddBK.loc`
//   "*"   the day's tickets
//   else  those of them that were never written
// Of a day whose month the archiver has moved away, only those that were never written: the shop no longer
// has the others. The day's copy stays as it was. Before a purge only the copy is written, with the totals of
// all days, and nothing is marked. `hoy` names the file of the earlier tickets and that of the MAJ folder.
// FileError, DatabaseError: then nothing is marked and no converter is started.
ResultadoTotales EscribirTotalesDat(bool purga, QDate dia, const QString& seleccion,
                                    QDate hoy = QDate::currentDate());

// A converter is installed, or the retail chain's folder is named.
bool AlguienLeeTotales();

// The days with tickets that were never written, by their dates, and today last: its file stays.
struct DiaSinTotales {
    QString fecha;  // as the ticket has it
    QDate dia;      // null: that is no date
};
QList<DiaSinTotales> DiasSinTotales();

// Puts the copy of that day in the place of `totales.dat`. False: there is none. FileError.
bool RecuperarTotalesDat(QDate dia);

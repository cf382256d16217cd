#pragma once
#include <QDateTime>
#include <QList>
#include <QString>
#include <optional>

// What is left to do in the shop. It stands in red on the main window until it is done, also after the next
// start. Each shop has its own notes, and any process may write them.

// The end of day that makes up for it, besides the thing itself: that of the commands which only write the
// files of `end_day.ini`, or a whole one, which makes up for those as well.
enum class Repara { Ficheros, FinDeDia, Ninguno };

struct Pendiente {
    QString que;  // its name, by which whoever does it takes the note away: "/01SZ", "ventas.txt"
    // The words for the user. Notes with the same reason stand behind it in one sentence. Where no texts are
    // loaded yet, the reason is the number of one.
    QString motivo, texto;
    Repara repara = Repara::FinDeDia;
    QDate dia = {};                                  // the day that a file is of
    QDateTime desde = QDateTime::currentDateTime();  // it is shown from then on
};

// A note of the same thing and day that is there already stays as it is.
void AnotarPendiente(const Pendiente& pendiente);

std::optional<Pendiente> BuscarPendiente(const QString& que);

// It is done: for these days, for all without any.
void QuitarPendiente(const QString& que, QDate desde = {}, QDate hasta = {});

// After an end of day: what it has left undone takes the place of all that it makes up for.
void RenovarPendientes(Repara finDeDia, const QList<Pendiente>& quedan);

QString AhoraConMotivo(const QString& motivo);  // "28/12 21:30 " and these words

QString TextoPendientes();  // for the main window, the newest first; empty: there is nothing to do

#pragma once
#include "interchange/templates/catalogo.h"

// Which rows of a catalogue's table a run takes. Without any settings it takes all.
struct Seleccion {
    enum Pendientes {
        Todas,
        SinSI,   // every mark but "SI"
        SoloNO,  // not those that another link has begun
    };
    bool porDias = false;
    QDate desde = {}, hasta = {};  // both included
    Pendientes pendientes = Todas;
    QString plantilla = {};  // who asks: what it has already isn't pending for it

    static Seleccion deDias(QDate desde, QDate hasta) { return {true, desde, hasta}; }

    // SQL for `where`; its values are appended.
    QString condicion(const Catalogo& catalogo, Values& valores) const;
};

// Why a day's file stays as it is: the archiver has moved sales of that day out of the shop, and what is left
// there is not the day. Empty: it has moved none.
QString VentasArchivadas(QDate dia, const QString& fichero);

// SQL for a row's day.
QString DiaDeFila(const Catalogo& catalogo);

#pragma once
#include <QHash>
#include <functional>

#include "interchange/templates/nombres.h"
#include "platform/data/database.h"

// Files of single tickets whose names don't tell them apart, as "000017.15A" of two sellers. The name is the
// first one's until its file has been fetched; the other ticket waits.
class NombresTomados {
  public:
    struct Tiquet {
        QString ruta;  // of its file
        RegNombreTiquet numeros;
        QDate dia;
        qint64 fila;  // its header's
    };

    // Those that the template exports, or the ticket files of the shop's system (an empty name).
    NombresTomados(const Database& base, const QString& plantilla) : base(base), plantilla(plantilla) {}

    // Whether the name is this ticket's now; otherwise it waits. Where another one has had the name,
    // `sigueAhi` tells whether a file still lies there. In one run no two get the same name, whatever that
    // says.
    bool tomar(const Tiquet& tiquet, const std::function<bool()>& sigueAhi);

    // Notes in the shop whose the names are that were another's, before their files are there. Otherwise
    // nobody could tell whose file a killed run has left: two tickets may say the same.
    void anotar();

    void avisar() const;  // at the end of the run: one line in the log for all that wait

  private:
    using Filas = QMultiHash<QString, qint64>;  // the headers' rows by their names
    Filas& delDia(QDate dia);
    void leer(const Database& tiquets, QDate dia, Filas& filas) const;

    struct Cambio {
        QString fichero;
        QList<qint64> deOtros;
        qint64 suya;
    };
    const Database base;
    const QString plantilla;
    QHash<QDate, Filas> dias;
    QHash<QString, qint64> dados;  // in this run
    QList<Cambio> cambios;
    QString primeroQueEspera;
    int esperan = 0;
};

#pragma once
#include <QHash>

#include "interchange/templates/nombres.h"
#include "platform/data/database.h"

// Files of single tickets whose names don't tell them apart, as "000017.15A" of two sellers. The name is the
// first one's until its file has been fetched; the other ticket waits.
class NombresTomados {
  public:
    // `conTipo`: the pattern's "X" is the ticket's type.
    NombresTomados(const Database& base, bool conTipo) : base(base), conTipo(conTipo) {}

    // Another ticket of that day was exported under this name: what lies there may be its file.
    bool porOtro(const RegNombreTiquet& tiquet, QDate dia, qint64 fila);
    void tomar(const RegNombreTiquet& tiquet, QDate dia, qint64 fila);

    // Where a name was another's, the shop notes whose it is now, before the file is there. Otherwise nobody
    // could tell whose file a killed run has left: two tickets may say the same.
    void asignar(const QString& fichero, const RegNombreTiquet& tiquet, QDate dia, qint64 fila);
    bool asignado(const QString& fichero, qint64 fila) const;

    void esperar(const QString& ruta);
    void avisar() const;  // at the end of the run: one line in the log for all that wait

  private:
    using Filas = QMultiHash<QString, qint64>;  // the headers' rows by their names
    Filas& delDia(QDate dia);
    void leer(const Database& tiquets, QDate dia, Filas& filas) const;

    const Database base;
    const bool conTipo;
    QHash<QDate, Filas> dias;
    QString primeroQueEspera;
    int esperan = 0;
};

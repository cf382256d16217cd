#pragma once
#include <QDate>

#include "interchange/templates/plantilla.h"
#include "platform/data/value.h"

// What the exported files are called.

struct RegNombreTiquet {
    qint64 balanza = 0, seccion = 0, numero = 0, tipo = 0, cliente = 0, vendedor = 0;
};

// A ticket's type as its name has it.
inline qint64 TipoEnNombre(const Value& typtic) {
    return typtic.whole() >= 1 && typtic.whole() <= 8 ? typtic.whole() : 0;
}

// By `Parametros.PatronFicheroTiquets`, which it leaves in capitals: "BBTTTT" gives "031234".
QString NombreSegunPatron(const RegNombreTiquet& tiquet);

// With the day and the month's hexadecimal digit behind it: "031234.15A".
QString NombreFicheroTiquet(const RegNombreTiquet& tiquet, QDate dia);

QString EnCarpetaDeExportacion(const QString& nombre);  // FileError for a file of the program

// Its name asks for one file for each ticket.
bool EsPorTiquet(const Plantilla& plantilla);

// In the export folder, behind the shop's number where the template asks for it. The first is a FileError
// for a template whose files are named after their tickets.
QString RutaFicheroSalida(const Plantilla& plantilla, QDate hoy);
QString RutaFicheroSalida(const Plantilla& plantilla, const RegNombreTiquet& tiquet, QDate dia);

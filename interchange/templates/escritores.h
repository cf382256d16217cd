#pragma once
#include "interchange/templates/maqueta.h"
#include "interchange/templates/resultado.h"

// The writers behind ExportarFichero() and ExportarFicheroHIS().

struct EncargoExportacion {
    const Plantilla& plantilla;
    const Database& base;
    Seleccion dias;  // each type adds its own meaning of "pending"
    bool esRango;    // nothing but the days selects
    bool continua;   // only what is pending, and marks it
    OpcionesExportacion opciones;
    Exportacion& hecha;  // gets what is written

    // For ExportedRows::mark().
    QString nota() const { return opciones.compartida ? exportNote(plantilla.nombre) : QString(); }
};

void ExportarTabla(const EncargoExportacion& encargo);  // every type but CabLin
void ExportaCabLin(const EncargoExportacion& encargo);

// For the chain that leaves `quorvel.txt`: every run marks its ticket lines, and codes are texts.
bool EsParaQuorvel();

// A template for both families of scales is run once for each (`pasada`): the code that then stands before a
// ticket's number. Nothing for other templates.
QString CodigoDeSistema(const SistemasPlantilla& sistemas, int pasada);

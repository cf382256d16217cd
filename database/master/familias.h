#pragma once
#include <QMap>
#include <QString>
#include <optional>

#include "core/events/clsevento.h"
#include "core/shop/tienda.h"
#include "database/articles/familiaausente.h"

enum class ResultadoFamilia {
    Hecho = 0,
    NoExiste = 4,
    Interrumpido = 4,  // by an error, which stands in the log
};

// Whether a family is shown in each department; the scales call them the same.
inline constexpr const char* ColumnasDepartamento[] = {"dpt1", "dpt2", "dpt3", "dpt4", "dpt5",
                                                       "dpt6", "dpt7", "dpt8", "dpt9", "dpt10"};

// What a caller leaves out stays as it is stored, False in a new family.
struct RegFamilia {
    int codi_fam = 0;
    QString txt_fam;  // blank: "Familia " and the code
    // Its department, also its counter and section. None: as stored, the lowest counter in a new family.
    std::optional<int> dpto = 0;
    QString etiqueta;  // blank: as stored
    int posicion = 0;
    QString imagen;
    bool istraza = false;  // with beef traceability
    bool visible = false;
    std::optional<bool> dpt[10];                       // shown in the departments 1 to 10
    std::optional<bool> visible0, visible1, visible2;  // in sale, packing, self-service
};

QMap<int, QString> NombresDeFamilias();  // of the live ones, by code
QList<int> CodigosFamilias();            // of the live ones, ascending

// Only a live one. `dpto` is left out; without an order number it gets the next.
std::optional<RegFamilia> LeerFamilia(int familia);
int SiguienteOrdenFamilia();
bool FamiliaTieneArticulos(int familia, int fueraDe = -1);  // on any counter but this one

// The scales have the departments 1 to 10 that a family belongs to. A shop without families takes over
// theirs.
bool HayDepartamento(int departamento, const Database& shop = Tienda());

// The place of a family on a counter, 0 none.
struct PuestoFamilia {
    int familia, mostrador, posicion;
};
QList<PuestoFamilia> PuestosDeFamilia(int familia);  // the live ones, by counter
QList<PuestoFamilia> PuestosEnSeccion(int seccion);  // those with a place, in its order

// Whether the import of `global.dat` leaves the families out, from now on and at later starts.
void NoImportarFamilias(bool noImportar);
bool FamiliasSinImportar();

// Code 0 stores nothing. Nothing of a deleted family with that code comes back.
ResultadoFamilia GuardarFamilia(const RegFamilia& familia);

// Gives the family another name, unless that is empty, and takes it off a counter.
ResultadoFamilia ActualizarFamiliaMostrador(int familia, const QString& nombre, int mostrador, bool quitar);

// Deletes the family with its articles, and tells the code of each article as Evento1.
ResultadoFamilia BorrarFamilia(int familia, const ClsEvento* progreso = nullptr);

// Families of counters from a file beside the program, one in a line; a missing file is nothing to do. The
// lines before a fault are stored.
ResultadoFamilia ImportarAsignacionFamilias(const QString& fichero);

#pragma once
#include <QStringList>
#include <optional>

// What the launcher of several shops wants of this run. It stands in `multistart.ord` beside the program, one
// value in each line.
struct OrdenInicio {
    QString idioma, parametros, baseDatos, nombre, accion;
    std::optional<int> tienda;  // nothing: there is no such line, or its number is none that a shop can have
    QString usuario;
    bool completa = false;

    bool pideTrabajo() const { return !accion.isNull() && accion != u"00"; }
};

// Nothing when there is no order, and in a run with a command line. One that can't be read is incomplete.
std::optional<OrdenInicio> LeerOrdenInicio();

// Reads it, leaves a copy `multistart.cop` and deletes it. FileError when it stays, and would be served
// twice.
std::optional<OrdenInicio> TomarOrdenInicio();

// For a start that is refused: its order must not be carried out by a later one, which somebody else makes.
void DescartarOrdenInicio();

#pragma once
#include <QStringList>

// The shop's numbers that the current user may see, ascending: a user bound to a counter sees only that one.
// DatabaseError when the shop database can't be read.

QStringList NumerosEquipos();              // scales
QStringList NumerosSecciones();            // counters, those of one section on the scales together: "1 , 5"
QStringList NumerosSeccionesFamilias();    // sections that have families
QStringList NumerosFamilias(int seccion);  // and the families of one

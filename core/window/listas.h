#pragma once
#include "platform/forms/controls.h"

// Lists of the shop's numbers that the current user may see: a user bound to a counter sees only that one.
// DatabaseError when the shop database can't be read.

void LlenarComboEquipos(ComboBox& lista);    // scales
void LlenarComboSecciones(ComboBox& lista);  // counters, those of one section on the scales together: "1 , 5"
void LlenarComboSeccionesFamilias(ComboBox& lista);                 // sections that have families
void LlenarComboFamilias(ComboBox& lista, const QString& seccion);  // and the families of one

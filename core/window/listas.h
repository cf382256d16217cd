/*
 * Small helpers that ask for a list of numbers at the time of the call and put it into the
 * caller's combo box.
 */
#pragma once
#include "core/shop/numeros.h"
#include "platform/forms/controls.h"
#include "platform/text/numbers.h"

// Lists filled with the numbers of core/shop/numeros.h.
inline void LlenarComboEquipos(ComboBox& lista) { lista.fill(NumerosEquipos()); }
inline void LlenarComboSecciones(ComboBox& lista) { lista.fill(NumerosSecciones()); }
inline void LlenarComboSeccionesFamilias(ComboBox& lista) { lista.fill(NumerosSeccionesFamilias()); }
// The list depends on the section passed in, so it has to be filled again when the section
// changes.
inline void LlenarComboFamilias(ComboBox& lista, const QString& seccion) {
    lista.fill(NumerosFamilias(leadingWhole(seccion)));
}

/*
 * Passes the number lists of core/shop/numeros.h to ComboBox::fill; for families the section's
 * text is first turned into a number.
 */
#include "core/window/listas.h"

#include "core/shop/numeros.h"
#include "platform/text/numbers.h"

void LlenarComboEquipos(ComboBox& lista) { lista.fill(NumerosEquipos()); }
void LlenarComboSecciones(ComboBox& lista) { lista.fill(NumerosSecciones()); }
void LlenarComboSeccionesFamilias(ComboBox& lista) { lista.fill(NumerosSeccionesFamilias()); }

void LlenarComboFamilias(ComboBox& lista, const QString& seccion) {
    lista.fill(NumerosFamilias(leadingWhole(seccion)));
}

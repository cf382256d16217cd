#pragma once
#include "platform/forms/controls.h"

// Lists filled with the numbers of core/shop/numeros.h.
void LlenarComboEquipos(ComboBox& lista);
void LlenarComboSecciones(ComboBox& lista);
void LlenarComboSeccionesFamilias(ComboBox& lista);
void LlenarComboFamilias(ComboBox& lista, const QString& seccion);

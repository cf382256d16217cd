#pragma once
#include <optional>

#include "core/window/listas.h"
#include "database/master/destino.h"
#include "platform/text/numbers.h"

// The list in which a counter or a scale is chosen.

inline void listTargets(ComboBox& list, bool scales) {
    scales ? LlenarComboEquipos(list) : LlenarComboSecciones(list);
}

// "3 , 7", the counters of one section, stands for the first.
inline int firstNumber(const QString& entry) { return leadingWhole(entry.section(u' ', 0, 0)); }

inline std::optional<Destino> chosenTarget(const ComboBox& list, bool scales) {
    if (list.currentIndex() < 0) return {};
    const int number = firstNumber(list.text());
    return scales ? Destino{.equipo = number} : Destino{.mostrador = number};
}

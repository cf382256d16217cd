#pragma once
#include "platform/forms/controls.h"
#include "platform/text/regional.h"

// The day in a masked box; nothing when a digit is missing or the calendar has no such day.
inline std::optional<QDate> DiaEscrito(const TextBox& caja) {
    return caja.hasAcceptableInput() ? regional().readDate(caja.text()) : std::nullopt;
}

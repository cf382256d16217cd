#pragma once
#include "core/convert/conversiones.h"
#include "core/texts/textos.h"
#include "core/window/status.h"

// For a box that is left: its address gets three digits a number; a wrong one is told and taken away.
inline void tidyAddress(TextBox& box, ResultLine& result) {
    QString address = box.text().trimmed();
    int port = 0;
    if (!address.isEmpty() && !ValidarDireccionIp(address, port)) {
        result.refused(Txt::DireccionIpNoValida);
        address.clear();
    }
    box.setText(address);
}

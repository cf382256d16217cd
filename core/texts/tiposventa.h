#pragma once
#include "core/texts/textos.h"

// The sale types that tickets and grand totals share, 1 to 8. Empty for any other.
inline Caption NombreTipoVenta(qint64 tipo) {
    static const QList<Caption> nombres = {Txt::Venta,      Txt::Envasado,      Txt::Autoservicio,
                                           Txt::VentaLocal, Txt::EnvasadoLocal, Txt::AutoservicioLocal,
                                           "Fact. Net",     "Fact. Local"};
    return nombres.value(tipo - 1);
}

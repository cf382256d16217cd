#pragma once
#include <QString>

enum class ResultadoCodBar {
    Nuevo = 0,
    Borrado = 0,
    Cambiado = 1,
    SinEquipo = 2,
    SinMostrador = 3,
    SinCambios = 4,
    LargoMalo = 5,
    Bloqueado = 60,
};

// The bar-code formats of a counter, of one scale, or (codi_ident from 1000 on) of a scale model.
struct RegCodBar {
    int codi_ident = 0;
    int numero_eqp = 0;  // 0: the whole counter
    // Twelve characters or empty: five for network work, then five for local work, each set for sale,
    // self-service, mixed, packing 1 and packing 2.
    QString formatos[10];
};

// Fills `formatos` from the owner's live rows. False: it has none.
bool LeerCodigosBarras(RegCodBar& formatos);

// A counter shares its formats with all counters of its section. Fills codi_ident with the counter of the
// scale.
ResultadoCodBar GuardarCodigosBarras(RegCodBar& formatos);

// Of a counter or a scale. Without formats of its own a scale takes the counter's, so these are sent again.
ResultadoCodBar BorrarCodigosBarras(const RegCodBar& formatos);

#pragma once

// Whom a setting is for: a counter, or one scale.
struct Destino {
    int mostrador = 0;
    int equipo = 0;  // 0: the counter
};

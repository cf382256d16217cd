#pragma once
#include <QString>

enum class ResultadoTecla {
    Hecho = 0,
    SinArticulo = 2,
    OtraFamilia = 3,
    EquipoYMostrador = 3,  // only one of them can have the key
    NoExiste = 4,
};

// A key of the scales' keyboards. On the Weylo scales a key table holds the articles of one family, and a
// key's number is the article's place in it.
struct RegTecla {
    int numero_eqp = 0;  // keys of one scale, or
    int mostrador = 0;   // of one counter
    int tabla = 0;
    int codi_tec = 0;
    int codigo = 0;  // of the article
    int plu = 0;
    int codi_ident = 0;
    int grupo = 0;
    QString prog_tec;
};

// Gives the article the key's place in its family, or none.
ResultadoTecla AsignarPosicionArticulo(const RegTecla& tecla, bool quitar);

// SQL: the rows of `teclas` in the layout of a scale, or else of a counter. Its one value is that number.
QString TeclasPropias(bool deEquipo);

// The live key of the record's own scale or counter; without one, the first of its group, table and number.
ResultadoTecla BorrarTecla(const RegTecla& tecla);

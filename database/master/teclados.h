#pragma once
#include <QMap>

#include "database/master/destino.h"
#include "database/master/teclas.h"

constexpr int UltimaTecla = 999;

// One key table in the layout of a counter or of a scale.
struct Teclado {
    Destino destino;
    int tabla = 0;             // a family
    bool porPosicion = false;  // its keys are the positions of the section's articles, whatever the rows say
};

struct ArticuloEnTecla {
    int codigo = 0, plu = 0;
    QString nombre;
};

// The keys that hold an article, by number. Positions also come from the article editor and from imports: in
// a counter's layout a key without a row holds the article that has its position and no key.
QMap<int, ArticuloEnTecla> LeerTeclas(const Teclado& teclado, int primera, int ultima);

// Each change is stored whole or not at all, and marks its keys and articles for the next send.

// `numero` is a code, or a PLU of the layout's counter. The article leaves its other keys of this table, and
// the key's former article is taken off.
ResultadoTecla PonerEnTecla(const Teclado& teclado, int tecla, int numero, bool porPlu);

// The article leaves the scales' keyboard, unless another layout has a key for it.
void VaciarTecla(const Teclado& teclado, int tecla);

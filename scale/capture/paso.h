#pragma once
#include <functional>
#include <span>
#include <vector>

#include "platform/data/database.h"
#include "platform/link/scaledatabase.h"

// What the steps of a capture share.

using FilaBalanza = ServerRows::Row;

// One column of the shop that takes its value from one of the scale.
struct Traspaso {
    enum Forma {
        Igual,   // as it comes, null too
        Numero,  // null keeps what the shop has, here and below
        Logico,
        SoloUno,   // true for 1 alone
        Texto,     // without blanks around
        Nombre,    // the same, in the letters of the scale's language
        Comienzo,  // the same, unless it is what the scale has got of a longer text
    };
    const char* columna;
    const char* origen;
    Forma forma;
    int largo = 0;  // characters that are kept of a text; 0: all
};

// Those columns that this scale has.
std::vector<Traspaso> presentes(std::span<const Traspaso> traspasos, const ServerRows& filas);
void traspasar(Recordset& fila, const FilaBalanza& origen, const std::vector<Traspaso>& traspasos);

// Sets a column; a value that it refuses leaves it as it is, and the others are still written. The
// log gets the last such refusal of a step.
void poner(Recordset& fila, const char* columna, const Value& valor);

// The row that was found, or a new one; True: new.
bool editarOAnadir(Recordset& fila);

// Hands every row of the scale to `guardar`, many in one transaction, and lets events run between them. False
// when the exchange was stopped.
bool recorrer(const Database& tienda, const ServerRows& filas,
              const std::function<void(const FilaBalanza&)>& guardar);

// Runs a step on the open shop database and reports its failure.
void ejecutarPaso(const char* nombre, const std::function<void(const Database& tienda)>& paso);

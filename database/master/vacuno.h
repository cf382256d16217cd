#pragma once
#include <QDate>
#include <optional>

#include "platform/data/database.h"

// The beef traceability records. One row holds the animal's data and the text lines that the scales get as a
// nutrition entry. `numero` is always the stored one; scales and articles know the row by the next. Whoever
// stores a row marks it as `modificado`: the next send brings it, unless it is deleted before.

constexpr int MayorEntradaNutricion = 32767;  // that a scale takes

struct PaisDeFicha {
    std::optional<int> codigo;
    QString nombre;
};

struct RegFichaVacuno {
    QString identificador, rsisacrificio, rsidespiece, lote;
    PaisDeFicha paises[4];  // of birth, rearing, slaughter and cutting
    QDate fecha_nac{2000, 1, 1}, fecha_sac{2000, 1, 1};
};

struct RegTextosVacuno {
    QString identificador;
    QString lineas[40];
};

// The live row of that number, however its digits are written.
Recordset FichaVacunoViva(const Database& shop, double numero);

QList<int> NumerosFichasVacuno();  // of the live rows, in the order of entry
std::optional<RegFichaVacuno> LeerFichaVacuno(int numero);
std::optional<RegTextosVacuno> LeerTextosVacuno(int numero);  // without a live row, those of a deleted one

// True: a new row.
bool GuardarFichaVacuno(int numero, const RegFichaVacuno& ficha);
bool GuardarTextosVacuno(int numero, const RegTextosVacuno& textos);

bool FichaVacunoEnUso(int numero);   // by a live article
bool BorrarFichaVacuno(int numero);  // False: there never was such a row
